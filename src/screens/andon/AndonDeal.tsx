import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Glyph } from '../../components/Glyph'
import { PictureStrip } from '../../components/PictureStrip'
import { RadioGroup } from '../../components/RadioGroup'
import { changePictures, mergePictures, type PictureChange } from '../../components/saving/pictures'
import {
  act,
  Choices,
  LoadedChoices,
  Missing,
  named,
  onlyIf,
  Page,
  SaveButton,
  Section,
  still,
  step,
  type Step,
  toldApart,
  useRows,
  useSubmit,
} from '../../components/kit'
import { colors, column, pressed, sizes } from '../../components/theme'
import { tempMeasures, type AndonHandling } from '../../records/andon'
import { sameId, type Id } from '../../records/fields'
import { readRows } from '../../models'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail, queryAndon } from '../../services/operations/andon'
import { deleteDroppedPictures, readPictures, writePictures } from '../../services/pictures'
import { CallHeading, callTitle, useOwnStop } from './calls'
import { useDraft } from './drafts'
import { isOpen, isOver, readCall } from './progress'
import { SpareDraw } from './SpareDraw'

/** Stands for all that is no production equipment. */
const noEquipment = '非生产设备类'

const failure = '保存失败，请重新发送！'

type Diagnosis = Pick<AndonHandling, 'breakdownEquipment' | 'breakdownSystem' | 'breakdownPart' | 'tempMeasure'>
interface Repair extends Diagnosis {
  photos?: PictureChange
  /** Which of the parts that have the name. */
  partId?: Id | null
}

const nothing: Repair = {}

/** Where the responder takes over a call, finds the fault and ends it. */
export function AndonDeal({ params: call }: ScreenProps<'AndonDeal'>) {
  const record = useRows('andonDetail', { ID$eq: call.andonDetailId })
  const [saved] = record.rows
  // only what was touched here is sent: a colleague may have done the rest
  const { values, set, forget } = useDraft('repair', call, nothing)
  const { photos, partId, ...diagnosis } = values
  const {
    breakdownEquipment: equipment,
    breakdownSystem: system,
    breakdownPart: part,
    tempMeasure: measure,
  } = { ...saved, ...diagnosis }
  const storedPhotos = readPictures(saved?.repairImages)
  const shownPhotos = photos ? mergePictures(photos, storedPhotos) : storedPhotos
  const hasParts = !!equipment && equipment !== noEquipment && !!system
  const parts = useRows('parts', { EQUIPMENT_NAME$eq: hasParts ? equipment : null, SYSTEM_NAME$eq: system ?? null })
  const likely = parts.rows.filter(({ partName }) => partName === part)
  const chosenPart = likely.length > 1 ? likely.find(({ id }) => sameId(id, partId)) : likely[0]
  const stop = useOwnStop(call)

  const submit = useSubmit()
  const handle = (some: AndonHandling) =>
    Object.keys(some).length ? [step(putAndonDetail, { id: call.andonDetailId, ...some })] : []
  const store = async (steps: readonly (Step | undefined)[], rest?: Repair) => {
    const answer = steps.length ? await act(`${callTitle(call)} 按灯处理`, steps, isOpen(call)) : { code: 200 }
    if (succeeded(answer)) forget(rest)
    return answer
  }
  // the backend keeps neither before the end
  const rest = photos || partId ? { photos, partId } : undefined
  const diagnose = () => submit(() => store(handle(diagnosis), rest), { success: '保存成功！', failure })
  const solve = async () => {
    const [now, rows] = await Promise.all([
      readCall(call),
      photos ? readRows('andonDetail', { ID$eq: call.andonDetailId }) : [],
    ])
    if (!now || !rows) return undefined
    const pictures = photos && mergePictures(photos, readPictures(rows[0]?.repairImages))
    const handling = { ...diagnosis, ...(pictures && { repairImages: writePictures(pictures) }) }
    // one whose caller has ended it meanwhile would stand among the open ones again
    const isUnended = still(queryAndon, { ID$eq: call.id }, [now], 'status')
    const end = isOver(now) ? [] : onlyIf(isUnended, step(putAndon, { id: call.id, status: 2 }))
    const answer = await store([...handle(handling), ...end])
    if (photos && succeeded(answer)) deleteDroppedPictures(photos.opened, photos.here)
    return answer
  }

  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <View style={[column, styles.scans]}>
          <ScanButton title="接手" onPress={() => navigate('AcceptAndonQR', call)} />
          <ScanButton title="转手" onPress={() => navigate('PassAndonQR', call)} />
        </View>
      </View>
      <Page
        buttons={
          <>
            <Button title="诊断完成" tone={measure ? 'plain' : 'primary'} onPress={diagnose} />
            {measure && (
              <SaveButton
                title="问题解除"
                save={solve}
                refreshes="refreshAndonM"
                failure={failure}
                leave={() => navigate('AndonReport', call)}
              />
            )}
            {stop && <Button title="恢复生产" onPress={() => navigate('NewAndon', { raised: stop })} />}
          </>
        }
      >
        <CallHeading call={call} />
        <Missing {...record} />
        <Section title="选择故障设备">
          <Choices
            of="equipment"
            query={{ OP_NAME$eq: call.stationName }}
            choices={rows => [...named('equipmentName')(rows), { label: '非生产设备类故障', value: noEquipment }]}
            value={equipment}
            onChange={name => set({ breakdownEquipment: name, breakdownPart: null, tempMeasure: null })}
          />
        </Section>
        <Section title="选择故障系统">
          <Choices
            of="system"
            choices={named('systemName')}
            value={system}
            onChange={name => set({ breakdownSystem: name, breakdownPart: null, tempMeasure: null })}
          />
        </Section>
        {hasParts && (
          <Section title="选择问题部件">
            <LoadedChoices
              from={parts}
              choices={toldApart(parts.rows, 'partName', 'modelMn')}
              value={chosenPart}
              onChange={({ id, partName }) => set({ breakdownPart: partName, partId: id, tempMeasure: null })}
              empty="未查到该设备相关部件信息"
            />
          </Section>
        )}
        <Section title="选择临时措施">
          <RadioGroup
            choices={tempMeasures.map(name => ({ label: name, value: name }))}
            value={measure}
            onChange={name => set({ tempMeasure: name })}
          />
        </Section>
        {measure === '换新' && chosenPart?.modelMn && <SpareDraw model={chosenPart.modelMn} />}
        {/* new photos join those that are stored: both have to be known */}
        {(saved || (!record.busy && !record.failed)) && (
          <Section title="上传照片">
            <PictureStrip
              pictures={shownPhotos}
              onChange={next =>
                set({
                  photos: changePictures({ removed: [], ...photos, opened: storedPhotos, here: shownPhotos }, next),
                })
              }
              folder="Andon"
            />
          </Section>
        )}
      </Page>
    </View>
  )
}

const ScanButton = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.scan, pressed(state)]}>
    <Glyph name="scan" size={36} color={colors.card} />
    <Text style={styles.scanTitle}>{title}</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { backgroundColor: colors.blue },
  scans: { flexDirection: 'row' },
  scan: { flex: 1, alignItems: 'center', paddingBottom: 12, gap: 4 },
  scanTitle: { fontSize: sizes.text, color: colors.card },
})

import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Glyph } from '../../components/Glyph'
import { PictureStrip } from '../../components/PictureStrip'
import { RadioGroup } from '../../components/RadioGroup'
import { Choices, named, Page, SaveButton, Section } from '../../components/kit'
import { colors, column, pressed, sizes } from '../../components/theme'
import { tempMeasures } from '../../records/andon'
import type { EquipmentPart } from '../../records/equipment'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail } from '../../services/operations/andon'
import { writePictures } from '../../services/pictures'
import { showToast } from '../../services/toast'
import { CallHeading } from './calls'
import { SpareDraw } from './SpareDraw'

/** Stands for all that is no production equipment. */
const noEquipment = '非生产设备类'

const failure = '保存失败，请重新发送！'

interface Diagnosis {
  equipment?: string
  system?: string
  /** null as long as none is chosen for this equipment and system: a part saved before is none of them. */
  part?: EquipmentPart | null
  measure?: string
}

/** Where the responder takes over a call, finds the fault and ends it. */
export function AndonDeal({ params: call }: ScreenProps<'AndonDeal'>) {
  const [{ equipment, system, part, measure }, setDiagnosis] = useState<Diagnosis>({})
  const [pictures, setPictures] = useState<string[]>([])

  /** What was chosen for the old equipment, system or part is chosen anew. */
  const choose = (next: Diagnosis) => setDiagnosis({ equipment, system, part: null, ...next })

  const diagnosis = {
    id: call.andonDetailId,
    breakdownEquipment: equipment,
    breakdownSystem: system,
    breakdownPart: part && part.partName,
    tempMeasure: measure,
  }
  const solve = async () => {
    const handled = await putAndonDetail({ ...diagnosis, repairImages: writePictures(pictures) })
    const ended = await putAndon({ id: call.id, status: 2 })
    return succeeded(handled) ? ended : undefined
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
            <Button
              title="诊断完成"
              tone={measure ? 'plain' : 'primary'}
              onPress={async () => showToast(succeeded(await putAndonDetail(diagnosis)) ? '保存成功！' : failure)}
            />
            {measure && (
              <SaveButton
                title="问题解除"
                save={solve}
                refreshes="refreshAndonM"
                failure={failure}
                leave={() => navigate('AndonReport', call)}
              />
            )}
          </>
        }
      >
        <CallHeading call={call} />
        <Section title="选择故障设备">
          <Choices
            of="equipment"
            query={{ OP_NAME$eq: call.stationName }}
            choices={rows => [...named('equipmentName')(rows), { label: '非生产设备类故障', value: noEquipment }]}
            value={equipment}
            onChange={name => choose({ equipment: name })}
          />
        </Section>
        <Section title="选择故障系统">
          <Choices
            of="system"
            choices={named('systemName')}
            value={system}
            onChange={name => choose({ system: name })}
          />
        </Section>
        {equipment && equipment !== noEquipment && system && (
          <Section title="选择问题部件">
            <Choices
              of="parts"
              query={{ EQUIPMENT_NAME$eq: equipment, SYSTEM_NAME$eq: system }}
              choices={rows => rows.map(row => ({ label: row.partName ?? '', value: row }))}
              value={part}
              onChange={row => choose({ part: row })}
              empty="未查到该设备相关部件信息"
            />
          </Section>
        )}
        <Section title="选择临时措施">
          <RadioGroup
            choices={tempMeasures.map(name => ({ label: name, value: name }))}
            value={measure}
            onChange={name => choose({ part, measure: name })}
          />
        </Section>
        {measure === '换新' && part?.modelMn && <SpareDraw of={part.modelMn} />}
        <Section title="上传照片">
          <PictureStrip pictures={pictures} onChange={setPictures} folder="Andon" />
        </Section>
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

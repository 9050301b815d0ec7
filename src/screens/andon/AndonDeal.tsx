import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon, type IconName } from '../../components/Icon'
import { PictureStrip, useUploading } from '../../components/PictureStrip'
import { RadioGroup } from '../../components/RadioGroup'
import { Choices, named, Page, Section } from '../../components/records'
import { colors, pressed, sizes } from '../../components/theme'
import { tempMeasures } from '../../records/andon'
import type { EquipmentPart } from '../../records/equipment'
import { refresh } from '../../services/events'
import { succeeded } from '../../services/families'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putAndon, putAndonDetail } from '../../services/operations/andon'
import { writePictures } from '../../services/pictures'
import { showToast } from '../../services/toast'
import { CallHeading } from './calls'
import { SpareDraw } from './SpareDraw'

/** Stands for all that is no production equipment. */
const noEquipment = '非生产设备类'

interface Diagnosis {
  equipment?: string
  system?: string
  part?: EquipmentPart
  measure?: string
}

/** Where the responder takes over a call, finds the fault and ends it. */
export function AndonDeal({ params: call }: ScreenProps<'AndonDeal'>) {
  const [{ equipment, system, part, measure }, setDiagnosis] = useState<Diagnosis>({})
  const [pictures, setPictures] = useState<string[]>([])
  const uploading = useUploading()

  /** What was chosen for the old equipment, system or part is chosen anew. */
  const choose = (next: Diagnosis) => setDiagnosis(old => ({ equipment: old.equipment, system: old.system, ...next }))

  const diagnosis = {
    id: call.andonDetailId,
    breakdownEquipment: equipment,
    breakdownSystem: system,
    breakdownPart: part?.partName,
    tempMeasure: measure,
  }
  const save = async () =>
    showToast(succeeded(await putAndonDetail(diagnosis)) ? '保存成功！' : '保存失败，请重新发送！')
  const solve = async () => {
    const answers = [
      await putAndonDetail({ ...diagnosis, repairImages: writePictures(pictures) }),
      await putAndon({ id: call.id, status: 2 }),
    ]
    if (!answers.every(succeeded)) return showToast('保存失败，请重新发送！')
    refresh('refreshAndonM')
    navigate('AndonReport', call)
  }

  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <ScanButton icon="login" title="接手" onPress={() => navigate('AcceptAndonQR', call)} />
        <ScanButton icon="swap" title="转手" onPress={() => navigate('PassAndonQR', call)} />
      </View>
      <Page
        buttons={
          <>
            <Button title="诊断完成" tone={measure ? 'plain' : 'primary'} onPress={save} />
            {measure && <Button title="问题解除" disabled={uploading} onPress={solve} />}
          </>
        }
      >
        <CallHeading call={call} />
        <Section title="选择故障设备">
          <Choices
            model="equipment"
            query={{ OP_NAME$eq: call.stationName }}
            choices={rows => [...named('equipmentName')(rows), { label: '非生产设备类故障', value: noEquipment }]}
            value={equipment}
            onChange={name => choose({ equipment: name })}
          />
        </Section>
        <Section title="选择故障系统">
          <Choices
            model="system"
            choices={named('systemName')}
            value={system}
            onChange={name => choose({ system: name })}
          />
        </Section>
        {equipment && equipment !== noEquipment && system && (
          <Section title="选择问题部件">
            <Choices
              model="parts"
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
        {measure === '换新' && part?.modelMn && <SpareDraw model={part.modelMn} />}
        <Section title="上传照片">
          <PictureStrip pictures={pictures} onChange={setPictures} folder="Andon" />
        </Section>
      </Page>
    </View>
  )
}

const ScanButton = ({ icon, title, onPress }: { icon: IconName; title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.scan, pressed(state)]}>
    <Icon name={icon} size={32} color={colors.card} />
    <Text style={styles.scanTitle}>{title}</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { flexDirection: 'row', backgroundColor: colors.blue },
  scan: { flex: 1, alignItems: 'center', paddingBottom: 12, gap: 4 },
  scanTitle: { fontSize: sizes.text, color: colors.card },
})

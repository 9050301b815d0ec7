import { useState } from 'react'
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { ControlledCheckBox } from '../../../components/CheckBox'
import { CodeSheet } from '../../../components/CodeSheet'
import { Input } from '../../../components/Input'
import {
  act,
  Choices,
  Heading,
  InfoRow,
  Missing,
  named,
  Page,
  SaveButton,
  Section,
  useRows,
} from '../../../components/kit'
import { RadioGroup } from '../../../components/RadioGroup'
import { useGoBack } from '../../../components/screenContext'
import { colors, sizes } from '../../../components/theme'
import { writeCode } from '../../../records/codes'
import { choicesOf } from '../../../records/fields'
import { defectResults } from '../../../records/quality'
import type { ScreenProps } from '../../../services/navigation'
import { flip, partOf, stepsFor, typeScrap, type Part, type Report } from './correction'

/** What becomes of a defective piece, and of the material in it. */
export function DefectReport({ params: defect }: ScreenProps<'DefectReport'>) {
  const { materialNb, materialName, defectType, lineId, gmtCreat } = defect
  const leave = useGoBack()
  const { width } = useWindowDimensions()
  const isRaw = Number(defect.defectCat) === 1
  const bom = useRows('pbom', {
    LINE_ID$eq: isRaw ? undefined : lineId,
    PARENT_NB$eq: materialNb,
    OP_NAME$orderBy: 'ASC',
  })
  const [dealResult, setDealResult] = useState<number | null>(null)
  const [defectDisc, setDefectDisc] = useState<string | null>(null)
  const [changed, setChanged] = useState<Record<number, Part>>({})
  const [labelled, setLabelled] = useState<Report>()

  const report = { dealResult, defectDisc, parts: bom.rows.map((row, index) => changed[index] ?? partOf(row)) }

  const name = `${defect.lineName ?? ''} ${materialName ?? ''} 缺陷处理`
  const save = () => act(name, stepsFor(defect, report), { status: defect.status })
  const needsLabel = dealResult === 2 || dealResult === 3
  return (
    <Page
      buttons={
        <SaveButton
          save={save}
          disabled={!isRaw && (bom.busy || bom.failed)}
          refreshes="refreshLdr"
          failure="操作失败，请重新尝试"
          leave={needsLabel ? () => setLabelled(report) : leave}
        />
      }
    >
      <Heading>缺陷详情</Heading>
      <InfoRow label="物料名称">{materialName}</InfoRow>
      <InfoRow label="物料编号">{materialNb}</InfoRow>
      <InfoRow label="缺陷数量" unit="  件">
        {defect.defectAmount}
      </InfoRow>
      <Section title="缺陷描述">
        <Choices
          of="inspectInfo"
          query={{ MATERIAL_NB$eq: materialNb, INS_TYPE$eq: defectType }}
          choices={named('insName')}
          value={defectDisc}
          onChange={setDefectDisc}
          empty="暂无缺陷类别数据"
        />
      </Section>
      <Section title="处理结果">
        <RadioGroup choices={choicesOf(defectResults)} value={dealResult} onChange={setDealResult} />
      </Section>
      {!isRaw && (
        <Section title="暂废部件">
          <Missing {...bom} rows={report.parts} empty="暂无数据" />
          {report.parts.map((part, index) => (
            <PartRow key={index} part={part} onChange={next => setChanged(now => ({ ...now, [index]: next }))} />
          ))}
        </Section>
      )}
      <CodeSheet
        text={
          labelled
            ? writeCode('defectLabel', {
                lineId,
                materialNb,
                materialName,
                defectType,
                defectDisc: labelled.defectDisc,
                defectTime: gmtCreat,
              })
            : undefined
        }
        size={width - 100}
        onClose={leave}
      >
        <Text style={styles.caption}>物料名称： {materialName} </Text>
        <Text style={styles.caption}>物料编号： {materialNb}</Text>
        <Text style={styles.caption}>缺陷类别： {defectType}</Text>
        <Text style={styles.caption}>缺陷描述： {labelled?.defectDisc}</Text>
      </CodeSheet>
    </Page>
  )
}

const PartRow = ({ part, onChange }: { part: Part; onChange: (part: Part) => void }) => (
  <View style={styles.part}>
    <ControlledCheckBox
      isChecked={part.isTicked}
      leftText={part.bom.opName ?? ''}
      rightText={part.bom.childName ?? ''}
      containerStyle={styles.tick}
      onClick={() => onChange(flip(part))}
    />
    <Input
      accessibilityLabel={`${part.bom.childName}数量`}
      placeholder="输入数量"
      numeric
      selectTextOnFocus
      // what will be booked, whatever is typed
      clean={text => typeScrap(part, text).scrap}
      value={part.scrap}
      onChangeText={text => onChange(typeScrap(part, text))}
      style={styles.amount}
    />
  </View>
)

const styles = StyleSheet.create({
  part: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  tick: { flex: 1, minHeight: 52 },
  amount: {
    width: 76,
    height: sizes.touch,
    textAlign: 'center',
    borderWidth: 1,
    borderRadius: sizes.smallRadius,
    borderColor: colors.border,
  },
  caption: { fontSize: sizes.large, lineHeight: 26, color: '#000' },
})

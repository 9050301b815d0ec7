/*
 * Lists sampling records, shows one of them and records new ones. A tap in RDC hands the whole row
 * to RDCdetail, which draws everything from that parameter and queries nothing itself. NewRDC
 * fills one form in two steps, first product and line, then the result beside the inspection
 * standards of that product. Its save button names 'refreshRDC', the same name on which the list
 * reloads.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { PictureStrip } from '../../components/PictureStrip'
import {
  Cell,
  Heading,
  InfoRow,
  LineRow,
  Missing,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  Section,
  TextRow,
  useFilter,
  useForm,
  useLineName,
  useMe,
  useRows,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { isPassed, samplingResults } from '../../records/quality'
import { formatDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putRcr } from '../../services/operations/quality'
import { readPictures } from '../../services/pictures'
import { ResultRows } from './result'

/**
 * In a card, isPassed picks both the colour and the index into samplingResults, 1 for passed and 0
 * for not, so text and colour cannot disagree.
 */
export function RDC() {
  const filter = useFilter('rcr')
  return (
    <PagedList
      of="rcr"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshRDC"
      filter={filter}
      filterRows={
        <>
          <TextRow label="物料编号： " keyboardType="numeric" {...filter.text('MATERIAL_NB$eq')} />
          <LineRow label="选择产线： " {...filter.choice('LINE_ID$eq')} />
        </>
      }
    >
      {sample => (
        <RecordCard onPress={() => navigate('RDCdetail', sample)}>
          <Cell label="产线：">{sample.lineName}</Cell>
          <Cell label="产品：">{sample.materialName}</Cell>
          <Cell label="结果：">
            <Text style={isPassed(sample) ? styles.passed : styles.faulty}>
              {samplingResults[isPassed(sample) ? 1 : 0]}
            </Text>
          </Cell>
          <Cell label="日期：">{formatDate(sample.gmtCreat)}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export const RDCdetail = ({ params: sample }: ScreenProps<'RDCdetail'>) => (
  <Page>
    <InfoRow label="缺陷数量：">{sample.ncNb}</InfoRow>
    <InfoRow label="抽样数量：">{sample.sampleSize}</InfoRow>
    <InfoRow label="不符描述：">{sample.ncDisc}</InfoRow>
    <InfoRow label="抽检人员：">{sample.inspector}</InfoRow>
    <Section title="图片信息">
      <PictureStrip pictures={readPictures(sample.ncImg)} />
    </Section>
  </Page>
)

/** First what is sampled, which tells what to look for; then what was found. */
export function NewRDC() {
  // Switches between the two steps inside one component, so that the form below keeps its values
  // when the second step appears.
  const [isChosen, setIsChosen] = useState(false)
  const { me, load } = useMe()
  // Finds a line's name from its id. Choosing a line puts id and name into the form in a single
  // set call, which keeps the two together and lets the second step show the name without another
  // lookup.
  const lineName = useLineName()
  // The pictures start as '[]', the text of an empty list, while the other fields start as null.
  // The inspector is no field here, since save adds it.
  const form = useForm(putRcr, {
    lineId: null,
    lineName: null,
    materialName: null,
    materialNb: null,
    insResult: null,
    ncDisc: null,
    ncNb: null,
    sampleSize: null,
    ncImg: '[]',
  })
  const { values } = form
  // This return has to stay below the hooks above: React needs the same hooks in the same order on
  // each render, also when isChosen changes.
  if (!isChosen)
    return (
      <Page buttons={<Button title="确定" onPress={() => setIsChosen(true)} />}>
        <TextRow label="产品名称" placeholder="请输入名称" autoFocus {...form.text('materialName')} />
        <TextRow label="产品编号" placeholder="请输入编号" keyboardType="numeric" {...form.text('materialNb')} />
        <LineRow
          label="抽检产线"
          value={values.lineId}
          onChange={lineId => form.set({ lineId, lineName: lineName(lineId) })}
        />
      </Page>
    )
  // A record needs the inspector's name. While me is missing, loading it is started again without
  // waiting, and a message is returned in place of a save, so that a later tap can succeed.
  const save = () => {
    if (!me) {
      void load()
      return '未查询到您的人事档案，请稍后重新提交'
    }
    return form.save({ inspector: me.realName })
  }
  return (
    <Page buttons={<SaveButton title="提交" save={save} refreshes="refreshRDC" />}>
      <InfoRow label="产线名称">{values.lineName}</InfoRow>
      <InfoRow label="物料名称">{values.materialName}</InfoRow>
      <Standards materialNb={values.materialNb || null} />
      <ResultRows form={form} pictures={{ folder: 'RDC', ...form.choice('ncImg') }} />
    </Page>
  )
}

/**
 * Being a component of its own, it queries the standards only from the second step on, when the
 * product number has been entered. The caller turns an empty number into null. The row's place
 * serves as key only where a standard has no id.
 */
function Standards({ materialNb }: { materialNb: string | null }) {
  const standards = useRows('inspectInfo', { MATERIAL_NB$eq: materialNb })
  return (
    <>
      <Heading>检验要求</Heading>
      <Missing {...standards} empty="暂无检验标准数据" />
      {standards.rows.map((item, index) => (
        <View key={item.id ?? index} style={styles.standard}>
          <Text style={styles.name}>{item.insName}</Text>
          <Text style={styles.spec}>{item.insSpec}</Text>
        </View>
      ))}
    </>
  )
}

const styles = StyleSheet.create({
  passed: { color: colors.green },
  faulty: { color: colors.red },
  standard: {
    flexDirection: 'row',
    gap: sizes.gap,
    paddingHorizontal: sizes.edge,
    paddingVertical: 8,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  name: { width: '30%', textAlign: 'right', fontSize: sizes.text, lineHeight: 22, color: colors.label },
  spec: { flex: 1, minWidth: 0, fontSize: sizes.text, lineHeight: 22, color: colors.text },
})

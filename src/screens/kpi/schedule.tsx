/*
 * Shows the schedule of one review and edits it. KsDetail loads the stages, puts them in order and
 * passes them to PutKs, which also opens without params to plan a new review from blank stages.
 * PutKs keeps year and type in one form and the stages in a list of items, and sends both
 * together, because saving replaces all stages of the review. Before that it checks that the
 * stored stages are still the ones it started from, or that there are none if the review is new.
 */
import { StyleSheet, Text, View } from 'react-native'
import { HeaderButton, useHeader } from '../../components/Header'
import { Icon } from '../../components/Icon'
import { DateRow, Missing, Page, Row, SaveButton, TextRow, useForm, useItems, useRows } from '../../components/kit'
import { SegmentedControl } from '../../components/SegmentedControl'
import { boxed, card, colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { sameId } from '../../records/fields'
import { kpiStages, kpiTypes, stageNumber, type KpiScheduleStage } from '../../records/kpi'
import { formatDateClock } from '../../services/dates'
import { isLate } from '../../services/decisions'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKpiSchedule, queryKpiSchedule } from '../../services/operations/kpi'

/** By their dates, as they come, or as long as some have none in the order in which they will follow each other. */
const inOrder = (stages: KpiScheduleStage[]) =>
  stages.every(({ startDate }) => startDate)
    ? stages
    : [...stages].sort((a, b) => stageNumber(a.kpiStage) - stageNumber(b.kpiStage))

/** The stages of one review, one below the other. */
export function KsDetail({ params: { kpiYear = null, kpiType = null } }: ScreenProps<'KsDetail'>) {
  const review = { KPI_YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType, START_DATE$orderBy: 'ASC' } as const
  const loaded = useRows(queryKpiSchedule, review, 'refreshKs')
  const stages = inOrder(loaded.rows)
  // Passes the stages in the order shown, so the numbers on the badges are the same in the form.
  const edit = () => navigate('PutKs', { kpiYear, kpiType, ksData: stages })
  // a form without the stages would take them away
  useHeader({ right: stages.length > 0 && <HeaderButton icon="edit" label="编辑" onPress={edit} /> })
  return (
    <Page onRefresh={loaded.load}>
      <Missing {...loaded} empty="未找到资源，下拉刷新" />
      {stages.map(({ id, kpiStage, startDate, endDate }, place) => (
        <View key={id}>
          <View style={[card, styles.stage]}>
            <Badge>{place + 1}</Badge>
            <View style={styles.texts}>
              <Text style={styles.name}>{kpiStage}</Text>
              <Text style={styles.time}>
                {formatDateClock(startDate)} –– {formatDateClock(endDate)}
              </Text>
            </View>
          </View>
          <Down />
        </View>
      ))}
      <Text style={styles.end}>规划完结</Text>
    </Page>
  )
}

/**
 * The number is the place in the list, counted from 1, not the number of the stage itself.
 */
const Badge = ({ children }: { children: number }) => (
  <View style={styles.badge}>
    <Text {...boxed} style={styles.number}>
      {children}
    </Text>
  </View>
)

const Down = () => (
  <View style={styles.down}>
    <Icon name="chevron-thin-down" size={14} color={colors.faint} />
  </View>
)

/**
 * One entry for each known stage, without dates; they are in the order of kpiStages, which the
 * form keeps.
 */
const blank: KpiScheduleStage[] = kpiStages.map(kpiStage => ({ kpiStage, startDate: null, endDate: null }))

export function PutKs({ params }: ScreenProps<'PutKs'>) {
  // A new review starts as 年度. An opened one keeps its type, where anything other than 年度 is taken
  // as 半年度.
  const form = useForm(putKpiSchedule, {
    kpiYear: params?.kpiYear ?? null,
    kpiType: !params || params.kpiType === '年度' ? '年度' : '半年度',
  })
  // Without ksData the form falls back to blank stages, and saving these over an existing review
  // would lose its dates; the check in save guards against that.
  const { items, fields } = useItems(params?.ksData ?? blank)
  const save = async () => {
    const { kpiYear, kpiType } = form.values
    // Year and type can be edited too, which turns the form into one for another review. Opened
    // for 2020 and changed to 2021, it no longer counts as the opened one, and its stages must not
    // be compared with those of 2020.
    const isOpened = sameId(kpiYear, params?.kpiYear) && kpiType === params?.kpiType
    // Built from the values in the form, not from the params, since these name the review that
    // will be replaced.
    const review = { KPI_YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType }
    // all stages of the review are replaced
    const isSame = unchanged(queryKpiSchedule, review, (isOpened && params?.ksData) || [], 'startDate', 'endDate')
    // For a review that was not opened, the expected rows are an empty list: if 2021 already has
    // stages, the check fails and nothing of them is overwritten.
    const answer = await form.save({ ksData: items }, isSame)
    // A late answer means something else for a review that was not opened: nobody interfered, the
    // schedule simply exists already, so the message sends the person to the list.
    return isLate(answer) && !isOpened ? `${kpiYear}${kpiType}已有日程，请在列表中打开后编辑` : answer
  }
  // Leads to KpiMgn wherever the form was opened from: KsDetail would still be showing the review
  // it was opened with, even if year or type were changed here.
  const buttons = (
    <SaveButton
      title="保存日程"
      save={save}
      refreshes="refreshKs"
      failure="保存失败，请重新发送！"
      leave={() => navigate('KpiMgn')}
    />
  )
  // The place can serve as key because stages are neither added, removed nor moved here, and blank
  // ones have no id. Chosen dates are kept as ISO texts in UTC.
  return (
    <Page buttons={buttons}>
      <TextRow
        label="绩效年份"
        placeholder="请输入 如2020"
        numeric
        keyboardType="number-pad"
        {...form.text('kpiYear')}
      />
      <Row label="绩效类别">
        <View style={styles.types}>
          <SegmentedControl
            choices={kpiTypes.map(type => ({ label: type, value: type as string }))}
            value={form.values.kpiType as string}
            onChange={kpiType => form.set({ kpiType })}
          />
        </View>
      </Row>
      {items.map(({ kpiStage, startDate, endDate }, place) => (
        <View key={place}>
          <View style={styles.head}>
            <Badge>{place + 1}</Badge>
            <Text role="heading" style={styles.name}>
              {kpiStage}
            </Text>
          </View>
          <DateRow
            mode="datetime"
            label="起始时间"
            unchosen="请选择起始日期"
            value={startDate}
            onChange={date => fields(place).set({ startDate: date.toISOString() })}
          />
          <DateRow
            mode="datetime"
            label="结束时间"
            unchosen="请选择结束日期"
            value={endDate}
            onChange={date => fields(place).set({ endDate: date.toISOString() })}
          />
          <Down />
        </View>
      ))}
    </Page>
  )
}

/**
 * The badge is a circle because its radius of 13 is half of its 26 points; change them together.
 */
const styles = StyleSheet.create({
  stage: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  texts: { flex: 1, gap: 4 },
  name: { fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  time: { fontSize: sizes.small, lineHeight: 20, color: colors.label, fontVariant: ['tabular-nums'] },
  badge: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blue,
  },
  number: { fontSize: sizes.small, fontWeight: '600', color: colors.card },
  down: { alignItems: 'center', paddingTop: 6 },
  end: { paddingTop: 10, textAlign: 'center', fontSize: sizes.small, color: colors.faint },
  types: { flex: 1, maxWidth: 210 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: sizes.edge,
    paddingTop: 10,
    paddingBottom: 8,
  },
})

/*
 * Shows the reviews to those who manage them, in three tabs: schedules, progress of the open
 * stage, and results. The first and last tab list each review once and open KsDetail or KarList
 * with its year and type. The progress tab asks for the stage open now, the head count of each
 * department and the number of people counted by status, and progressOf joins them into one bar
 * per department. The lists of reviews and the open stage reload on refreshKs, the event that
 * saving a schedule sends.
 */
import { StyleSheet, Text, View } from 'react-native'
import { ProgressBar } from '../../components/charts/ProgressBar'
import {
  Cell,
  Chevron,
  Heading,
  Missing,
  Page,
  PagedList,
  RecordCard,
  TextRow,
  together,
  useAddButton,
  useFilter,
  useRows,
  WholeList,
} from '../../components/kit'
import { TabView } from '../../components/TabView'
import { colors, sizes } from '../../components/theme'
import { stageNumber, type Review } from '../../records/kpi'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryKpiAssRes, queryKpiEmployeeMap, queryKpiSchedule } from '../../services/operations/kpi'
import { queryHeadCount } from '../../services/operations/people'
import { countedIn, progressOf } from './progress'
import { openNow } from './requests'

/** Each year and type once. */
const reviews = {
  sql$select: ['DISTINCT KPI_YEAR AS kpiYear, KPI_TYPE AS kpiType'],
  KPI_YEAR$orderBy: 'DESC',
} as const

/**
 * ReviewRow is a const defined further down. That works because each render is a function called
 * after the module has loaded; an element of it created right here would fail.
 */
const pages = [
  {
    key: 'schedule',
    title: '日程规划',
    icon: 'calendar' as const,
    // A row carries just kpiYear and kpiType, which is all that KsDetail reads from its params.
    render: () => (
      <WholeList of={queryKpiSchedule} query={reviews} reloadOn="refreshKs" empty="暂无相关日程规划">
        {review => <ReviewRow review={review} what="绩效管理日程" onPress={() => navigate('KsDetail', review)} />}
      </WholeList>
    ),
  },
  { key: 'progress', title: '进程监控', icon: 'gauge' as const, render: () => <Progress /> },
  {
    key: 'results',
    title: '绩效查询',
    icon: 'magnifying-glass' as const,
    render: () => (
      <WholeList of={queryKpiAssRes} query={reviews} reloadOn="refreshKs" empty="暂无记录">
        {review => <ReviewRow review={review} what="绩效评估结果" onPress={() => navigate('KarList', review)} />}
      </WholeList>
    ),
  },
]

export function KpiMgn() {
  // Opened without params, PutKs starts with blank stages instead of those of a review.
  useAddButton(() => navigate('PutKs'))
  return <TabView pages={pages} />
}

interface ReviewRowProps {
  review: Review
  what: string
  onPress: () => void
}

const ReviewRow = ({ review: { kpiYear, kpiType }, what, onPress }: ReviewRowProps) => (
  <RecordCard onPress={onPress}>
    <View style={styles.review}>
      <Text style={styles.year}>{kpiYear}</Text>
      <Text style={styles.what}>
        {kpiType}
        {what}
      </Text>
      <Chevron />
    </View>
  </RecordCard>
)

/** Who is behind in the stage that is open, department by department. */
function Progress() {
  // openNow is handed over uncalled, so the current time is taken when the rows are asked for and
  // not fixed at render.
  const stages = useRows(queryKpiSchedule, openNow, 'refreshKs')
  // The first open stage counts if several overlap. Without one, year and type become null and the
  // stage stays undefined.
  const { kpiStage, kpiYear = null, kpiType = null } = stages.rows.at(0) ?? {}
  // Decides which departments appear: progressOf goes through these rows, so a department without
  // any counted people still gets its bar.
  const staff = useRows(queryHeadCount)
  // Counts people, not targets: somebody with five targets is one. In the first stage these are
  // the people who are through, later those still behind. With 8 people and 3 counted, the first
  // stage gives 3 / 8 = 37.5%, a later one (8 - 3) / 8 = 62.5%.
  const counts = useRows(queryKpiEmployeeMap, {
    sql$select: ['COUNT(DISTINCT USER_ID) AS totalAmount, DEPARTMENT_NAME AS departmentName'],
    ...countedIn(kpiStage),
    YEAR$eq: kpiYear,
    KPI_TYPE$eq: kpiType,
    sql$groupBy: 'DEPARTMENT_NAME',
  })
  // The bars wait until none of the three is loading or failed. A count that has not arrived is
  // read as 0, which in a later stage would show everybody as finished.
  const from = together([stages, staff, counts])
  const isOpen = stageNumber(kpiStage) > 0
  // While the stage is loading or has failed its name stays empty, because 绩效监控 would claim that
  // no stage is open.
  return (
    <Page onRefresh={from.load}>
      <Text style={styles.stage}>当前阶段： {stages.busy || stages.failed ? '' : (kpiStage ?? '绩效监控')}</Text>
      {isOpen && (
        <Heading>
          {kpiYear}
          {kpiType}
        </Heading>
      )}
      <Missing {...from} empty={isOpen ? undefined : '此阶段无需跟踪完成进度'} />
      {!from.failed &&
        !from.busy &&
        isOpen &&
        progressOf(kpiStage, staff.rows, counts.rows).map(({ departmentName, all, finished, share, percent }) => (
          <RecordCard key={departmentName}>
            <View style={styles.department}>
              <Text style={styles.year}>{departmentName}</Text>
              <Text style={styles.count}>总计：{all}人</Text>
              <Text style={styles.count}>已完成：{finished}人</Text>
            </View>
            <View style={styles.progress}>
              <View style={styles.bar}>
                <ProgressBar percent={share} strokeWidth={4.5} color={colors.blue} />
              </View>
              <Text style={styles.percent}>{percent}</Text>
            </View>
          </RecordCard>
        ))}
    </Page>
  )
}

/**
 * Missing params become null, so both conditions are sent with a defined value.
 */
export function KarList({ params: { kpiYear = null, kpiType = null } }: ScreenProps<'KarList'>) {
  // The name is matched as a whole, not by a part of it.
  const filter = useFilter('kar')
  return (
    <PagedList
      of="kar"
      rowHeight={60}
      query={{ KPI_YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType }}
      filter={filter}
      filterRows={<TextRow label="员工姓名： " {...filter.text('EMPLOYEE_NAME$eq')} />}
    >
      {result => (
        <RecordCard>
          <Cell label="员工姓名">{result.employeeName}</Cell>
          <Cell label="评价结果">{result.assRes}</Cell>
          <Cell label="综合得分">{result.assScore}</Cell>
          <Cell label="上级评语" wide>
            {result.assSummary}
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

const styles = StyleSheet.create({
  review: { width: '100%', minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 8 },
  year: { fontSize: sizes.large, fontWeight: '600', color: colors.text },
  what: { flex: 1, fontSize: sizes.text, lineHeight: 22, color: colors.text },
  stage: { padding: sizes.edge, paddingBottom: 4, fontSize: sizes.large, fontWeight: '600', color: colors.text },
  department: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: sizes.gap },
  count: { fontSize: sizes.small, lineHeight: 20, color: colors.label, fontVariant: ['tabular-nums'] },
  progress: { width: '100%', flexDirection: 'row', alignItems: 'center' },
  bar: { flex: 1 },
  percent: {
    minWidth: 60,
    paddingLeft: 8,
    textAlign: 'right',
    fontSize: sizes.small,
    lineHeight: 20,
    color: colors.text,
    fontVariant: ['tabular-nums'],
  },
})

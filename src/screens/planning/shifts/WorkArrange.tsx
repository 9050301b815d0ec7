/*
 * Shows work shifts in two tabs, the signed-in user's own and those of the company, each as a list
 * by week or as hours by month. Both tabs hand Views a function that draws the list for a week
 * number and a ready element for the months; Views keeps the chosen week and decides which of the
 * two is on screen. The company tab adds a filter by line and kind of shift, which reaches both
 * the list and the monthly hours once its panel is confirmed.
 */
import { useState, type ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { LimitBarCard } from '../../../components/charts/cards'
import {
  DataTable,
  Missing,
  Page,
  Panel,
  RadioRow,
  RecordCard,
  useAddButton,
  useFields,
  useRows,
  WholeList,
} from '../../../components/kit'
import { SegmentedControl } from '../../../components/SegmentedControl'
import { Stepper } from '../../../components/Stepper'
import { TabView } from '../../../components/TabView'
import { TextButton } from '../../../components/TextButton'
import { colors, column, sizes } from '../../../components/theme'
import { useNow } from '../../../components/useNow'
import { useSlice } from '../../../models'
import type { Id } from '../../../records/fields'
import type { ShiftArrangement } from '../../../records/planning'
import { formatDateTime } from '../../../services/dates'
import { navigate } from '../../../services/navigation'
import { chartOf, hoursOf, lineChoices, shiftName, stepWeek, weekOf } from './weeks'

const pages = [
  { key: 'own', title: '我的', icon: 'user', render: () => <Own /> },
  { key: 'company', title: '公司', icon: 'users', render: () => <Company /> },
] as const

/** Who works when. */
export function WorkArrange() {
  useAddButton(() => navigate('NewWorkArrange'))
  return <TabView pages={pages} />
}

function Own() {
  // Without a user id the queries still carry USER_ID, as an explicit null. The weekly list and
  // the monthly hours use the same value.
  const USER_ID = useSlice('login').userId ?? null
  return (
    <Views
      week={WEEK => (
        <WholeList of="personalWeekArrange" query={{ WEEK, USER_ID }} reloadOnReturn empty={noShifts}>
          {shift => <ShiftCard shift={shift} />}
        </WholeList>
      )}
      months={<Months of="personalSts" query={{ USER_ID }} />}
    />
  )
}

/**
 * The label is also the value sent as RANGE, so rewording a label changes the query.
 */
const ranges = ['所有', '常规', '加班'].map(range => ({ label: range, value: range }))

function Company() {
  const [isOpen, setIsOpen] = useState(false)
  // The filter in force: the header text and both queries read this one. It starts with the whole
  // company and every kind of shift.
  const [asked, setAsked] = useState({ ORG_ID: null as Id | null, RANGE: '所有' })
  // The draft that the panel edits. The lists do not read it, so picking an option requests
  // nothing until `confirm`.
  const filter = useFields(asked)
  const lines = useRows('arrangeOrg')
  // null stands for the whole company and comes before the lines that were loaded.
  const choices = [{ label: '全公司', value: null as Id | null }, ...lineChoices(lines.rows)]
  const { ORG_ID, RANGE } = asked
  const query = { RANGE, ...(ORG_ID !== null && { ORG_ID }) }
  // Resets the draft to the filter in force; otherwise choices from a panel closed without
  // confirming would show up again.
  const open = () => {
    filter.set(asked)
    setIsOpen(true)
  }
  // The only place where the draft takes effect. Closing the panel any other way leaves `asked` as
  // it was.
  const confirm = () => {
    setAsked(filter.values)
    setIsOpen(false)
  }
  return (
    <>
      <Views
        head={
          <View style={styles.filter}>
            <Text style={styles.text}>
              {choices.find(({ value }) => value === ORG_ID)?.label}
              {'  '}
              {RANGE}
            </Text>
            <TextButton title="筛选" color={colors.label} onPress={open} />
          </View>
        }
        week={WEEK => (
          <WholeList of="comWeekArrange" query={{ WEEK, ...query }} reloadOnReturn empty={noShifts}>
            {shift => <ShiftCard shift={shift} onPress={() => navigate('ComArrangeDetail', shift)} />}
          </WholeList>
        )}
        months={<Months of="comSts" query={query} />}
      />
      <Panel visible={isOpen} onClose={() => setIsOpen(false)} onConfirm={confirm}>
        <RadioRow
          label="排产产线："
          from={lines}
          choices={choices}
          value={filter.values.ORG_ID}
          onChange={orgId => filter.set({ ORG_ID: orgId })}
        />
        <RadioRow label="排产类别：" choices={ranges} {...filter.choice('RANGE')} />
      </Panel>
    </>
  )
}

const views = ['周度排班', '统计数据'].map((label, value) => ({ label, value }))
const noShifts = '本周暂无排班'

interface ViewsProps {
  head?: ReactNode
  /**
   * A function, because the list depends on the week that Views holds; `months` needs no week and
   * comes as a finished element.
   */
  week: (week: number) => ReactNode
  months: ReactNode
}

/** One week after the other, or the hours of each month. */
function Views({ head, week: list, months }: ViewsProps) {
  const [view, setView] = useState(0)
  // Worked out again on each render, so the caption can follow the clock.
  const thisWeek = weekOf(new Date(useNow()))
  // thisWeek counts only for the first render. If a new week begins while the screen is open, the
  // list stays where it is and its caption changes from 本周 to the week's number.
  const [week, setWeek] = useState(thisWeek)
  // The week lives here and not in the list, so it survives a look at the statistics. Each step
  // starts from the latest state, so quick taps add up.
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <View style={column}>
          <SegmentedControl choices={views} value={view} onChange={setView} />
          {head}
        </View>
      </View>
      {view === 1 ? (
        months
      ) : (
        <>
          <Stepper
            caption={week === thisWeek ? '本周' : `${week}周`}
            labels={['上一周', '下一周']}
            onStep={by => setWeek(now => stepWeek(now, by))}
          />
          {list(week)}
        </>
      )}
    </View>
  )
}

/**
 * Four texts of half the width form two rows of two: line and team above, start and end below. The
 * own list passes no onPress, as only company shifts open a detail screen.
 */
const ShiftCard = ({ shift, onPress }: { shift: ShiftArrangement; onPress?: () => void }) => (
  <RecordCard onPress={onPress}>
    <Text style={[styles.half, styles.line]}>{shift.orgName}</Text>
    <Text style={[styles.half, styles.line]}>{`${shiftName(shift)}${shift.shiftTeam ?? ''}组`}</Text>
    <Text style={[styles.half, styles.text]}>{formatDateTime(shift.shiftStart)}</Text>
    <Text style={[styles.half, styles.text]}>{formatDateTime(shift.shiftEnd)}</Text>
  </RecordCard>
)

/**
 * `of` picks the source and both tabs share the rest. The same rows feed the chart as a whole and
 * the table one by one through hoursOf; without rows the chart is left out.
 */
function Months({ of, query }: { of: 'personalSts' | 'comSts'; query: object }) {
  const months = useRows(of, query)
  return (
    <Page onRefresh={months.load}>
      <Missing {...months} empty="暂无数据" />
      {months.rows.length > 0 && (
        <View style={styles.chart}>
          <LimitBarCard info={chartOf(months.rows)} />
        </View>
      )}
      <DataTable
        rows={months.rows.map(hoursOf)}
        columns={[
          ['月份(M)', ({ month }) => month],
          ['常规时长(H)', ({ regular }) => regular],
          ['加班时长(H)', ({ overtime }) => overtime],
        ]}
      />
    </Page>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { paddingHorizontal: sizes.edge, paddingTop: 4, backgroundColor: colors.card },
  filter: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  half: { width: '50%', paddingRight: 8 },
  line: { fontSize: sizes.text, lineHeight: 22, fontWeight: '600', color: colors.text },
  text: { fontSize: sizes.small, lineHeight: 20, color: colors.label, fontVariant: ['tabular-nums'] },
  chart: { paddingVertical: sizes.gap },
})

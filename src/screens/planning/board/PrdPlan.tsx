import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../../components/ActionBand'
import { LineRow, Panel, TypedMomentRow, RadioRow, useFields, WholeList } from '../../../components/kit'
import { DayStepper } from '../../../components/Stepper'
import { TextButton } from '../../../components/TextButton'
import { boxed, card, colors, sizes } from '../../../components/theme'
import { choicesOf, labelOf, numberOf, type Id } from '../../../records/fields'
import { scheduleTypes, stopTypesShort, type MpsRow } from '../../../records/planning'
import { formatDate } from '../../../services/dates'
import { navigate } from '../../../services/navigation'
import { showToast } from '../../../services/toast'
import { inMinutes } from '../schedule/capacity'
import { dayParts, typedDay } from '../schedule/days'

/** What the lines make on one day, or why they stand still. */
export function PrdPlan() {
  const [isSearching, setIsSearching] = useState(false)
  const [typed, setTyped] = useState(() => dayParts(Date.now()))
  const kind = useFields({ scheduleType: 0, lineId: null as Id | null })
  const [shown, setShown] = useState(() => ({ day: formatDate(new Date()), ...kind.values }))
  const show = (day: string) => setShown({ day, ...kind.values })
  const search = () => {
    const day = typedDay(typed)
    if (!day) return showToast('请输入正确的日期')
    show(day)
    setIsSearching(false)
  }
  const { day, scheduleType, lineId } = shown
  return (
    <View style={styles.page}>
      <ActionBand
        actions={[
          { glyph: 'magnifier', label: '计划查询', onPress: () => setIsSearching(true) },
          { glyph: 'wrench', label: '计划停机', onPress: () => navigate('NewIdlePlan') },
          { glyph: 'note', label: '计划补救', onPress: () => navigate('NewReschedulePlan') },
        ]}
      />
      <DayStepper day={day} onChange={show} />
      <WholeList
        of="mps"
        query={{
          SCHEDULE_DAY$eq: day,
          // the set-up before a run is nothing to produce
          ...(scheduleType === 0 && { SCHEDULE_AMOUNT$ne: 0 }),
          SCHEDULE_TYPE$eq: scheduleType,
          ...(lineId !== null && { LINE_ID$eq: lineId }),
          LINE_ID$orderBy: 'ASC',
          PRD_SEQUENCE$orderBy: 'DESC',
        }}
        reloadOnReturn
        empty="暂无排产数据"
      >
        {row => <PlanCard row={row} />}
      </WholeList>
      <Panel visible={isSearching} onClose={() => setIsSearching(false)} onConfirm={search}>
        <TypedMomentRow label="排产日期： " units={['年', '月', '日']} values={typed} onChange={setTyped} />
        <RadioRow label="排产类别： " choices={choicesOf(scheduleTypes)} {...kind.choice('scheduleType')} />
        <LineRow label="排产产线： " {...kind.choice('lineId')} />
      </Panel>
    </View>
  )
}

const PlanCard = ({ row }: { row: MpsRow }) => {
  const isRun = !Number(row.scheduleType)
  const planned = numberOf(row.scheduleAmount)
  const finished = numberOf(row.finishedAmount) ?? 0
  return (
    <View style={[card, styles.card]}>
      <View style={styles.head}>
        <View style={styles.names}>
          <Text style={styles.line}>{row.lineName}</Text>
          <Text style={styles.text}>
            {isRun ? row.materialName : labelOf(stopTypesShort, row.scheduleType, '其他')}
          </Text>
          <Text style={styles.text}>{isRun ? row.orderNb : `${inMinutes(row.scheduleLength)}分钟`}</Text>
        </View>
        {isRun && <Status row={row} />}
      </View>
      <View style={styles.progress}>
        <View style={styles.track}>
          {!!planned && (
            <>
              <View style={[styles.done, { width: `${Math.min(100, (100 * finished) / planned)}%` }]} />
              <Text {...boxed} style={styles.finished}>
                {finished}
              </Text>
            </>
          )}
        </View>
        <Text style={styles.planned}>{planned}</Text>
      </View>
    </View>
  )
}

const Status = ({ row }: { row: MpsRow }) => {
  if (String(row.status) === '0')
    return <TextButton title="转移" color={colors.red} onPress={() => navigate('RescheduleWay', row)} />
  const isDone = String(row.status) === '1'
  return <Text style={[styles.status, isDone && { color: colors.link }]}>{isDone ? '完成' : '已转'}</Text>
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { gap: 8, paddingTop: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  names: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: sizes.gap, paddingVertical: 8 },
  line: { maxWidth: '100%', fontSize: sizes.text, lineHeight: 22, fontWeight: '600', color: colors.text },
  text: { maxWidth: '100%', fontSize: sizes.text, lineHeight: 22, color: colors.text },
  status: { minWidth: sizes.touch, textAlign: 'center', fontSize: sizes.text, color: '#666' },
  progress: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  track: {
    flex: 1,
    height: 25,
    justifyContent: 'center',
    borderRadius: sizes.smallRadius,
    overflow: 'hidden',
    backgroundColor: colors.line,
  },
  done: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: colors.blue },
  finished: { paddingLeft: 6, fontSize: sizes.small, color: colors.text, fontVariant: ['tabular-nums'] },
  planned: { minWidth: 40, fontSize: sizes.text, color: colors.text, fontVariant: ['tabular-nums'] },
})

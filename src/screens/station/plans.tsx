import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { BottomBar, Button } from '../../components/Button'
import { CardList, Cell, Missing, Page, RecordCard, together, useRows } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { numberOf, type Id } from '../../records/fields'
import type { MpsRow } from '../../records/planning'
import { navigate } from '../../services/navigation'
import { queryPersonalShiftDurance } from '../../services/operations/planning'
import { fitToShift, isToMake, productionDay, restOf } from './shift'

/** What the line has still to make on the day whose shifts run now, set-ups included. */
const openPlans = (lineId: Id | null | undefined) =>
  ({
    SCHEDULE_DAY$eq: productionDay(),
    LINE_ID$eq: lineId,
    SCHEDULE_TYPE$eq: 0,
    STATUS$eq: 0,
    PRD_SEQUENCE$orderby: 'DESC',
    GMT_CREAT$orderBy: 'ASC',
  }) as const

const PlanCard = ({ plan }: { plan: MpsRow }) => (
  <RecordCard>
    <Cell label="订单号">{plan.orderNb}</Cell>
    <Cell label="数量">{restOf(plan)}</Cell>
    <Cell label="物料号">{plan.materialNb}</Cell>
    <Cell label="产品">{plan.materialName}</Cell>
  </RecordCard>
)

const StartButton = ({ plan }: { plan: MpsRow | undefined }) => (
  <Button title="下一步" disabled={!plan} onPress={() => navigate('ProSetUp', plan)} />
)

/** What the operator will make in this shift, at a station that works by plan. */
export function ShiftPrdPlan() {
  const { lineId } = useSlice('workScan')
  const { userId } = useSlice('login')
  const plans = useRows('shiftPrdPlan', openPlans(lineId))
  const shifts = useRows(queryPersonalShiftDurance, {
    USER_ID: userId,
    ORG_ID: lineId,
    SCHEDULE_DAY: productionDay(),
  })
  const from = together([plans, shifts])
  useReturn(() => void from.load())
  const fitted = fitToShift(plans.rows, numberOf(shifts.rows.at(0)?.durance) ?? 0)
  return (
    <View style={styles.page}>
      <CardList {...from} rows={fitted} empty="暂无排产计划">
        {plan => <PlanCard plan={plan} />}
      </CardList>
      <BottomBar>
        <StartButton plan={fitted.at(0)} />
      </BottomBar>
    </View>
  )
}

/** What comes next, at a station that works on demand. */
export function NextPrdMission() {
  const { lineId, workFlag } = useSlice('workScan')
  const plans = useRows('shiftPrdPlan', openPlans(lineId))
  const plan = plans.rows.find(isToMake)
  useReturn(() => void plans.load())

  const [isWaiting, setIsWaiting] = useState(false)
  const lookAgain = useEffectEvent(() => void plans.load())
  const isWatching = isWaiting && !plan
  useEffect(() => {
    if (!isWatching) return
    const timer = setInterval(() => lookAgain(), 100_000)
    return () => clearInterval(timer)
  }, [isWatching])

  return (
    <Page buttons={<StartButton plan={plan} />} onRefresh={plans.load}>
      <Missing {...plans} rows={plan ? [plan] : []} empty="暂无新任务, 点击自动刷新" />
      {plan && <PlanCard plan={plan} />}
      {!plan && Number(workFlag) === 2 && (
        <View style={styles.watch}>
          <Button
            title={isWatching ? '正在自动刷新' : '自动刷新'}
            disabled={isWatching}
            onPress={() => setIsWaiting(true)}
          />
        </View>
      )}
    </Page>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 }, watch: { padding: sizes.edge } })

/*
 * Shows the plan of one level of an order and stores it once the planner confirms. The plan comes
 * from what was confirmed earlier, or else from the caller's `read`. Confirming reads again to see
 * whether the plan still holds, and then leads to the next level or back to the orders.
 */
import { StyleSheet, View } from 'react-native'
import { InfoRow, Page, SaveButton, useLoad } from '../../../components/kit'
import type { SalesOrder } from '../../../records/planning'
import { succeeded } from '../../../services/api'
import { isLate } from '../../../services/decisions'
import { navigate } from '../../../services/navigation'
import type { MadeChild } from '../schedule/bom'
import { ScheduleTable } from '../ScheduleTable'
import { confirmedLevel, confirmLevel, isToPlan, type Level, type LevelPlan } from './planRun'
import { Working } from '../Working'

/** Parts that the plant makes, and that nobody is told to. */
export const Unplanned = ({ parts, why }: { parts: readonly MadeChild[]; why: string }) =>
  parts.map(part => (
    <InfoRow key={part.materialNb} label={part.materialName ?? ''} tone="red">
      {why}
    </InfoRow>
  ))

interface PlanStepProps {
  orderNb: SalesOrder['orderNb']
  level: Level
  read: () => Promise<LevelPlan | undefined>
  /** Opens the next level, which there is while parts are left to make. */
  onward?: (plan: LevelPlan) => void
}

/** Shows what was planned for one level, and stores it. */
export function PlanStep({ orderNb, level, read, onward }: PlanStepProps) {
  // `read` is called only when this level has not been confirmed yet.
  const { value: plan, ...from } = useLoad(async () => confirmedLevel(orderNb, level) ?? (await read()))
  /** Another planner may have taken the hours meanwhile. */
  const isFree = async () => {
    // The comparison is of JSON text, so a different order of groups counts as a change as well. A
    // failed read gives undefined instead of false.
    const now = await read()
    return now && JSON.stringify(now.scheduleData) === JSON.stringify(plan!.scheduleData)
  }
  const save = async () => {
    // `plan!` holds because the button is disabled until a plan is there.
    const answer = await confirmLevel(orderNb, level, plan!, isFree)
    // A failed answer loads the plan anew without waiting for it, so the planner sees current
    // figures beside the message.
    if (answer && !succeeded(answer)) void from.load()
    if (!isLate(answer)) return answer
    // Asked only after a late answer, to tell its two causes apart. Only a definite false blames
    // the order; undefined, when the orders or runs could not be read, falls to the message about
    // the lines.
    const isOpen = await isToPlan(orderNb, level)()
    return isOpen === false ? '该订单已由他人取消或排产，请返回' : '产线排产已有变化，请核对新的计划'
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="确认"
          disabled={!plan}
          save={save}
          refreshes="refreshOrderMgn"
          leave={() => (plan!.prdChildArr.length && onward ? onward(plan!) : navigate('OrderMgn'))}
        />
      }
    >
      <Working {...from} rows={plan?.scheduleData} empty="没有可排产的自制件" />
      {plan?.scheduleData.map((group, place) => (
        <View key={place} style={styles.group}>
          <InfoRow label="产线名称:  ">{group.lineName}</InfoRow>
          <InfoRow label="物料编号:  ">{group.materialNb}</InfoRow>
          {plan.missing[place] > 0 && (
            <InfoRow label="时间不足，未排数量:" tone="red">
              {plan.missing[place]}
            </InfoRow>
          )}
          <ScheduleTable rows={group.scheduleArr} />
        </View>
      ))}
      {!onward && plan && <Unplanned parts={plan.prdChildArr} why="更下层的自制件，请在“生产计划”的“计划补救”中安排" />}
    </Page>
  )
}

const styles = StyleSheet.create({ group: { marginBottom: 12 } })

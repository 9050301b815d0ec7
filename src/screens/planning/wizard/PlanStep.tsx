import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { InfoRow, Missing, Page, SaveButton } from '../../../components/kit'
import { colors } from '../../../components/theme'
import type { SalesOrder } from '../../../records/planning'
import { outdated } from '../../../services/decisions'
import { navigate } from '../../../services/navigation'
import { ScheduleTable } from '../ScheduleTable'
import { confirmedLevel, confirmLevel, type Level, type LevelPlan } from './planRun'
import { useLoad } from './useLoad'

interface PlanStepProps {
  orderNb: SalesOrder['orderNb']
  level: Level
  read: () => Promise<LevelPlan | undefined>
  /** Opens the next level, which there is while parts are left to make. */
  onward?: (plan: LevelPlan) => void
}

/** Shows what was planned for one level, and stores it. */
export function PlanStep({ orderNb, level, read, onward }: PlanStepProps) {
  const { value: plan, ...from } = useLoad(async () => confirmedLevel(orderNb, level) ?? (await read()))
  /** Another planner may have taken the hours meanwhile. */
  const isFree = async () => {
    const now = await read()
    return now && JSON.stringify(now.scheduleData) === JSON.stringify(plan!.scheduleData)
  }
  const save = async () => {
    const answer = await confirmLevel(orderNb, level, plan!, isFree)
    if (answer === outdated) void from.load()
    return answer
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
      <Missing {...from} />
      {from.busy && <ActivityIndicator style={styles.wait} color={colors.faint} />}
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
    </Page>
  )
}

const styles = StyleSheet.create({ wait: { padding: 24 }, group: { marginBottom: 12 } })

import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Cell, RecordCard } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { EmployeeTarget } from '../../records/kpi'

interface TargetCardProps {
  target: EmployeeTarget
  /** The status that ends the present stage: until the target has it, a blue edge tells that work waits. */
  done?: number
  onPress?: () => void
  /** What the later stages know besides. */
  children?: ReactNode
}

export const TargetCard = ({ target, done, onPress, children }: TargetCardProps) => (
  <RecordCard color={target.isSetOrgKpi ? organisationPink : undefined} onPress={onPress}>
    {done !== undefined && Number(target.status) !== done && (
      <View role="img" aria-label="待处理" style={styles.waiting} />
    )}
    <Cell label="指标" wide>
      {target.targetName}
    </Cell>
    <Cell label="目标">{target.targetValue}</Cell>
    <Cell label="权重" unit="%">
      {target.targetWeight}
    </Cell>
    <Cell label="描述" wide>
      {target.targetDiscription}
    </Cell>
    {children}
  </RecordCard>
)

/** The organisation has the same target. */
const organisationPink = '#fff0f6'

const styles = StyleSheet.create({
  waiting: {
    position: 'absolute',
    left: 0,
    top: 0,
    bottom: 0,
    width: 5,
    borderTopLeftRadius: sizes.radius,
    borderBottomLeftRadius: sizes.radius,
    backgroundColor: colors.blue,
  },
})

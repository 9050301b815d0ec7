/*
 * Holds the pieces with which assessed targets and the superior's conclusion are displayed.
 * ScoredTarget extends the common target card by result, score and comment, ResultCard shows the
 * overall conclusion, and TargetRows repeats the agreed target above a form. Nothing here loads or
 * stores: the screens pass the records in.
 */
import { StyleSheet, Text } from 'react-native'
import { Cell, InfoRow, RecordCard } from '../../components/kit'
import { card, colors, sizes } from '../../components/theme'
import type { AssessmentResult, EmployeeTarget } from '../../records/kpi'
import { TargetCard } from './TargetCard'

/** A score of 0 is there. */
const orNone = (value: string | number | null | undefined) => value || (value === 0 ? 0 : '暂无')

interface ResultCardProps {
  result: AssessmentResult
  onPress?: () => void
}

export const ResultCard = ({ result, onPress }: ResultCardProps) => (
  <RecordCard color="#e6fffb" onPress={onPress}>
    <Cell label="综合得分">{orNone(result.assScore)}</Cell>
    <Cell label="最终结论">{orNone(result.assRes)}</Cell>
    <Cell label="综合评价" wide>
      {result.assSummary}
    </Cell>
  </RecordCard>
)

interface ScoredTargetProps {
  target: EmployeeTarget
  /**
   * Handed on to TargetCard, which compares for equality: with 6, a target of status 5 has the
   * blue edge and one of status 6 has none.
   */
  done: number
  onPress?: () => void
}

/**
 * The cells are passed as children and so appear below the description. An empty text or null
 * reads 暂无, a score of 0 stays 0.
 */
export const ScoredTarget = ({ target, ...rest }: ScoredTargetProps) => (
  <TargetCard target={target} {...rest}>
    <Cell label="结果">{orNone(target.assValue)}</Cell>
    <Cell label="评分">{orNone(target.assScore)}</Cell>
    <Cell label="评价" wide>
      {orNone(target.assDisc)}
    </Cell>
  </TargetCard>
)

/** What was agreed, above the fields for what came of it. */
export const TargetRows = ({ target }: { target: EmployeeTarget }) => (
  <>
    <InfoRow label="指标名称">{target.targetName}</InfoRow>
    <InfoRow label="预设目标">{target.targetValue}</InfoRow>
    <InfoRow label="指标权重" unit="%">
      {target.targetWeight}
    </InfoRow>
    <InfoRow label="目标描述">{target.targetDiscription}</InfoRow>
  </>
)

export const Notice = ({ children }: { children: string }) => <Text style={styles.notice}>{children}</Text>

/**
 * The background has to follow the spread of card, since the later property wins.
 */
const styles = StyleSheet.create({
  notice: {
    ...card,
    textAlign: 'center',
    fontSize: sizes.text,
    lineHeight: 22,
    color: colors.text,
    backgroundColor: '#fff0f6',
  },
})

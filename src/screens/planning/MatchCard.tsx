import { Pressable, StyleSheet, Text, View } from 'react-native'
import { CapacityBar } from '../../components/cards/CapacityBar'
import { card, colors, pressed, sizes } from '../../components/theme'
import type { LineMatch } from './schedule/parts'

interface MatchCardProps {
  line: Omit<LineMatch, 'volume'>
  /** What the line makes, where that is not the same on all cards. */
  title?: string | null
  /** What the bar shows its times in. */
  unit?: 'H' | 'M'
  chosen?: boolean
  onPress?: () => void
}

/** A line, and whether it has the time that is needed. */
export const MatchCard = ({ line, title, unit, chosen, onPress }: MatchCardProps) => {
  const content = (
    <>
      <View style={styles.head}>
        <Text style={styles.name}>{line.lineName}</Text>
        {!!title && <Text style={styles.title}>{title}</Text>}
      </View>
      <Text style={styles.text}>
        {line.shifts ? `${line.shifts}班制 * ${line.shiftDurance}分钟` : '未设置班制'} 循环时间{line.ct}秒
      </Text>
      <CapacityBar need={line.demandCapacity} free={line.restCapacity} fits={!line.notFeasible} unit={unit} />
    </>
  )
  if (!onPress) return <View style={[card, styles.card]}>{content}</View>
  return (
    <Pressable
      role="radio"
      aria-checked={!!chosen}
      disabled={line.notFeasible}
      onPress={onPress}
      style={state => [card, styles.card, chosen && styles.chosen, line.notFeasible && styles.off, pressed(state)]}
    >
      {content}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: { gap: 6, borderWidth: 2, borderColor: colors.card },
  chosen: { borderColor: colors.blue },
  off: { opacity: 0.6 },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: sizes.gap },
  name: { fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  title: { fontSize: sizes.text, lineHeight: 24, color: colors.text },
  text: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
})

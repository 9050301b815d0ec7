import { StyleSheet, Text, View } from 'react-native'
import { newtoFixed } from '../../services/common'
import { ProgressBar } from '../charts/ProgressBar'
import { colors, sizes } from '../theme'

/** As far as something is done, from 0 to 1: the bar, and the figure behind it with two decimals at most. */
export const Progress = ({ part }: { part: number | null | undefined }) => {
  const share = Number(part) || 0
  return (
    <View style={styles.progress}>
      <View style={styles.bar}>
        <ProgressBar percent={share} strokeWidth={4.5} color={colors.blue} />
      </View>
      <Text style={styles.percent}>{newtoFixed(100 * share, 2)}%</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  progress: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  bar: { flex: 1 },
  percent: { fontSize: sizes.small, color: colors.label, fontVariant: ['tabular-nums'] },
})

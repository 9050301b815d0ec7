/*
 * Shows how far a leave application has come through its two approvals. The single status number
 * is looked up separately for each step, and the result supplies the text and colour of that
 * step's row.
 */
import { StyleSheet, Text, View } from 'react-native'
import { Section } from '../../components/kit'
import { colors, sizes } from '../../components/theme'

const results = {
  waiting: { text: '待审批', color: colors.faint },
  refused: { text: '不通过', color: colors.red },
  granted: { text: '通过', color: colors.green },
}

/** First the superior decides, then the personnel department; what is refused goes no further. */
const steps = [
  { caption: '直属主管审批', refused: 1, granted: [2, 3, 4] },
  { caption: '人事部门审批', refused: 3, granted: [4] },
]

/**
 * Status 2 grants the first step and leaves the second waiting; status 3 grants the first and
 * refuses the second; status 4 grants both.
 */
export const Approval = ({ status }: { status: number }) => (
  <Section title="审批状态">
    {steps.map(({ caption, refused, granted }, index) => {
      // A number that neither refuses nor grants the step counts as waiting, so 0 or NaN leaves
      // both steps open. After 1 the second step also stays at waiting.
      const { text, color } = results[status === refused ? 'refused' : granted.includes(status) ? 'granted' : 'waiting']
      return (
        <View key={caption} style={styles.step}>
          <View style={[styles.number, { backgroundColor: color }]}>
            <Text style={styles.digit}>{index + 1}</Text>
          </View>
          <Text style={styles.caption}>{caption}</Text>
          <Text style={[styles.result, { color }]}>{text}</Text>
        </View>
      )
    })}
  </Section>
)

const styles = StyleSheet.create({
  step: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap, minHeight: 36 },
  number: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  digit: { fontSize: sizes.small, color: colors.card, fontWeight: '600' },
  caption: { flex: 1, fontSize: sizes.text, color: colors.text },
  result: { fontSize: sizes.text, fontWeight: '600' },
})

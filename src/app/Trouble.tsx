import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../components/Button'
import { colors, sizes } from '../components/theme'

interface TroubleProps {
  text: string
  onRetry: () => void
  /** For who would rather do something else. */
  wayOut?: { title: string; onPress: () => void }
}

/** Fills the place of what cannot be shown just now. */
export const Trouble = ({ text, onRetry, wayOut }: TroubleProps) => (
  <View style={styles.page}>
    <Text role="alert" style={styles.text}>
      {text}
    </Text>
    <View style={styles.buttons}>
      {wayOut && <Button {...wayOut} tone="plain" />}
      <Button title="重试" onPress={onRetry} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  text: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.gap },
})

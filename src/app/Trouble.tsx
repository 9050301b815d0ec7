import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../components/Button'
import { colors, sizes } from '../components/theme'

interface Way {
  title: string
  onPress: () => void
}

interface TroubleProps {
  text: string
  next: Way
  /** For who would rather do something else. */
  wayOut?: Way
}

/** Fills the place of what cannot be shown just now. */
export const Trouble = ({ text, next, wayOut }: TroubleProps) => (
  <View style={styles.page}>
    <Text role="alert" style={styles.text}>
      {text}
    </Text>
    <View style={styles.buttons}>
      {wayOut && <Button {...wayOut} tone="plain" />}
      <Button {...next} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
  text: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.gap },
})

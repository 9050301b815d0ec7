import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../components/Button'
import { colors, sizes } from '../components/theme'

/** Stands in for a screen that is still to be built. Some routes have no back button in their header. */
export const ToCome = ({ onBack }: { onBack?: () => void }) => (
  <View style={styles.page}>
    <Text style={styles.text}>此页面正在建设中</Text>
    {onBack && <Button title="返回" tone="plain" onPress={onBack} />}
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20 },
  text: { fontSize: sizes.text, color: colors.faint },
})

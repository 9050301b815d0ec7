import { Pressable, StyleSheet, Text } from 'react-native'
import { Icon } from '../Icon'
import { colors, sizes } from '../theme'

/** Leads to the printable code of the record above it. */
export const CodeLink = ({ onPress }: { onPress: () => void }) => (
  <Pressable accessibilityRole="button" onPress={onPress} style={styles.link}>
    <Icon name="grid" size={32} color={colors.label} />
    <Text style={styles.text}>获取二维码</Text>
  </Pressable>
)

const styles = StyleSheet.create({
  link: { alignSelf: 'center', alignItems: 'center', padding: 20 },
  text: { marginTop: 6, fontSize: sizes.small, color: colors.label },
})

import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from '../Glyph'
import { colors, pressed, sizes } from '../theme'

/** Leads to the printable code of the record above it. */
export const CodeLink = ({ onPress }: { onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.link, pressed(state)]}>
    <Glyph name="code" size={44} color={colors.label} />
    <Text style={styles.text}>获取二维码</Text>
  </Pressable>
)

/** In the corner of a card: the record has a printable code. */
export const CodeMark = () => (
  <View aria-hidden style={styles.mark}>
    <Glyph name="code" size={18} color={colors.faint} />
  </View>
)

const styles = StyleSheet.create({
  link: { alignSelf: 'center', alignItems: 'center', gap: 8, padding: 20 },
  text: { fontSize: sizes.small, color: colors.label },
  mark: { position: 'absolute', right: 12, top: 12 },
})

import { Pressable, StyleSheet, Text } from 'react-native'
import { Icon } from '../../components/Icon'
import { colors, pressed, sizes } from '../../components/theme'

export const MenuRow = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.row, pressed(state)]}>
    <Text style={styles.title}>{title}</Text>
    <Icon name="chevron-right" size={18} color={colors.faint} />
  </Pressable>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  title: { flex: 1, fontSize: 16, color: colors.text },
})

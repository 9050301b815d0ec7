import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from './Icon'
import { Picture } from './Picture'
import { boxed, colors, pressed, sizes } from './theme'

const size = 48

interface PersonBadgeProps {
  name: string | null | undefined
  /** The reference of the head picture; without one the name's last character stands there. */
  picture?: string | null
  /** Below the name. */
  note?: string | null
  /** Adds a cross in the corner. */
  onRemove?: () => void
}

/** A person among others: who is invited, who belongs to a team. */
export const PersonBadge = ({ name, picture, note, onRemove }: PersonBadgeProps) => (
  <View style={styles.badge}>
    <View style={styles.head}>
      {picture ? (
        <Picture reference={picture} size={size} icon="user" />
      ) : (
        <Text {...boxed} style={styles.initial}>
          {name?.at(-1)}
        </Text>
      )}
    </View>
    <Text numberOfLines={1} style={styles.name}>
      {name}
    </Text>
    {!!note && (
      <Text numberOfLines={1} style={styles.note}>
        {note}
      </Text>
    )}
    {onRemove && (
      <Pressable
        role="button"
        aria-label={`删除${name ?? ''}`}
        onPress={onRemove}
        style={state => [styles.remove, pressed(state)]}
      >
        <View style={styles.mark}>
          <Icon name="cross" size={14} color={colors.card} />
        </View>
      </Pressable>
    )}
  </View>
)

const styles = StyleSheet.create({
  badge: { width: 68, alignItems: 'center', paddingVertical: 6 },
  head: {
    width: size,
    height: size,
    borderRadius: size / 2,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.line,
  },
  initial: { fontSize: sizes.title, color: colors.label },
  name: { marginTop: 4, fontSize: sizes.small, lineHeight: 18, color: colors.text },
  note: { fontSize: sizes.tiny, lineHeight: 16, color: colors.faint },
  remove: { position: 'absolute', top: 0, right: 0, width: sizes.touch, height: sizes.touch, alignItems: 'flex-end' },
  mark: { backgroundColor: colors.red, borderRadius: 10, padding: 3 },
})

import { StyleSheet, Text, View } from 'react-native'
import { Picture } from './Picture'
import { boxed, colors } from './theme'

interface PersonBadgeProps {
  name: string | null | undefined
  /** The reference of the head picture. */
  picture?: string | null
  size?: number
  color?: string
}

/** A person's picture or, without one, the end of the name. */
export const PersonBadge = ({ name, picture, size = 40, color = colors.blue }: PersonBadgeProps) => (
  <View style={[styles.badge, { width: size, height: size, borderRadius: size / 2, backgroundColor: color }]}>
    {picture ? (
      <Picture reference={picture} size={size} icon="user" />
    ) : (
      <Text {...boxed} style={[styles.name, { fontSize: Math.round(size * 0.32) }]}>
        {String(name ?? '').slice(-2)}
      </Text>
    )}
  </View>
)

const styles = StyleSheet.create({
  badge: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  name: { fontWeight: '600', color: colors.card },
})

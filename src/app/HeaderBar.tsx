import { StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { BackButton, HeaderButton, useHeaderOf } from '../components/Header'
import { useInsets } from '../components/insets'
import { fitting } from '../components/textWidth'
import { boxed, colors, sizes } from '../components/theme'
import { navigate } from '../services/navigation'
import type { Route } from './routes/route'

interface HeaderBarProps {
  /** The key of its screen. */
  id: string
  row: Route<never>
  params?: object
  onBack?: () => void
}

/** The bar of one screen: what the screen says, overlaid by the row of its route. */
export function HeaderBar({ id, row, params, onBack }: HeaderBarProps) {
  const own = useHeaderOf(id)
  const { top, left, right } = useInsets()
  const { width, fontScale } = useWindowDimensions()
  const title = own.title ?? titleOf(row, params) ?? ''
  const room = (Math.min(width - left - right, sizes.column) - 2 * beside) / Math.min(fontScale, 1.3)
  const fontSize = Math.max(sizes.small, fitting(title, row.largeTitle ? 20 : sizes.title, room))
  return (
    <View
      role="banner"
      style={[
        styles.bar,
        { height: top + (own.height ?? 50), paddingTop: top, paddingLeft: left, paddingRight: right },
      ]}
    >
      <View style={styles.column}>
        {own.content ?? (
          <>
            <Text {...boxed} role="heading" numberOfLines={1} style={[styles.title, { fontSize }]}>
              {title}
            </Text>
            <View style={styles.left}>
              {row.left === 'work' ? (
                <BackButton onPress={() => navigate('Work')} />
              ) : (
                row.left !== 'none' && (own.left ?? (onBack && <BackButton narrow={row.narrowBack} onPress={onBack} />))
              )}
            </View>
            <View style={styles.right}>
              {row.create ? <HeaderButton label="新建" onPress={() => navigate('NewRDC')} /> : own.right}
            </View>
          </>
        )}
      </View>
    </View>
  )
}

const titleOf = ({ title }: Route<never>, params: object | undefined) =>
  typeof title === 'function' ? title((params ?? {}) as never) : title

/** What the buttons take at each end. */
const beside = 64

const styles = StyleSheet.create({
  bar: { alignItems: 'center', backgroundColor: colors.blue },
  column: { flex: 1, width: '100%', maxWidth: sizes.column, justifyContent: 'center' },
  title: { color: '#fff', fontWeight: 'bold', textAlign: 'center', marginHorizontal: beside },
  left: { position: 'absolute', left: 0, bottom: 0 },
  right: { position: 'absolute', right: 0, bottom: 0 },
})

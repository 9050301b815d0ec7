import { StyleSheet, Text, View } from 'react-native'
import { BackButton, HeaderButton, useHeaderOf } from '../components/Header'
import { useInsets } from '../components/insets'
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
            <Text
              {...boxed}
              role="heading"
              numberOfLines={1}
              style={[styles.title, row.largeTitle && styles.largeTitle]}
            >
              {own.title ?? titleOf(row, params)}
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

const styles = StyleSheet.create({
  bar: { alignItems: 'center', backgroundColor: colors.blue },
  column: { flex: 1, width: '100%', maxWidth: sizes.column, justifyContent: 'center' },
  title: { color: '#fff', fontSize: sizes.title, fontWeight: 'bold', textAlign: 'center', marginHorizontal: 64 },
  largeTitle: { fontSize: 20 },
  left: { position: 'absolute', left: 0, bottom: 0 },
  right: { position: 'absolute', right: 0, bottom: 0 },
})

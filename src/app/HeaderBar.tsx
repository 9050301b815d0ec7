import { StyleSheet, Text, View } from 'react-native'
import { BackButton, HeaderButton, useHeaderHeight, useHeaderOf } from '../components/Header'
import { useInsets } from '../components/insets'
import { boxed, colors, sizes } from '../components/theme'
import { goBack, navigate } from '../services/navigation'
import { rowOf } from './routes'
import type { Route } from './routes/route'
import { selectedTab, type OpenScreen } from './stack'

/** The one bar above all screens. It shows what the top screen says, overlaid by the row of its route. */
export function HeaderBar({ screen: { key, name, params } }: { screen: OpenScreen }) {
  const isHome = name === 'HomeNavigator'
  const id = isHome ? selectedTab(params) : key
  const own = useHeaderOf(id)
  const height = useHeaderHeight(id)
  const { top, left, right } = useInsets()
  const row = rowOf(name)
  const title = own.title ?? titleOf(row, params)
  return (
    <View
      role="banner"
      style={[styles.bar, { height: top + height, paddingTop: top, paddingLeft: left, paddingRight: right }]}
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
              {title}
            </Text>
            <View style={styles.left}>
              {row.left === 'work' ? (
                <BackButton onPress={() => navigate('Work')} />
              ) : (
                row.left !== 'none' &&
                (own.left ?? (!isHome && <BackButton narrow={row.narrowBack} onPress={goBack} />))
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
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    alignItems: 'center',
    backgroundColor: colors.blue,
  },
  column: { flex: 1, width: '100%', maxWidth: sizes.column, justifyContent: 'center' },
  title: { color: '#fff', fontSize: sizes.title, fontWeight: 'bold', textAlign: 'center', marginHorizontal: 64 },
  largeTitle: { fontSize: 20 },
  left: { position: 'absolute', left: 0, bottom: 0 },
  right: { position: 'absolute', right: 0, bottom: 0 },
})

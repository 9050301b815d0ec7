import { useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { Input } from './Input'
import { colors, sizes } from './theme'

const step = 40

interface LongListProps<T> {
  items: readonly T[]
  /** Where a keyword is looked for. */
  textOf: (item: T) => string
  /** Whatever was chosen when the list opened comes first: nobody would find it further down. */
  isChosen?: (item: T) => boolean
  /** They were searched for already. */
  isFound?: boolean
  children: (shown: readonly T[]) => ReactNode
}

/**
 * What somebody chooses from, within a page or a panel. Many items have a window of their own, where they can be
 * searched and are drawn as far as they were scrolled: what stands below them stays in reach.
 */
export function LongList<T>({ items, textOf, isChosen = () => false, isFound, children }: LongListProps<T>) {
  const [keyword, setKeyword] = useState('')
  const [drawn, setDrawn] = useState(step)
  const [wasChosen] = useState(() => isChosen)
  if (items.length <= step) return children(items)
  const hits = [...items.filter(wasChosen), ...items.filter(item => !wasChosen(item))].filter(item =>
    textOf(item).toLowerCase().includes(keyword.toLowerCase()),
  )
  return (
    <>
      {!isFound && (
        <Input
          accessibilityLabel="筛选"
          placeholder="输入关键字筛选"
          value={keyword}
          onChangeText={setKeyword}
          style={styles.search}
        />
      )}
      <ScrollView
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        style={styles.window}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
          if (contentOffset.y + 2 * layoutMeasurement.height > contentSize.height) setDrawn(drawn + step)
        }}
      >
        {children(hits.slice(0, drawn))}
      </ScrollView>
    </>
  )
}

const styles = StyleSheet.create({
  search: { height: sizes.touch, borderBottomWidth: 1, borderColor: colors.line },
  window: { maxHeight: 7.5 * sizes.touch },
})

import { memo, useContext, useLayoutEffect, useRef, type ComponentProps, type ReactElement } from 'react'
import { FlatList, Platform, Pressable, StyleSheet, Text, View } from 'react-native'
import { keyOf } from '../../models/ownRows'
import { useInsets } from '../insets'
import { RowsMoved } from '../screenContext'
import { colors, column, pressed, sizes } from '../theme'
import { usePull } from './usePull'
import type { Loading } from './useRows'

interface Props<R>
  extends
    Partial<Loading>,
    Pick<ComponentProps<typeof FlatList>, 'initialNumToRender' | 'ListHeaderComponent' | 'ListFooterComponent'> {
  rows: R[]
  /** Pulling the list down runs this, where that is more than to load again; the spinner stays until it is done. */
  onRefresh?: () => unknown
  /** Runs whenever the last row is near, also when all of them have room on the screen. */
  onEndReached?: () => void
  empty?: string
  /** Tells below it what can be done about that. */
  hint?: string
  children: (row: R) => ReactElement
}

const placeOf = (row: object, index: number) => String(keyOf(row) ?? index)

/** Cards one below the other, wherever their records come from. */
export function CardList<R extends object>(props: Props<R>) {
  const {
    rows,
    busy,
    failed,
    reason,
    load,
    onRefresh = load,
    onEndReached,
    empty = '暂无',
    hint,
    initialNumToRender,
    ListHeaderComponent,
    ListFooterComponent,
    children,
  } = props
  const { bottom } = useInsets()
  const refreshControl = usePull(onRefresh)
  // FlatList's own onEndReached overlooks an end that is on the screen before the rows have been counted
  const place = useRef({ offset: 0, visible: 0, content: 0 })
  const move = (change: Partial<typeof place.current>) => {
    const { offset, visible, content } = Object.assign(place.current, change)
    if (visible > 0 && content > 0 && offset + 1.3 * visible >= content) onEndReached?.()
  }
  const before = useRef(rows)
  const onMove = useContext(RowsMoved)
  useLayoutEffect(() => {
    const isStill = (row: R, index: number) =>
      index < rows.length && placeOf(row, index) === placeOf(rows[index], index)
    if (rows.length > 0 && !before.current.every(isStill)) onMove()
    before.current = rows
  }, [rows, onMove])
  const failure = <Failed reason={reason} onRetry={() => void load?.()} />
  return (
    <>
      {failed && rows.length > 0 && failure}
      <FlatList
        data={rows}
        initialNumToRender={initialNumToRender}
        ListHeaderComponent={ListHeaderComponent}
        ListFooterComponent={ListFooterComponent}
        renderItem={({ item }) => <Row row={item} render={children} />}
        keyExtractor={placeOf}
        windowSize={7}
        style={steady}
        onLayout={({ nativeEvent }) => move({ visible: nativeEvent.layout.height })}
        onContentSizeChange={(_, content) => move({ content })}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
          move({ offset: contentOffset.y, visible: layoutMeasurement.height, content: contentSize.height })
        }
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
        contentContainerStyle={[
          column,
          rows.length === 0 && !ListHeaderComponent ? styles.blank : { paddingBottom: bottom + 12 },
        ]}
        ListEmptyComponent={
          failed || (reason && !busy) ? failure : busy ? undefined : <Empty hint={hint}>{empty}</Empty>
        }
      />
    </>
  )
}

interface RowProps<R> {
  row: R
  render: (row: R) => ReactElement
}

/** Drawn again only for another record or when its screen draws anew, not whenever the list grows. */
const Row = memo(<R,>({ row, render }: RowProps<R>) => render(row)) as <R>(props: RowProps<R>) => ReactElement

export const Empty = ({ hint, children }: { hint?: string; children: string }) => (
  <View style={styles.empty}>
    <Text style={styles.emptyText}>{children}</Text>
    {hint && <Text style={styles.hint}>{hint}</Text>}
  </View>
)

interface FailedProps {
  /** What the backend said; without it no answer came. */
  reason?: string
  onRetry: () => void
}

export const Failed = ({ reason, onRetry }: FailedProps) => (
  <Pressable role="button" onPress={onRetry} style={state => [styles.failed, pressed(state)]}>
    <Text style={styles.failedText}>{reason || '加载失败，请检查网络'}</Text>
    <Text style={styles.retry}>点此重试</Text>
  </Pressable>
)

interface MissingProps extends Loading {
  rows?: readonly unknown[]
  empty?: string
}

/** What stands in the place of rows that could not be read, or that there are none of. */
export const Missing = ({ rows, busy, failed, reason, load, empty }: MissingProps) => {
  const isMissing = !busy && !rows?.length
  if (failed || (reason && isMissing)) return <Failed reason={reason} onRetry={() => void load()} />
  return isMissing && empty && <Empty>{empty}</Empty>
}

// a browser that keeps its place by itself scrolls on to the end when the rows above it are loaded again
const steady = Platform.OS === 'web' && ({ overflowAnchor: 'none' } as object)

const styles = StyleSheet.create({
  blank: { flexGrow: 1, justifyContent: 'center' },
  empty: { padding: 24, gap: 8 },
  emptyText: { textAlign: 'center', color: colors.faint, fontSize: sizes.text },
  hint: { textAlign: 'center', color: colors.faint, fontSize: sizes.small },
  failed: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: 12, minHeight: sizes.touch },
  failedText: { flexShrink: 1, color: colors.label, fontSize: sizes.text },
  retry: { color: colors.link, fontSize: sizes.text },
})

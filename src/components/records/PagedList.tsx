import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type ReactElement, type ReactNode } from 'react'
import { ActivityIndicator, Dimensions, type FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { fetchList, useList, type FilterOf, type ListName, type RowOf } from '../../models'
import { listen, type RefreshEvent } from '../../services/events'
import { Icon } from '../Icon'
import { colors, pressed, sizes } from '../theme'
import { CardList } from './CardList'
import { useFields } from './fields'
import { Panel } from './Panel'

interface Source<N extends ListName> {
  model: N
  /**
   * Sent with every request: the order of the rows and what always narrows them. A function is asked
   * anew each time, for what depends on the hour.
   */
  query?: FilterOf<N> | (() => FilterOf<N>)
  reloadOn?: RefreshEvent
  empty?: string
  children: (row: RowOf<N>) => ReactElement
}

const now = <N extends ListName>(query: Source<N>['query']) =>
  typeof query === 'function' ? (query as () => FilterOf<N>)() : query

/**
 * Loads when the list opens, when its base query becomes another and when its records have changed
 * elsewhere; and keeps what is on the screen when a request fails, though the store then holds nothing.
 */
function useSource<N extends ListName>({ model, query, reloadOn }: Source<N>, refresh: () => unknown) {
  const reload = useEffectEvent(() => void refresh())
  const base = JSON.stringify(query)
  // before the screen is drawn, or an empty list would say so for a moment
  useLayoutEffect(() => reload(), [model, base])
  useEffect(() => (reloadOn ? listen(reloadOn, () => reload()) : undefined), [reloadOn])

  const list = useList(model)
  const [read, setRead] = useState(list.rows)
  if (!list.failed && read !== list.rows) setRead(list.rows)
  return { ...list, rows: list.failed ? read : list.rows }
}

/** A list that comes whole. */
export function WholeList<N extends ListName>(props: Source<N>) {
  const refresh = () => fetchList(props.model, now(props.query))
  const { rows, busy, failed } = useSource(props, refresh)
  return (
    <CardList rows={rows} onRefresh={refresh} settled={!busy} failed={failed} empty={props.empty ?? '暂无数据'}>
      {props.children}
    </CardList>
  )
}

interface PagedProps<N extends ListName> extends Source<N> {
  /** About the height of one row; with the window's height it gives the size of a page. */
  rowHeight: number
  /** What the window's height loses to bars before rows are counted. */
  headHeight?: number
  filter?: { values: FilterOf<N>; clear: () => void }
  filterRows?: ReactNode
  /** Runs when the list has taken over the values of the filter. */
  onSearch?: () => void
  /** Says below the filter how many rows the list holds. */
  found?: (count: number) => string
}

/** What the user narrows a list by, under the columns of its model. */
export const useFilter = <N extends ListName>(_model: N, start: NonNullable<FilterOf<N>> = {}) => useFields(start)

const filled = (values: object) =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => value !== null && value !== undefined && value !== ''),
  )

/**
 * A list that loads page after page. A next page repeats the filter of the page 1 that is shown,
 * whatever has been typed since; a refresh drops the filter.
 */
export function PagedList<N extends ListName>(props: PagedProps<N>) {
  const { model, rowHeight, headHeight = 50, query, filter, filterRows, onSearch, found, empty, children } = props
  const [filtering, setFiltering] = useState(false)
  const [applied, setApplied] = useState<object>({})
  const top = useRef<FlatList<RowOf<N>>>(null)
  const pageSize = Math.ceil((Dimensions.get('window').height - headHeight) / rowHeight)

  const load = (page: number, narrowed: object) => {
    const base: object = now(query) ?? {}
    return fetchList(model, { ...base, ...narrowed, size_page: pageSize, current_page: page } as FilterOf<N>)
  }
  const start = (narrowed: object) => {
    setApplied(narrowed)
    return load(1, narrowed)
  }
  const refresh = () => {
    filter?.clear()
    return start({})
  }
  const search = () => {
    setFiltering(false)
    top.current?.scrollToOffset({ offset: 0, animated: false })
    void start(filled(filter?.values ?? {}))
    onSearch?.()
  }
  const { rows, busy, failed, nomore, currentPage } = useSource(props, refresh)

  const isNarrowed = Object.keys(applied).length > 0
  const tint = isNarrowed ? colors.link : colors.label
  return (
    <View style={styles.page}>
      {filter && (
        <Pressable
          role="button"
          aria-label="筛选"
          style={state => [styles.strip, pressed(state)]}
          onPress={() => setFiltering(true)}
        >
          <Icon name="sound-mix" size={18} color={tint} />
          <Text style={[styles.filter, { color: tint }]}>筛选</Text>
        </Pressable>
      )}
      {found && !failed && <Text style={styles.found}>{found(rows.length)}</Text>}
      <CardList
        ref={top}
        rows={rows}
        initialNumToRender={pageSize}
        onRefresh={refresh}
        onRetry={() => start(applied)}
        settled={!busy}
        failed={failed}
        empty={empty}
        hint={isNarrowed ? '没有符合筛选条件的记录，下拉可查看全部' : undefined}
        onEndReached={() => {
          if (!busy && !nomore) void load(currentPage + 1, applied)
        }}
        ListFooterComponent={rows.length && !failed ? <LoadMoreFooter busy={busy} nomore={nomore} /> : undefined}
      >
        {children}
      </CardList>
      {filter && (
        <Panel visible={filtering} onClose={() => setFiltering(false)} onConfirm={search}>
          {filterRows}
        </Panel>
      )}
    </View>
  )
}

export const LoadMoreFooter = ({ busy, nomore }: { busy: boolean; nomore: boolean }) => (
  <View style={styles.footer}>
    {!nomore && <ActivityIndicator size="small" animating={busy} color={colors.faint} />}
    <Text style={styles.footerText}>{nomore ? '- 我是有底线的 -' : '加载更多...'}</Text>
  </View>
)

const styles = StyleSheet.create({
  page: { flex: 1 },
  strip: {
    flexDirection: 'row',
    height: sizes.touch,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  filter: { fontSize: sizes.text },
  found: { paddingTop: 8, textAlign: 'center', fontSize: sizes.small, color: colors.faint },
  footer: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', height: 48, gap: 8 },
  footerText: { fontSize: sizes.small, color: colors.faint },
})

import { useEffect, useEffectEvent, useReducer, useState, type ReactElement, type ReactNode } from 'react'
import { ActivityIndicator, Dimensions, Pressable, StyleSheet, Text, View } from 'react-native'
import { useOwnList, type FilterOf, type RowOf, type Source } from '../../models'
import type { RefreshEvent } from '../../services/events'
import { Icon } from '../Icon'
import { useReturn } from '../screenContext'
import { boxed, colors, pressed, sizes } from '../theme'
import { CardList } from './CardList'
import { useFields } from './fields'
import { Panel } from './Panel'
import { present, useLoading, useRows, type Loading, type Query } from './useRows'

interface ListProps<S extends Source> {
  /** A model by its name, or any operation that reads rows. */
  of: S
  query?: Query<S>
  reloadOn?: RefreshEvent
  /** Others change these records all the time: they load again whenever the list is shown again. */
  reloadOnReturn?: boolean
  empty?: string
  children: (row: RowOf<S>) => ReactElement
}

/** A list that comes whole. */
export function WholeList<S extends Source>(props: ListProps<S>) {
  const { of, query, reloadOn, reloadOnReturn, empty = '暂无数据', children } = props
  const list = useRows(of, query, reloadOn)
  useReturn(() => void (reloadOnReturn && !list.busy && list.load()))
  return (
    <CardList {...list} empty={empty}>
      {children}
    </CardList>
  )
}

interface HeadProps {
  open: () => void
  search: () => void
}

const Head = ({ render, ...filter }: HeadProps & { render: (filter: HeadProps) => ReactNode }) => render(filter)

interface PagedProps<S extends Source> extends ListProps<S> {
  /** About the height of one row; with the window's height it gives the size of a page. */
  rowHeight: number
  /** What the window's height loses to bars before rows are counted. */
  headHeight?: number
  filter?: { values: object; clear: () => void }
  filterRows?: ReactNode
  /** Stands above the list in place of "筛选", and opens the filter or searches at once. */
  head?: (filter: HeadProps) => ReactNode
  /** Runs when the list has taken over the values of the filter. */
  onSearch?: () => void
  /** Says below the filter how many rows the list holds. */
  found?: (count: number) => string
  /** Figures about these rows, which load again together with them. */
  summary?: Loading
}

/** What the user narrows a list by, under the columns of its records. */
export const useFilter = <S extends Source>(_of: S, start: NonNullable<FilterOf<S>> = {} as NonNullable<FilterOf<S>>) =>
  useFields(start)

const filled = (values: object) =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => value !== null && value !== undefined && value !== ''),
  )

/**
 * A list that loads page after page. A next page repeats the filter of the page 1 that is shown,
 * whatever has been typed since; a refresh drops the filter.
 */
export function PagedList<S extends Source>(props: PagedProps<S>) {
  const {
    of,
    rowHeight,
    headHeight = 50,
    query,
    reloadOn,
    reloadOnReturn,
    filter,
    filterRows,
    head,
    onSearch,
    found,
    summary,
    empty,
    children,
  } = props
  const [filtering, setFiltering] = useState(false)
  const [applied, setApplied] = useState<object>({})
  /** Other rows begin at the top again, also while the list lies below another screen. */
  const [question, askAnew] = useReducer((count: number) => count + 1, 0)
  // one size as long as the list is open, though a keyboard or a turned phone changes the window
  const [pageSize] = useState(() => Math.ceil((Dimensions.get('window').height - headHeight) / rowHeight))
  const { nomore, pages, fetch, fetchNext, clear, ...list } = useOwnList(of)
  const { rows, busy, failed } = list

  /** How many rows there were when the end of the list came near. */
  const [endAt, setEndAt] = useState(0)
  const start = (narrowed: object, how = {}) => {
    setEndAt(0)
    setApplied(narrowed)
    return fetch({ ...(present(query) as object), ...narrowed } as FilterOf<S>, { size: pageSize, ...how })
  }
  const startAgain = (...how: Parameters<typeof start>) => Promise.all([start(...how), summary?.load()])
  const refresh = () => {
    filter?.clear()
    return startAgain({})
  }
  const isNarrowed = Object.keys(applied).length > 0
  // another part of the list is narrowed as this one was
  const open = () => {
    clear()
    void start(applied)
  }
  // whoever saves deep in a list finds the place again
  const reload = () => {
    if (!isNarrowed) return void startAgain({}, { pages })
    askAnew()
    void refresh()
  }
  useLoading(query, reloadOn, {
    start: open,
    again: reload,
    renew: () => void start(applied, { pages, isQuiet: true }),
  })
  // a save that led back here has made it load already
  useReturn(() => void (reloadOnReturn && !busy && startAgain(applied, { pages })))

  const search = () => {
    setFiltering(false)
    askAnew()
    clear()
    void start(filled(filter?.values ?? {}))
    onSearch?.()
  }
  // the end may be reached while the rows are being loaded again: the next page comes after that
  const isWanted = endAt > 0 && endAt === rows.length && !busy && !failed && !nomore
  const goOn = useEffectEvent(() => {
    setEndAt(0)
    void fetchNext()
  })
  useEffect(() => {
    if (isWanted) goOn()
  }, [isWanted])

  const tint = isNarrowed ? colors.link : colors.label
  return (
    <View style={styles.page}>
      {head && <Head render={head} open={() => setFiltering(true)} search={search} />}
      {filter && !head && (
        <Pressable
          role="button"
          aria-label="筛选"
          style={state => [styles.strip, pressed(state)]}
          onPress={() => setFiltering(true)}
        >
          <Icon name="sound-mix" size={18} color={tint} />
          <Text {...boxed} style={[styles.filter, { color: tint }]}>
            筛选
          </Text>
        </Pressable>
      )}
      {found && !failed && <Text style={styles.found}>{found(rows.length)}</Text>}
      <CardList
        key={question}
        {...list}
        initialNumToRender={pageSize}
        onRefresh={refresh}
        empty={empty}
        hint={isNarrowed ? '没有符合筛选条件的记录，下拉可查看全部' : undefined}
        onEndReached={() => setEndAt(rows.length)}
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
    <Text {...boxed} style={styles.footerText}>
      {nomore ? '- 我是有底线的 -' : '加载更多...'}
    </Text>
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

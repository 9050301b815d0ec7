/*
 * Supplies the titled blocks from which the pivot pages are built. A page passes a query and a way
 * to draw the rows; Block and ChartBlock set the frame and leave the asking to Answer, while
 * CardBlock and TableBlock are Blocks that bring their own drawing. Until rows arrive, a spinner
 * or a message takes their place inside the frame.
 */
import { useState, type ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ChartCard, Pending } from '../../../components/charts/ChartCard'
import { Cell, DataTable, Missing, useRows, type Column } from '../../../components/kit'
import { colors, sizes } from '../../../components/theme'
import type { ListAnswer } from '../../../services/api'

interface AnswerProps<R extends object> {
  /**
   * Only the function of the first drawing is used, so a query must not rely on values that change
   * while the block is mounted.
   */
  query: () => Promise<ListAnswer<R> | undefined>
  empty?: string
  /**
   * Called only with at least one row, so a caller may take the first one without a check.
   */
  children: (rows: R[]) => ReactNode
}

/** Each block asks for its own rows, so that a slow or refused answer leaves the others standing. */
function Answer<R extends object>({ query, empty = '暂无数据', children }: AnswerProps<R>) {
  // every drawing brings another function for the same question
  const [of] = useState(() => query)
  // Rows go before everything else: as soon as there are some they are drawn, even if the list is
  // still busy. Without rows, busy decides between the spinner and the message.
  const { rows, ...list } = useRows(of)
  if (rows.length) return children(rows as R[])
  return <View style={styles.box}>{list.busy ? <Pending /> : <Missing {...list} empty={empty} />}</View>
}

interface BlockProps<R extends object> extends AnswerProps<R> {
  title: string
}

export const Block = <R extends object>({ title, ...answer }: BlockProps<R>) => (
  <View style={styles.block}>
    <Text style={styles.title}>{title}</Text>
    <Answer {...answer} />
  </View>
)

/** A block with one chart, which has a title of its own. */
export const ChartBlock = <R extends object>({ title, chart, ...answer }: BlockProps<R> & { chart: string }) => (
  <View style={styles.block}>
    <Text style={styles.title}>{title}</Text>
    <ChartCard large title={chart} cardStyle={styles.chart}>
      <Answer {...answer} />
    </ChartCard>
  </View>
)

/**
 * The label is also the React key, so it has to be unique within a card. A fact without a value
 * still takes up a cell.
 */
export type Fact = [label: string, value?: ReactNode]

interface CardBlockProps<R extends object> extends Omit<BlockProps<R>, 'children'> {
  /** Two of them stand side by side. */
  facts: (row: R) => Fact[]
}

/** One card for each record: mostly a single one, that of the scanned thing itself. */
export const CardBlock = <R extends object>({ facts, ...block }: CardBlockProps<R>) => (
  <Block empty="暂无信息" {...block}>
    {rows =>
      rows.map((row, index) => (
        <View key={index} style={styles.card}>
          {facts(row).map(([label, value]) => (
            <Cell key={label} label={label}>
              {value}
            </Cell>
          ))}
        </View>
      ))
    }
  </Block>
)

/**
 * `children` is left out because the table is the drawing.
 */
interface TableBlockProps<R extends object> extends Omit<BlockProps<R>, 'children'> {
  columns: readonly Column<R>[]
}

/**
 * Sets no `empty` text of its own, so the general 暂无数据 appears unless the page passes another.
 * CardBlock has 暂无信息 as its default.
 */
export const TableBlock = <R extends object>({ columns, ...block }: TableBlockProps<R>) => (
  <Block {...block}>
    {rows => (
      <View style={styles.table}>
        <DataTable rows={rows} columns={columns} />
      </View>
    )}
  </Block>
)

const styles = StyleSheet.create({
  block: { marginBottom: 10, backgroundColor: colors.card },
  title: {
    marginHorizontal: sizes.edge,
    paddingVertical: 10,
    fontSize: sizes.small,
    lineHeight: 20,
    color: colors.label,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  box: { flexGrow: 1, minHeight: 100, marginBottom: sizes.gap, justifyContent: 'center', marginHorizontal: sizes.edge },
  chart: { marginHorizontal: sizes.edge, paddingHorizontal: 0 },
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 8,
    marginHorizontal: sizes.edge,
    paddingTop: 10,
    paddingBottom: sizes.gap,
  },
  table: { marginHorizontal: sizes.edge, marginBottom: sizes.gap },
})

import { useEffect, useEffectEvent, useState, type ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ChartCard, Pending } from '../../../components/charts/ChartCard'
import { Cell, DataTable, Empty, Failed, type Column } from '../../../components/kit'
import { colors, sizes } from '../../../components/theme'
import { isTold, type ListAnswer } from '../../../services/api'

interface AnswerProps<R> {
  query: () => Promise<ListAnswer<R> | undefined>
  empty?: string
  children: (rows: R[]) => ReactNode
}

/** Each block asks for its own rows, so that a slow or refused answer leaves the others standing. */
function Answer<R>({ query, empty = '暂无数据', children }: AnswerProps<R>) {
  const [rows, setRows] = useState<R[] | 'waiting' | 'failed'>('waiting')
  const load = async () => {
    const answer = await query()
    setRows(isTold(answer) ? (answer.dataSource ?? []) : 'failed')
  }
  const start = useEffectEvent(load)
  useEffect(() => void start(), [])
  const retry = () => {
    setRows('waiting')
    void load()
  }
  if (typeof rows === 'object' && rows.length) return children(rows)
  return (
    <View style={styles.box}>
      {rows === 'waiting' ? <Pending /> : rows === 'failed' ? <Failed onRetry={retry} /> : <Empty>{empty}</Empty>}
    </View>
  )
}

interface BlockProps<R> extends AnswerProps<R> {
  title: string
}

export const Block = <R,>({ title, ...answer }: BlockProps<R>) => (
  <View style={styles.block}>
    <Text style={styles.title}>{title}</Text>
    <Answer {...answer} />
  </View>
)

/** A block with one chart, which has a title of its own. */
export const ChartBlock = <R,>({ title, chart, ...answer }: BlockProps<R> & { chart: string }) => (
  <View style={styles.block}>
    <Text style={styles.title}>{title}</Text>
    <ChartCard large title={chart} cardStyle={styles.chart}>
      <Answer {...answer} />
    </ChartCard>
  </View>
)

export type Fact = [label: string, value?: ReactNode]

interface CardBlockProps<R> extends Omit<BlockProps<R>, 'children'> {
  /** Two of them stand side by side. */
  facts: (row: R) => Fact[]
}

/** One card for each record: mostly a single one, that of the scanned thing itself. */
export const CardBlock = <R,>({ facts, ...block }: CardBlockProps<R>) => (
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

interface TableBlockProps<R> extends Omit<BlockProps<R>, 'children'> {
  columns: readonly Column<R>[]
}

export const TableBlock = <R,>({ columns, ...block }: TableBlockProps<R>) => (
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

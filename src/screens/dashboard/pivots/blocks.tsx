import { useEffect, useEffectEvent, useState, type ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ChartCard, Pending } from '../../../components/charts/ChartCard'
import { Empty, Failed } from '../../../components/records'
import { colors, sizes } from '../../../components/theme'
import { succeeded, type ListAnswer } from '../../../services/api'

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
    setRows(succeeded(answer) ? (answer.dataSource ?? []) : 'failed')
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
            <View key={label} style={styles.fact}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.value}>{value}</Text>
            </View>
          ))}
        </View>
      ))
    }
  </Block>
)

type Column<R> = [title: string, cell: (row: R) => ReactNode, width?: number]

interface TableBlockProps<R> extends Omit<BlockProps<R>, 'children'> {
  columns: Column<R>[]
}

export const TableBlock = <R,>({ columns, ...block }: TableBlockProps<R>) => (
  <Block {...block}>
    {rows => (
      <View style={styles.table}>
        <View style={styles.row}>
          {columns.map(([title, , width = 1]) => (
            <Text key={title} style={[styles.head, { flex: width }]}>
              {title}
            </Text>
          ))}
        </View>
        {rows.map((row, index) => (
          <View key={index} style={[styles.row, styles.record]}>
            {columns.map(([title, cell, width = 1]) => (
              <Text key={title} style={[styles.cell, { flex: width }]}>
                {cell(row)}
              </Text>
            ))}
          </View>
        ))}
      </View>
    )}
  </Block>
)

const styles = StyleSheet.create({
  block: { marginBottom: 10, backgroundColor: colors.card, paddingBottom: sizes.gap },
  title: {
    marginHorizontal: 16,
    paddingVertical: 10,
    fontSize: sizes.small,
    color: colors.faint,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  box: { flexGrow: 1, minHeight: 100, justifyContent: 'center', marginHorizontal: 16 },
  chart: { marginHorizontal: 16, paddingHorizontal: 0 },
  card: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: 16, paddingTop: 8 },
  fact: { width: '50%', flexDirection: 'row', paddingRight: 8, paddingVertical: 5 },
  label: { fontSize: 14, lineHeight: 20, color: colors.text },
  value: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.label },
  table: { marginHorizontal: 16 },
  row: { flexDirection: 'row', gap: 4, paddingHorizontal: 6, paddingVertical: 8 },
  record: { backgroundColor: colors.page, borderBottomWidth: 1, borderColor: colors.card },
  head: { minWidth: 0, fontSize: 12, lineHeight: 18, color: colors.faint },
  cell: { minWidth: 0, fontSize: sizes.small, lineHeight: 18, color: colors.text },
})

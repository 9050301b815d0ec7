/*
 * Draws the start page of the raw-material store: a band of buttons leading to the tasks, and
 * below it tables and charts that scroll. Each block loads its own rows, so one that fails or is
 * slow doesn't hold up the others. The tables share one generic component that takes a source, a
 * query and columns. The accuracy chart gets its figures from a KPI query, which is first brought
 * into the form of a list so that the same loading hook can serve it.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { ParetoChart } from '../../components/charts/barCharts'
import { LoadedChart } from '../../components/charts/ChartCard'
import { TargetPercentChart } from '../../components/charts/targetCharts'
import { useInsets } from '../../components/insets'
import { type Column, DataTable, Missing, useRows } from '../../components/kit'
import { colors, column, pressed, sizes } from '../../components/theme'
import { useSlice, type FilterOf, type RowOf, type Source } from '../../models'
import { labelOf, type Id } from '../../records/fields'
import { deliveryStatusesShort, deviationStatusesShort } from '../../records/warehouse'
import { formatDate } from '../../services/dates'
import type { RefreshEvent } from '../../services/events'
import { queryPart2Kpi } from '../../services/kpiCards'
import { navigate } from '../../services/navigation'
import { short } from './shared'
import { difference } from './rules'

/**
 * Shared by the tables of stock checks and deliveries, which give a short extract of five rows;
 * their links lead to the full lists.
 */
const latest = { LIMIT$last: 'limit 5' } as const
const longest = { REPLENISH_LT$orderBy: 'DESC', LIMIT$last: 'limit 10' } as const

/** What the raw-material store looks like today, and the way to its tasks. */
export function RMMgn() {
  // The lower inset is added to the padding of the scrolled content, so the last chart can be
  // moved clear of the screen's edge. The band stands outside the scroll view and stays in sight.
  const { bottom } = useInsets()
  return (
    <>
      <ActionBand
        actions={[
          { glyph: 'truck', label: '收货', onPress: () => navigate('RMRecieve') },
          { glyph: 'back', label: '退货', onPress: () => navigate('RMReturn') },
          { glyph: 'toShelf', label: '入库', onPress: () => navigate('RMDeposit') },
          { glyph: 'magnifier', label: '查询', onPress: () => navigate('RMCheck') },
        ]}
      />
      <ScrollView contentContainerStyle={[column, { paddingBottom: bottom + sizes.gap }]}>
        <Table
          title="近日盘点"
          onMore={() => navigate('InvDev')}
          of="invDev"
          query={latest}
          reloadOn="refreshInvDev"
          columns={[
            ['物料编号', deviation => deviation.materialNb, 0.9],
            ['状态', deviation => labelOf(deviationStatusesShort, deviation.status, '盘盈解决'), 1.1],
            ['差异数', ({ systemAmount, checkedAmount }) => difference(systemAmount, checkedAmount), 0.8],
            ['发现人', deviation => deviation.creator, 0.9],
            ['发现时间', deviation => formatDate(deviation.gmtCreat), 1.6],
          ]}
        />
        <Accuracy />
        <Table
          title="近日收货"
          onMore={() => navigate('RMFlow')}
          of="rmFlow"
          query={latest}
          reloadOn="refreshDeposit"
          columns={[
            ['供应商', delivery => `${short(delivery.supplier, 6)}..`, 1.5],
            ['物料名称', delivery => `${short(delivery.materialName, 8)}..`, 1.5],
            ['数量', delivery => delivery.recievedAmount, 0.8],
            ['状态', delivery => labelOf(deliveryStatusesShort, delivery.status, '已退'), 0.7],
            ['操作日期', delivery => formatDate(delivery.gmtCreat), 1.7],
          ]}
        />
        <Table
          title="供应商年度累计非准时交付次数TOP10"
          of="topNotd"
          query={longest}
          columns={[
            ['供应商名称', ({ supplier }) => `${short(supplier, 12)}..`, 2],
            ['非准时交付次数', ({ notd }) => notd],
          ]}
        />
        <LeadTimes />
      </ScrollView>
    </>
  )
}

/**
 * The one type parameter ties the parts together: `of` fixes the source, and with it which filters
 * `query` may use and which fields the columns can read. A column that reads a field of another
 * source doesn't compile.
 */
interface TableProps<S extends Source> {
  title: string
  /**
   * Without it the heading has no link, as for the yearly list of suppliers.
   */
  onMore?: () => void
  of: S
  query: FilterOf<S>
  /**
   * A table without an event isn't loaded again by changes made on other screens.
   */
  reloadOn?: RefreshEvent
  /**
   * Each column is a tuple of heading, a function that reads the cell from a row, and a number
   * that may be left out.
   */
  columns: readonly Column<RowOf<S>>[]
}

function Table<S extends Source>({ title, onMore, of, query, reloadOn, columns }: TableProps<S>) {
  // The hook's result feeds both parts below: the rows go to the grid, and the whole of it goes to
  // Missing, which has the text for an empty list.
  const list = useRows(of, query, reloadOn)
  return (
    <View style={styles.table}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {onMore && (
          <Pressable role="button" onPress={onMore} style={state => [styles.more, pressed(state)]}>
            <Text style={styles.link}>更多 &gt;&gt;</Text>
          </Pressable>
        )}
      </View>
      <DataTable rows={list.rows} columns={columns} />
      <Missing {...list} empty="暂无数据" />
    </View>
  )
}

/**
 * Turns a KPI answer into one shaped like that of a list, with a code and a `dataSource`, so that
 * useRows can load it like the named sources.
 */
const queryAccuracy = async (filter?: { plantId?: Id | null }) => {
  const { chartData } = await queryPart2Kpi('库存准确率', filter?.plantId ?? '', '月')
  const { dataSource } = chartData
  // There are three cases. No `dataSource` at all is returned as it is, so it doesn't pass for an
  // answer with code 200. An empty one becomes a list without rows. One with points, say twelve,
  // becomes a list with a single row: the whole chart, points included.
  return dataSource && { code: 200, dataSource: dataSource.length ? [{ ...chartData, dataSource }] : [] }
}

function Accuracy() {
  // The plant of the signed-in user is part of the filter, so the figures are asked for that
  // plant.
  const { plantId } = useSlice('login')
  // The list has at most one row, the complete trend, which is why the chart takes just the first.
  return (
    <LoadedChart title="盘点准确率" from={useRows(queryAccuracy, { plantId })} cardStyle={styles.chart}>
      {([trend]) => <TargetPercentChart chartData={trend} />}
    </LoadedChart>
  )
}

/**
 * Here every row is one entry of the chart, so the whole list is handed over, unlike in the
 * accuracy chart above.
 */
const LeadTimes = () => (
  <LoadedChart title="补货周期TOP10" from={useRows('topRepLt', longest)} cardStyle={styles.chart}>
    {rows => <ParetoChart chartData={rows} />}
  </LoadedChart>
)

/**
 * The heading and its link have the same minimum height, `sizes.touch`. The row therefore keeps
 * its height with or without a link, and the small text of the link still gets a large area to
 * press.
 */
const styles = StyleSheet.create({
  table: { marginTop: 10, paddingHorizontal: sizes.edge, paddingBottom: sizes.gap, backgroundColor: colors.card },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: sizes.touch },
  title: { flex: 1, fontSize: sizes.text, fontWeight: '600', color: colors.text },
  more: { minHeight: sizes.touch, justifyContent: 'center' },
  link: { fontSize: sizes.small, color: colors.link },
  chart: { marginTop: 10 },
})

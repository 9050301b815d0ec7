/*
 * Lists sales orders with a filter, shows one order with its basic data and production plan,
 * cancels it or leads on to scheduling, and edits its unit price. The order record travels as the
 * navigation parameter from list to detail and on to the edit form, so these screens work on the
 * copy they were handed. Cancelling and saving both name refreshOrderMgn, the signal on which the
 * list reloads. What is still open in an order's plan comes from openPlan and decides whether an
 * order already in production may still be cancelled.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import {
  act,
  ActionButton,
  Cell,
  DataTable,
  InfoRow,
  Missing,
  Page,
  PagedList,
  RadioRow,
  RecordCard,
  Row,
  SaveButton,
  step,
  TextRow,
  useEditButton,
  useFilter,
  useForm,
  useLoad,
  useRows,
} from '../../components/kit'
import { SegmentedControl } from '../../components/SegmentedControl'
import { TextButton } from '../../components/TextButton'
import { colors, column, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { choicesOf, labelOf, numberOf } from '../../records/fields'
import { orderStatuses, paymentStatuses, type SalesOrder } from '../../records/planning'
import { formatDate, formatDateMinute } from '../../services/dates'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { putOrder } from '../../services/operations/planning'
import { readOpenRuns, withdrawing } from './openPlan'

/**
 * Keyed by order status. A status without an entry, such as 3 for a cancelled order, gets the grey
 * that the list passes to labelOf as its fallback.
 */
const rowColors: Record<number, string> = { 0: '#FFCCCC', 1: '#99FFFF', 2: '#00FF99' }

/**
 * One filter object serves both the list and the input rows, so the keys of the rows, column plus
 * operator, are what narrows the query.
 */
export function OrderMgn() {
  const filter = useFilter('order')
  return (
    <PagedList
      of="order"
      rowHeight={150}
      query={{ ARRIVE_DATE$orderBy: 'DESC' }}
      reloadOn="refreshOrderMgn"
      filter={filter}
      filterRows={
        <>
          <TextRow label="订单编号：" {...filter.text('ORDER_NB$eq')} />
          <TextRow label="客户名称：" {...filter.text('CUSTOMER_Name$like')} />
          <RadioRow label="交付状态：" choices={choicesOf(orderStatuses)} {...filter.choice('STATUS$eq')} />
        </>
      }
      head={({ open }) => (
        <ActionBand
          actions={[
            { glyph: 'person', label: '客户信息', onPress: () => navigate('CustomerMgn') },
            { glyph: 'magnifier', label: '订单查询', onPress: open },
          ]}
        />
      )}
    >
      {order => (
        <RecordCard
          color={labelOf(rowColors, order.status, '#D3D3D3')}
          onPress={() => navigate('SaleOrderDetail', order)}
        >
          <Cell label="物料编号">{order.materialNb}</Cell>
          <Cell label="订单数量" unit={order.unit ?? ''}>
            {order.orderVolume}
          </Cell>
          <Cell label="物料名称">{order.materialName}</Cell>
          <Cell label="订单编号">{order.orderNb}</Cell>
          <Cell label="到货日期：">{formatDateMinute(order.arriveDate)}</Cell>
          <Text style={styles.customer}>{order.customerName}</Text>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * The position becomes the value: 0 is the basic data and 1 the plan. The test `part === 1` below
 * depends on this order.
 */
const parts = ['基本信息', '生产计划'].map((label, value) => ({ label, value }))

export function SaleOrderDetail({ params: order }: ScreenProps<'SaleOrderDetail'>) {
  const [part, setPart] = useState(0)
  // Runs are read for status 1 alone; any other status gives null without a request.
  const { value: left } = useLoad(async () => (String(order.status) === '1' ? readOpenRuns(order) : null))
  // Governs both the cancel button and the link to scheduling. Status 0 qualifies at once, status
  // 1 only when `left` holds something, and status 3 never does.
  const isWaiting = String(order.status) === '0' || !!left
  // Ties the cancellation to the runs as they were read: scheduled and finished amounts of the
  // order's mps rows are compared with `left`. An order of status 0 has no runs read and adds no
  // such condition.
  const isLeft = left
    ? [unchanged('mps', { ORDER_NB$eq: order.orderNb }, left, 'scheduleAmount', 'finishedAmount')]
    : []
  useEditButton(() => navigate('EditOrder', order))
  // Sets the order to status 3 first, then adds the steps that withdraw its runs. The status shown
  // here goes along, so that the cancellation rests on what the user saw.
  const cancel = () =>
    act(
      `订单 ${order.orderNb ?? ''} 取消`,
      [step(putOrder, { id: order.id, status: 3 }), ...withdrawing(order.orderNb)],
      { status: order.status },
      ...isLeft,
    )
  return (
    <View style={styles.page}>
      <View style={styles.tabs}>
        <View style={column}>
          <SegmentedControl choices={parts} value={part} onChange={setPart} />
        </View>
      </View>
      {part === 1 ? (
        // a cancelled order has none, and its number may be that of another one by now
        <Plan orderNb={String(order.status) === '3' ? null : order.orderNb} />
      ) : (
        <Page
          buttons={
            isWaiting && (
              <ActionButton
                title="取消订单"
                tone="danger"
                question={{ message: '取消后不可恢复，确定取消吗？' }}
                act={cancel}
                refreshes="refreshOrderMgn"
                failure="操作失败，请重新尝试"
                leave={goBack}
              />
            )
          }
        >
          <Basics order={order} isWaiting={isWaiting} />
        </Page>
      )}
    </View>
  )
}

/**
 * Prices are stored in thousandths: 12500 shows as 12.5. A missing price counts as 0, and 0
 * becomes an empty text, so the edit field starts blank.
 */
const yuan = (thousandths: SalesOrder['unitPrice']) => (numberOf(thousandths) ?? 0) / 1000 || ''

/**
 * The scheduling link keeps all fields of the order and repeats two of them under the names
 * HandPrdPlan is given: orderVolume as `volume` and id as `orderId`. An order status without a
 * label gets the text of code 3.
 */
const Basics = ({ order, isWaiting }: { order: SalesOrder; isWaiting: boolean }) => (
  <>
    <InfoRow label="订单编号">{order.orderNb}</InfoRow>
    <InfoRow label="客户名称">{order.customerName}</InfoRow>
    <InfoRow label="物料名称">{order.materialName}</InfoRow>
    <InfoRow label="物料编码">{order.materialNb}</InfoRow>
    <InfoRow label="订单数量">
      {order.orderVolume} {order.unit}
    </InfoRow>
    <InfoRow label="单位价格">{yuan(order.unitPrice)}元</InfoRow>
    <InfoRow label="交付日期">{formatDateMinute(order.arriveDate)}</InfoRow>
    <Row label="订单状态">
      <Text style={styles.value}>{labelOf(orderStatuses, order.status, orderStatuses[3])}</Text>
      {isWaiting && (
        <TextButton
          title="-> 去排产"
          style={styles.link}
          onPress={() => navigate('HandPrdPlan', { ...order, volume: order.orderVolume, orderId: order.id })}
        />
      )}
    </Row>
    <InfoRow label="付款状态">{labelOf(paymentStatuses, order.paymentStatus, '未知')}</InfoRow>
  </>
)

function Plan({ orderNb }: Pick<SalesOrder, 'orderNb'>) {
  // Set-up entries are rows with amount 0, so excluding 0 leaves the runs that produce pieces,
  // latest day first.
  const query = { ORDER_NB$eq: orderNb, SCHEDULE_AMOUNT$ne: 0, SCHEDULE_DAY$orderBy: 'DESC' } as const
  const plan = useRows('mps', query)
  // scheduleLength is in seconds: 5400 shows as 1.50 hours, and a row without a length as 0.00.
  return (
    <Page onRefresh={plan.load}>
      <DataTable
        rows={plan.rows}
        columns={[
          ['生产日期', row => formatDate(row.scheduleDay), 1.3],
          ['产品名称', row => row.materialName, 1.5],
          ['计划时长(h)', row => ((row.scheduleLength ?? 0) / 3600).toFixed(2), 1.2],
          ['计划数量', row => row.scheduleAmount],
        ]}
      />
      <Missing {...plan} empty="暂无相关排产信息" />
    </Page>
  )
}

export function EditOrder({ params: order }: ScreenProps<'EditOrder'>) {
  // The form holds the price in yuan while the record holds thousandths, so `save` has to convert
  // it back.
  const form = useForm(putOrder, { id: null, unitPrice: null }, { ...order, unitPrice: yuan(order.unitPrice) })
  const save = () => {
    // These are the record's own values, the price still in thousandths, not the form's text. They
    // accompany the save as the state the user started from.
    const { unitPrice, paymentStatus } = order
    const typed = form.changes.unitPrice
    // An untouched price is undefined here; Number makes it NaN, which is not below 0, so it
    // passes. Returning the text skips form.save.
    if (Number(typed) < 0) return '请输入采购单价'
    // Rounding removes the floating-point remainder: 1.005 * 1000 gives 1004.9999999999999 and is
    // stored as 1005.
    const changed = typed === undefined ? {} : { unitPrice: Math.round(Number(typed) * 1000) }
    return form.save(changed, { unitPrice, paymentStatus })
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={save}
          refreshes="refreshOrderMgn"
          failure="发送失败，请重新发送！"
          leave={() => navigate('OrderMgn')}
        />
      }
    >
      <TextRow label="采购单价：" numeric unit="元/件" {...form.text('unitPrice')} />
    </Page>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  tabs: { paddingHorizontal: sizes.edge, paddingVertical: 4, backgroundColor: colors.card },
  customer: { width: '50%', alignSelf: 'flex-end', fontSize: sizes.text, lineHeight: 21, color: colors.text },
  value: { fontSize: sizes.text, color: colors.text },
  link: { paddingLeft: sizes.gap },
})

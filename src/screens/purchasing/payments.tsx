/*
 * Shows two locked tabs of unpaid orders, one for money to come in and one for money to go out,
 * and marks an order as settled when its card is tapped. Both tabs follow the same path: the
 * card's press handler builds a save, useSettle wraps it in a confirmation question, and a refresh
 * event makes the list load again.
 */
import { Cell, PagedList, TextRow, useFilter, useSubmit } from '../../components/kit'
import { TabView } from '../../components/TabView'
import type { Answer } from '../../services/api'
import { formatDate } from '../../services/dates'
import type { RefreshEvent } from '../../services/events'
import { putOrder } from '../../services/operations/planning'
import { putPurOrder } from '../../services/operations/purchasing'
import { amountText } from './amounts'
import { OrderCard } from './shared'

/**
 * The event given here has to be the one the list names in reloadOn, or a settled order would stay
 * on the screen.
 */
const useSettle = (refreshes: RefreshEvent) => {
  const submit = useSubmit()
  const question = { message: '是否确定款项已经结清？' }
  // The save comes as a function and not as a promise, so nothing is sent by the tap itself;
  // submit gets it together with the question.
  return (save: () => Promise<Answer | undefined>) =>
    submit(save, { question, refreshes, failure: '保存失败，请重新提交！' })
}

/** What customers still have to pay, and nothing for cancelled orders. */
function Receivables() {
  // A settled order gets paymentStatus 1 and no longer fits PAYMENT_STATUS$eq 0, so the reload
  // takes its card away.
  const filter = useFilter('order')
  const settle = useSettle('refreshRecieve')
  return (
    <PagedList
      of="order"
      rowHeight={100}
      query={{ PAYMENT_STATUS$eq: 0, STATUS$le: 2 }}
      reloadOn="refreshRecieve"
      filter={filter}
      filterRows={
        <>
          <TextRow label="订单编号： " {...filter.text('ORDER_NB$eq')} />
          <TextRow label="客户名称： " {...filter.text('CUSTOMER_Name$like')} />
        </>
      }
    >
      {order => (
        <OrderCard
          partner={order.customerName}
          order={order}
          volume={order.orderVolume ? `${order.orderVolume}${order.unit ?? ''}` : ''}
          number={order.orderNb}
          onPress={() => {
            // The first object is the change, the second holds the values the card was drawn from:
            // price and volume make up the amount, and status is what the query limits to 2.
            const { id, unitPrice, orderVolume, status } = order
            return settle(() => putOrder({ id, paymentStatus: 1 }, { unitPrice, orderVolume, status }))
          }}
        >
          <Cell label="订单金额">{amountText(order.orderVolume, order.unitPrice, 1000)}</Cell>
        </OrderCard>
      )}
    </PagedList>
  )
}

/** What the plant still has to pay. */
function Payables() {
  // Unlike the receivables, this query does not look at the order's status, only at its payment.
  const filter = useFilter('purOrder')
  const settle = useSettle('refreshPay')
  return (
    <PagedList
      of="purOrder"
      rowHeight={100}
      query={{ PAYMENT_STATUS$eq: 0 }}
      reloadOn="refreshPay"
      filter={filter}
      filterRows={
        <>
          <TextRow label="订单编号： " {...filter.text('PUR_ORDER_NB$eq')} />
          <TextRow label="供应商名称： " {...filter.text('SUPPLIER_NAME$like')} />
        </>
      }
    >
      {order => (
        <OrderCard
          partner={order.supplierName}
          order={order}
          volume={order.purAmount || ''}
          number={order.purOrderNb}
          onPress={() => {
            // The same split into change and shown values as for receivables, with the returned
            // quantity going along in place of the status.
            const { id, unitPrice, purAmount, returnAmount } = order
            return settle(() => putPurOrder({ id, paymentStatus: 1 }, { unitPrice, purAmount, returnAmount }))
          }}
        >
          <Cell label="订单金额">{amountText(order.purAmount, order.unitPrice)}</Cell>
          <Cell label="到货日期">{formatDate(order.arriveDate)}</Cell>
        </OrderCard>
      )}
    </PagedList>
  )
}

/**
 * Each page is a function, so its element is made when the tab view calls render and not when the
 * module loads.
 */
const pages = [
  { key: 'receivables', title: '应收待处理', render: () => <Receivables /> },
  { key: 'payables', title: '应付待处理', render: () => <Payables /> },
]

export const RecPay = () => <TabView pages={pages} locked />

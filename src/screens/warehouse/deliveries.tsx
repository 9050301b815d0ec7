import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import {
  act,
  amountIn,
  Cell,
  InfoRow,
  Missing,
  onlyIf,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  step,
  still,
  together,
  useRows,
  useSubmit,
} from '../../components/kit'
import { Picture } from '../../components/Picture'
import { colors, sizes } from '../../components/theme'
import { readRows, unchanged } from '../../models'
import type { PurchaseOrder } from '../../records/purchasing'
import type { RmFlowRecord } from '../../records/warehouse'
import type { Save } from '../../services/api'
import type { RefreshEvent } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSpare } from '../../services/operations/equipment'
import { putPurOrder, rodPurOrder } from '../../services/operations/purchasing'
import { putCsFlow, putRmFlow, updateRmCurrInv } from '../../services/operations/warehouse'
import { arrived, difference, reopened } from './rules'

const stores = {
  rm: { flow: 'rmFlow', put: putRmFlow as Save<RmFlowRecord>, places: 'rmInventory' },
  cs: { flow: 'csFlow', put: putCsFlow as Save<RmFlowRecord>, places: 'spare' },
} as const
type Store = keyof typeof stores

/** Counts a delivery on its order, if there still is one. */
const onOrder = (
  { recievedAmount }: RmFlowRecord,
  order: PurchaseOrder | undefined,
  updateType: 'deposit' | 'return',
) => {
  if (!order) return []
  const field = `${updateType}Amount` as const
  const PUR_ORDER_NB$eq = order.purOrderNb
  const called = updateType === 'deposit' ? '订单累计入库' : '订单累计退货'
  return [
    step(
      rodPurOrder,
      { PUR_ORDER_NB$eq, updateType, [field]: recievedAmount },
      amountIn('purOrder', { PUR_ORDER_NB$eq }, field, { called, by: Number(recievedAmount) }),
    ),
  ]
}

interface QueueProps {
  store: Store
  status: 1 | 4
  action: string
  onAct: (delivery: RmFlowRecord) => unknown
  reloadOn: RefreshEvent
  rowHeight: number
}

/** Deliveries that wait for the same thing. */
const Queue = ({ store, status, action, onAct, reloadOn, rowHeight }: QueueProps) => (
  <PagedList of={stores[store].flow} rowHeight={rowHeight} query={{ STATUS$eq: status }} reloadOn={reloadOn}>
    {delivery => (
      <RecordCard>
        <Cell label="订单编号：">{delivery.orderNb}</Cell>
        <Cell label="供应商：">{delivery.supplier}</Cell>
        <Cell label="物料名称：">{delivery.materialName}</Cell>
        <Cell label="到货数量：">{delivery.recievedAmount || ''}</Cell>
        <Cell label="物料编号：">{delivery.materialNb}</Cell>
        <View style={styles.action}>
          <Button title={action} onPress={() => onAct(delivery)} />
        </View>
      </RecordCard>
    )}
  </PagedList>
)

export const RMDeposit = () => (
  <Queue
    store="rm"
    status={1}
    action="入库"
    onAct={delivery => navigate('DepositConfirm', delivery)}
    reloadOn="refreshDeposit"
    rowHeight={100}
  />
)
export const ToDeposit = () => (
  <Queue
    store="cs"
    status={1}
    action="入库"
    onAct={delivery => navigate('CSDepositConfirm', delivery)}
    reloadOn="refreshDeposit"
    rowHeight={60}
  />
)

function Returns({ store, rowHeight }: { store: Store; rowHeight: number }) {
  const submit = useSubmit()
  const { flow, put } = stores[store]
  const giveBack = async (delivery: RmFlowRecord) => {
    const { id, status, orderNb, materialName, recievedAmount } = delivery
    const [orders, deliveries] = await Promise.all([
      readRows('purOrder', { PUR_ORDER_NB$eq: orderNb }),
      readRows(flow, { ORDER_NB$eq: orderNb }),
    ])
    if (!orders || !deliveries) return undefined
    const [order] = orders
    const open = order && reopened(order, arrived(deliveries))
    const reopening = onlyIf(
      still('purOrder', { ID$eq: order?.id }, orders, 'status'),
      step(putPurOrder, { id: order?.id, status: open }),
    )
    return act(
      `${materialName} 退货 ${recievedAmount}`,
      [step(put, { id, status: 5 }), ...onOrder(delivery, order, 'return'), ...(open ? reopening : [])],
      { status },
    )
  }
  const onAct = (delivery: RmFlowRecord) =>
    submit(() => giveBack(delivery), {
      question: { title: '操作确认', message: '是否已将货物转移至退货区？', buttons: ['取消', '已完成'] },
      // the board shows the latest deliveries with their status
      refreshes: ['refreshReturn', 'refreshDeposit'],
      failure: '操作失败，请重新尝试',
    })
  return <Queue store={store} status={4} action="退货" onAct={onAct} reloadOn="refreshReturn" rowHeight={rowHeight} />
}

export const RMReturn = () => <Returns store="rm" rowHeight={60} />
export const CSReturn = () => <Returns store="cs" rowHeight={100} />

interface DepositProps {
  store: Store
  delivery: RmFlowRecord
  list: 'RMDeposit' | 'DeDrFl'
}

/** Puts a delivery on the shelf of its material. */
function Deposit({ store, delivery, list }: DepositProps) {
  const { places, put } = stores[store]
  const { materialNb, orderNb, recievedAmount } = delivery
  const found = useRows(places, { MATERIAL_NB$eq: materialNb ?? null })
  const orders = useRows('purOrder', { PUR_ORDER_NB$eq: orderNb || null })
  const both = together([found, orders])
  const place = found.rows[0]

  const save = () => {
    const order = orders.rows.at(0)
    const price = order?.unitPrice
    const { id } = place
    const move = { id, materialNb, updateType: 1 as const, updateAmount: recievedAmount }
    const inStock = amountIn(places, { ID$eq: id }, 'currentInventory', { called: '库存', by: Number(recievedAmount) })
    return act(
      `${delivery.materialName} 入库 ${recievedAmount}`,
      [
        step(put, { id: delivery.id, status: 2 }),
        store === 'cs'
          ? step(putSpare, move, inStock)
          : step(
              updateRmCurrInv,
              { ...move, purStatus: 0, unitPrice: price == null ? null : Math.round(price * 1000) },
              inStock,
            ),
        ...onOrder(delivery, order, 'deposit'),
      ],
      { status: delivery.status },
      // by now something else may lie there
      unchanged(places, { ID$eq: id }, [place], 'materialNb'),
    )
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="确认完成"
          isForm={false}
          disabled={!place || both.busy || both.failed}
          save={save}
          refreshes={store === 'cs' ? ['refreshDeposit', 'refreshCs'] : 'refreshDeposit'}
          failure="操作失败，请重新尝试"
          leave={() => navigate(list)}
        />
      }
    >
      <Missing {...both} rows={found.rows} />
      <View style={styles.place}>
        <Text style={styles.label}>库位：</Text>
        <Text style={styles.number}>{place ? place.locationNb : found.busy || found.failed ? '' : '未找到库位'}</Text>
        {!!place?.materialUrl && <Picture reference={place.materialUrl} size={100} />}
      </View>
      <InfoRow label="剩余空间：">{place ? difference(place.maxInventory, place.currentInventory) : '未知'}</InfoRow>
      <InfoRow label="预存数量：">{recievedAmount ?? '未知'}</InfoRow>
    </Page>
  )
}

export const DepositConfirm = ({ params }: ScreenProps<'DepositConfirm'>) => (
  <Deposit store="rm" delivery={params} list="RMDeposit" />
)
export const CSDepositConfirm = ({ params }: ScreenProps<'CSDepositConfirm'>) => (
  <Deposit store="cs" delivery={params} list="DeDrFl" />
)

const styles = StyleSheet.create({
  action: { width: '50%', justifyContent: 'flex-end' },
  place: { alignItems: 'center', gap: 8, padding: 20, backgroundColor: colors.card },
  label: { fontSize: sizes.text, color: colors.label },
  number: { fontSize: 34, fontWeight: 'bold', color: colors.text, textAlign: 'center' },
})

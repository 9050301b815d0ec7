import { StyleSheet, Text, View } from 'react-native'
import { ask } from '../../components/ask'
import { Button } from '../../components/Button'
import {
  Cell,
  InfoRow,
  Missing,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  useRows,
  useSubmit,
} from '../../components/kit'
import { Picture } from '../../components/Picture'
import { colors, sizes } from '../../components/theme'
import { readRows, unchanged } from '../../models'
import type { RmFlowRecord } from '../../records/warehouse'
import type { Save } from '../../services/api'
import { refresh, type RefreshEvent } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSpare } from '../../services/operations/equipment'
import { rodPurOrder } from '../../services/operations/purchasing'
import { putCsFlow, putRmFlow, updateRmCurrInv } from '../../services/operations/warehouse'
import { bookInTurn, figure, type Booking } from '../../components/saving/bookings'
import { useLeftovers } from '../../components/saving/leftovers'
import type { Look } from '../../services/decisions'
import { difference } from './rules'

const stores = {
  rm: { flow: 'rmFlow', put: putRmFlow as Save<RmFlowRecord>, places: 'rmInventory' },
  cs: { flow: 'csFlow', put: putCsFlow as Save<RmFlowRecord>, places: 'spare' },
} as const
type Store = keyof typeof stores

/** Takes a delivery out of its queue. */
const goOn = (store: Store, { id, status }: RmFlowRecord, ...restsOn: Look[]): Booking => ({
  send: () => stores[store].put({ id, status: Number(status) + 1 }, ...restsOn),
  read: figure(stores[store].flow, { ID$eq: id }, 'status'),
  from: Number(status),
  by: 1,
})

/** Counts a delivery on its order, if there still is one. */
const onOrder = ({ orderNb, recievedAmount }: RmFlowRecord, updateType: 'deposit' | 'return'): Booking => {
  const field = `${updateType}Amount` as const
  const amount = { [field]: recievedAmount }
  const PUR_ORDER_NB$eq = orderNb
  return {
    send: async () => {
      const orders = await readRows('purOrder', { PUR_ORDER_NB$eq })
      return orders?.length === 0 ? { code: 200 } : rodPurOrder({ PUR_ORDER_NB$eq, updateType, ...amount })
    },
    read: figure('purOrder', { PUR_ORDER_NB$eq }, field),
    by: Number(recievedAmount),
    name: `${orderNb} ${updateType === 'deposit' ? '入库' : '退货'}`,
  }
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
function Queue({ store, status, action, onAct, reloadOn, rowHeight }: QueueProps) {
  const card = (delivery: RmFlowRecord, title = action) => (
    <RecordCard key={delivery.id}>
      <Cell label="订单编号：">{delivery.orderNb}</Cell>
      <Cell label="供应商：">{delivery.supplier}</Cell>
      <Cell label="物料名称：">{delivery.materialName}</Cell>
      <Cell label="到货数量：">{delivery.recievedAmount || ''}</Cell>
      <Cell label="物料编号：">{delivery.materialNb}</Cell>
      <View style={styles.action}>
        <Button title={title} onPress={() => onAct(delivery)} />
      </View>
    </RecordCard>
  )
  return (
    <PagedList
      of={stores[store].flow}
      rowHeight={rowHeight}
      query={{ STATUS$eq: status }}
      reloadOn={reloadOn}
      above={useLeftovers(`${store}${status}`, (delivery: RmFlowRecord) => card(delivery, `继续${action}`))}
    >
      {delivery => card(delivery)}
    </PagedList>
  )
}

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
  const giveBack = async (delivery: RmFlowRecord) => {
    const question = { title: '操作确认', message: '是否已将货物转移至退货区？', buttons: ['取消', '已完成'] }
    if ((await ask(question)) !== 1) return
    const bookings = [goOn(store, delivery), onOrder(delivery, 'return')]
    await submit(() => bookInTurn(`${store}4`, delivery, bookings), { failure: '操作失败，请重新尝试' })
    refresh('refreshReturn')
    // the board shows the latest deliveries with their status
    refresh('refreshDeposit')
  }
  return (
    <Queue store={store} status={4} action="退货" onAct={giveBack} reloadOn="refreshReturn" rowHeight={rowHeight} />
  )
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
  const { places } = stores[store]
  const { materialNb, orderNb, recievedAmount } = delivery
  const found = useRows(places, { MATERIAL_NB$eq: materialNb ?? null })
  const place = found.rows[0]

  const save = async () => {
    const orders = await readRows('purOrder', { PUR_ORDER_NB$eq: orderNb })
    if (!orders) return undefined
    const price = orders[0]?.unitPrice
    // by now something else may lie there
    const isItsPlace = unchanged(places, { ID$eq: place.id }, [place], 'materialNb')
    const move = { id: place.id, materialNb, updateType: 1 as const, updateAmount: recievedAmount }
    const answer = await bookInTurn(`${store}1`, delivery, [
      goOn(store, delivery, isItsPlace),
      {
        send: () =>
          store === 'cs'
            ? putSpare(move)
            : updateRmCurrInv({ ...move, purStatus: 0, unitPrice: price == null ? null : Math.round(price * 1000) }),
        read: figure(places, { ID$eq: place.id }, 'currentInventory'),
        by: Number(recievedAmount),
        name: `${delivery.materialName} 入库`,
      },
      // the goods are there, whatever becomes of their order
      onOrder(delivery, 'deposit'),
    ])
    refresh('refreshDeposit')
    if (store === 'cs') refresh('refreshCs')
    return answer
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="确认完成"
          isForm={false}
          disabled={!place}
          save={save}
          failure="操作失败，请重新尝试"
          leave={() => navigate(list)}
        />
      }
    >
      <Missing {...found} />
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

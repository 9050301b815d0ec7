/*
 * Books incoming goods for two stores in two steps. The first screen takes an order number and an
 * amount, scanned or typed, and passes them on by navigation without checking them. The second
 * loads the order, its earlier deliveries, the places of its material and a tolerance, and derives
 * from them what hinders the receipt and which status the order gets. Both steps are written once;
 * `stores` holds what differs between the stores. The event `refreshDeposit` ties the steps
 * together: it empties the first form and reloads the order and its deliveries in the second.
 */
import { useEffect, useEffectEvent } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon } from '../../components/Icon'
import {
  act,
  checkAgain,
  Heading,
  InfoRow,
  Missing,
  onlyIf,
  Page,
  SaveButton,
  step,
  still,
  TextRow,
  together,
  useFields,
  useRows,
} from '../../components/kit'
import { scanCode } from '../../components/scan'
import { colors, sizes } from '../../components/theme'
import { exact } from '../../records/fields'
import type { PurchaseOrder } from '../../records/purchasing'
import type { RmFlowRecord } from '../../records/warehouse'
import type { Save } from '../../services/api'
import { listen } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPurOrder } from '../../services/operations/purchasing'
import { putCsFlow, putRmFlow } from '../../services/operations/warehouse'
import { ScanBand } from './shared'
import { arrived, receiptOf } from './rules'

interface ReceiveProps {
  confirm: 'RecieveConfirm' | 'CSRecieveConfirm'
  wrong?: string
}

/** Which order has come: its code is on the delivery note. */
function Receive({ confirm, wrong }: ReceiveProps) {
  // Both values are strings and may still be empty when they are passed on; the confirming screen
  // copes with that.
  const form = useFields({ purOrderNb: '', deliveryAmount: '' })
  // whoever goes on tapping after a receipt must not book it again
  const clear = useEffectEvent(form.clear)
  // Subscribes once per mount and hands what `listen` returns to React as the cleanup. The effect
  // event calls the latest `form.clear` without being a dependency.
  useEffect(() => listen('refreshDeposit', () => clear()), [])
  // Passes on what the code holds and bypasses the form, so typed values play no part here.
  const scan = async () => {
    const order = await scanCode('purchaseOrder', { wrong })
    if (order) navigate(confirm, order)
  }
  return (
    <Page buttons={<Button title="录入完成" onPress={() => navigate(confirm, form.values)} />}>
      <ScanBand title="扫码收货" onPress={scan} />
      <Heading>手工录入:</Heading>
      <TextRow label="订单号：" {...form.text('purOrderNb')} />
      <TextRow label="收货数量：" numeric {...form.text('deliveryAmount')} />
    </Page>
  )
}

export const RMRecieve = () => <Receive confirm="RecieveConfirm" wrong="扫描失败，请将手机对准二维码重新尝试" />
export const CSRecieve = () => <Receive confirm="CSRecieveConfirm" wrong="错误的二维码，请将手机对准二维码重新尝试" />

/**
 * `places` is where the material should have a shelf, `other` the store to point to if it has one
 * only there. Both `put` functions are typed for the same record, so that `save` can build one
 * delivery for either store.
 */
const stores = {
  rm: {
    of: 'rmFlow',
    places: 'rmInventory',
    other: { places: 'spare', hint: '属于易耗品，请到易耗品仓收货' },
    put: putRmFlow as Save<RmFlowRecord>,
    refreshes: ['refreshDeposit', 'refreshIIS'],
    success: '操作成功！',
  },
  cs: {
    of: 'csFlow',
    places: 'spare',
    other: { places: 'rmInventory', hint: '属于原材料，请到原材料仓收货' },
    put: putCsFlow as Save<RmFlowRecord>,
    refreshes: ['refreshDeposit', 'refreshCs'],
    success: undefined,
  },
} as const

/**
 * Compared as text, so 0 and '0' both mean inspection. A missing value becomes 'undefined' or
 * 'null' and counts as exempt.
 */
const isInspected = ({ insExempted }: PurchaseOrder) => String(insExempted) === '0'

interface ConfirmProps {
  store: keyof typeof stores
  receipt: ScreenProps<'RecieveConfirm'>['params']
}

/** Books a delivery on its order, and sends it on to the inspection or the shelf. */
function ConfirmReceipt({ store, receipt: { purOrderNb, deliveryAmount } }: ConfirmProps) {
  const { of, places, other, put, refreshes, success } = stores[store]
  const orders = useRows('purOrder', { PUR_ORDER_NB$eq: purOrderNb || null }, 'refreshDeposit')
  // Undefined while loading and when no order matches, hence the optional access further down.
  const order = orders.rows[0]
  const received = useRows(of, { ORDER_NB$eq: purOrderNb || null }, 'refreshDeposit')
  // Deliveries of 30, 20 and 10 with the statuses 0, 1 and 5 give 50, since 4 and 5 do not count.
  const before = arrived(received.rows)
  // The material is known only once the order has loaded; till then both place queries ask for
  // null.
  const itsPlaces = { MATERIAL_NB$eq: order?.materialNb ?? null }
  const here = useRows(places, itsPlaces)
  const elsewhere = useRows(other.places, itsPlaces)
  const tolerance = useRows('kpiRule', { RULE_NAME$eq: 'tolerance_otd' })
  // Saving waits for all five. With some still loading, `before` or the tolerance would be taken
  // as 0 and the order would get a wrong status.
  const all = together([orders, received, here, elsewhere, tolerance])
  // nobody could put it away here
  const isElsewhere = elsewhere.rows.length > 0 && !(here.rows.length || here.busy || here.failed)
  const form = useFields({ amount: String(deliveryAmount ?? '') })
  // An emptied field falls back to the amount brought along: 40 stays 40. A typed '0' is a
  // non-empty string, so it stays 0 and is stopped below, as is NaN when no amount is known at
  // all.
  const amount = Number(form.values.amount || deliveryAmount)

  const save = async () => {
    const { id, supplierName, materialName, materialNb } = order
    // With 100 ordered, 60 come before and 40 now, the order is complete: status 1 becomes 4 and 3
    // becomes 6. With 30 now it keeps 1 or 3. Only an order without a status yet gets one from the
    // date.
    const { isOntime, status } = receiptOf(order, before, amount, Date.now(), tolerance.rows.at(0)?.ruleValue ?? 0)
    // Status 0 sends the goods to inspection, 1 lets them go to the shelf. `WayOn` takes its
    // advice from the same test, so the screen and the record agree.
    const delivery: RmFlowRecord = {
      supplier: supplierName,
      materialName,
      materialNb,
      orderNb: purOrderNb,
      recievedAmount: amount,
      isOntime,
      status: isInspected(order) ? 0 : 1,
    }
    // The delivery comes first, the order's new status second and only if the order still has the
    // status it was derived from.
    const answer = await act(
      `${purOrderNb} ${materialName} 收货 ${amount}`,
      [
        step(put, delivery),
        ...onlyIf(still('purOrder', { ID$eq: id }, [order], 'status'), step(putPurOrder, { id, status })),
      ],
      // a colleague may have received the same goods
      orders.unchanged('status'),
      received.unchanged('recievedAmount'),
    )
    return checkAgain(answer, all, '已由他人处理，请核对后重新提交')
  }
  // The first obstacle that applies becomes the title of the button. A missing order is reported
  // only after loading, or the message would flash up on each opening.
  const obstacle = !(amount > 0)
    ? '收货数量不能为零'
    : isElsewhere
      ? other.hint
      : !order && !orders.busy
        ? '订单不存在'
        : undefined
  // Too much is asked about, not forbidden: 80 before and 30 now on an order of 100 make 110 and
  // bring the question, while exactly 100 passes without one.
  return (
    <Page
      buttons={
        <SaveButton
          title={obstacle ?? '确认无误'}
          disabled={!!obstacle || !order || all.busy || all.failed}
          question={
            exact(before + amount) > Number(order?.purAmount ?? 0)
              ? {
                  title: '超出订单数量',
                  message: `订单共 ${order?.purAmount ?? 0}，此前已到货 ${before}，本次再收 ${amount}。是否继续？`,
                  buttons: ['取消', '继续收货'],
                }
              : undefined
          }
          save={save}
          refreshes={refreshes}
          success={success}
          failure="操作失败，请重新尝试"
        />
      }
    >
      <Missing {...all} rows={orders.rows} />
      <InfoRow label="订单编号：">{order?.purOrderNb}</InfoRow>
      <InfoRow label="供应商名称：">{order?.supplierName}</InfoRow>
      <InfoRow label="物料名称：">{order?.materialName}</InfoRow>
      <InfoRow label="物料编码：">{order?.materialNb}</InfoRow>
      <InfoRow label="是否免检：">{order && (isInspected(order) ? '否' : '是')}</InfoRow>
      {before > 0 && (
        <InfoRow label="此前到货：">
          {before} / {order?.purAmount}
        </InfoRow>
      )}
      <TextRow
        label="到货数量："
        numeric
        // an emptied field stands for the amount that was brought along
        placeholder={deliveryAmount ? String(deliveryAmount) : undefined}
        {...form.text('amount')}
      />
      {order && <WayOn inspected={isInspected(order)} />}
    </Page>
  )
}

const WayOn = ({ inspected }: { inspected: boolean }) => {
  // One colour for advice, arrow and frame, so that the two ways can be told apart at a distance.
  const color = inspected ? colors.red : '#237804'
  return (
    <View style={styles.way}>
      <Text style={[styles.advice, { color }]}>
        {inspected ? '非免检产品，请将货物移至待检区' : '免检产品，无需检验，可以直接入库'}
      </Text>
      <Icon name="arrow-down" size={32} color={color} />
      <Text style={[styles.place, { color, borderColor: color }]}>{inspected ? '待检区' : '原材料库'}</Text>
    </View>
  )
}

export const RecieveConfirm = ({ params }: ScreenProps<'RecieveConfirm'>) => (
  <ConfirmReceipt store="rm" receipt={params} />
)
export const CSRecieveConfirm = ({ params }: ScreenProps<'CSRecieveConfirm'>) => (
  <ConfirmReceipt store="cs" receipt={params} />
)

const styles = StyleSheet.create({
  way: { alignItems: 'center', gap: sizes.gap, padding: 24 },
  advice: { fontSize: sizes.large, lineHeight: 24, fontWeight: 'bold', textAlign: 'center' },
  place: {
    borderWidth: 2,
    borderRadius: sizes.radius,
    paddingHorizontal: 32,
    paddingVertical: 16,
    fontSize: sizes.title,
  },
})

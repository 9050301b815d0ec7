import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Icon } from '../../components/Icon'
import {
  Heading,
  InfoRow,
  Missing,
  Page,
  SaveButton,
  TextRow,
  useFields,
  useRows,
  useSteps,
} from '../../components/kit'
import { scanCode } from '../../components/scan'
import { colors, sizes } from '../../components/theme'
import { readRecord, readRows } from '../../models'
import { exact, sameId, total } from '../../records/fields'
import type { PurchaseOrder } from '../../records/purchasing'
import type { RmFlowRecord } from '../../records/warehouse'
import { succeeded, type Save } from '../../services/api'
import { listen } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPurOrder } from '../../services/operations/purchasing'
import { putCsFlow, putRmFlow } from '../../services/operations/warehouse'
import { saveOnce } from '../../components/saving/bookings'
import { ScanBand } from './shared'
import { receiptOf } from './rules'

interface ReceiveProps {
  confirm: 'RecieveConfirm' | 'CSRecieveConfirm'
  wrong?: string
}

/** Which order has come: its code is on the delivery note. */
function Receive({ confirm, wrong }: ReceiveProps) {
  const form = useFields({ purOrderNb: '', deliveryAmount: '' })
  // whoever goes on tapping after a receipt must not book it again
  const clear = useEffectEvent(form.clear)
  useEffect(() => listen('refreshDeposit', () => clear()), [])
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

const stores = {
  rm: {
    of: 'rmFlow',
    put: putRmFlow as Save<RmFlowRecord>,
    refreshes: ['refreshDeposit', 'refreshIIS'],
    success: '操作成功！',
  },
  cs: {
    of: 'csFlow',
    put: putCsFlow as Save<RmFlowRecord>,
    refreshes: ['refreshDeposit', 'refreshCs'],
    success: undefined,
  },
} as const

const isInspected = ({ insExempted }: PurchaseOrder) => String(insExempted) === '0'

/** What has come on an order. What goes back is delivered anew. */
const arrived = (deliveries: readonly RmFlowRecord[]) =>
  total(
    deliveries.filter(({ status }) => ![4, 5].includes(Number(status))),
    ({ recievedAmount }) => recievedAmount,
  )

interface ConfirmProps {
  store: keyof typeof stores
  receipt: ScreenProps<'RecieveConfirm'>['params']
}

/** Books a delivery on its order, and sends it on to the inspection or the shelf. */
function ConfirmReceipt({ store, receipt: { purOrderNb, deliveryAmount } }: ConfirmProps) {
  const { of, put, refreshes, success } = stores[store]
  const orders = useRows('purOrder', { PUR_ORDER_NB$eq: purOrderNb || null }, 'refreshDeposit')
  const order = orders.rows[0]
  const received = useRows(of, { ORDER_NB$eq: purOrderNb || null }, 'refreshDeposit')
  const before = arrived(received.rows)
  const form = useFields({ amount: String(deliveryAmount ?? '') })
  const amount = Number(form.values.amount || deliveryAmount)
  const inTurn = useSteps()
  /** The amount of the delivery that is stored, while its order does not know of it yet. */
  const [booked, setBooked] = useState<number>()
  // two people may scan the same delivery note
  const isTooMuch = before > 0 && booked === undefined && exact(before + amount) > Number(order?.purAmount ?? 0)

  const save = async () => {
    const [rules, now] = await Promise.all([
      readRows('kpiRule', { RULE_NAME$eq: 'tolerance_otd' }),
      readRecord('purOrder', order),
    ])
    if (!rules || !now) return undefined
    const { id, supplierName, materialName, materialNb } = now
    const receipt = (quantity: number, earlier = 0) => {
      const depositAmount = Math.max(Number(now.depositAmount ?? 0), earlier)
      return receiptOf({ ...now, depositAmount }, quantity, Date.now(), rules[0]?.ruleValue ?? 0)
    }
    const delivery: RmFlowRecord = {
      supplier: supplierName,
      materialName,
      materialNb,
      orderNb: purOrderNb,
      recievedAmount: amount,
      isOntime: receipt(amount).isOntime,
      status: isInspected(now) ? 0 : 1,
    }
    // a colleague may have received the same goods
    const restsOn = [orders.unchanged('status'), received.unchanged('recievedAmount')]
    let isReceived = false
    const answer = await inTurn([
      ['delivery', () => saveOnce(put, delivery, { ORDER_NB$eq: purOrderNb }, ...restsOn)],
      [
        'order',
        async ({ delivery: stored }) => {
          isReceived = true
          // an earlier try may have arrived, with another amount
          const all = (await readRows(of, { ORDER_NB$eq: purOrderNb })) ?? []
          const quantity = Number((all.find(({ id: one }) => sameId(one, stored?.savedId)) ?? delivery).recievedAmount)
          setBooked(quantity)
          // earlier deliveries may not be on the shelf yet
          const { status } = receipt(quantity, exact(arrived(all) - quantity))
          return putPurOrder({ id, ...(status !== undefined && { status }) })
        },
      ],
    ])
    return isReceived && !succeeded(answer) ? '到货已登记，但订单状态尚未更新，请再次确认' : answer
  }
  const obstacle = !(amount > 0) ? '收货数量不能为零' : !order && !orders.busy ? '订单不存在' : undefined
  return (
    <Page
      buttons={
        <SaveButton
          title={obstacle ?? '确认无误'}
          disabled={!!obstacle || !order}
          question={
            isTooMuch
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
      <Missing {...orders} />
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
      {booked === undefined ? (
        <TextRow
          label="到货数量："
          numeric
          // an emptied field stands for the amount that was brought along
          placeholder={deliveryAmount ? String(deliveryAmount) : undefined}
          {...form.text('amount')}
        />
      ) : (
        <InfoRow label="到货数量：">{booked}</InfoRow>
      )}
      {order && <WayOn inspected={isInspected(order)} />}
    </Page>
  )
}

const WayOn = ({ inspected }: { inspected: boolean }) => {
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

import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import { act, checkAgain, InfoRow, Missing, Page, SaveButton, together, useRows } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { total } from '../../records/fields'
import { orderStatuses } from '../../records/planning'
import { navigate, type ScreenProps } from '../../services/navigation'
import { isKnown, newItem, type PlanItem, stepsOf } from './handPlan'
import { isBegun, isMade } from './openPlan'
import { PlanBlock } from './PlanBlock'
import { isPieces } from './schedule/capacity'

const anew = { message: '该订单已有生产计划，确定后将由新计划替代，已下单的采购不会撤回，是否继续？' }

/** Places the runs of one order by hand, on any lines and days. */
export function HandPrdPlan({ params: order }: ScreenProps<'HandPrdPlan'>) {
  const [items, setItems] = useState<readonly PlanItem[]>(() => [newItem(order)])
  const change = (place: number, how: (item: PlanItem) => PlanItem) =>
    setItems(now => now.map((item, at) => (at === place ? how(item) : item)))

  const { orderId: id, orderNb = null } = order
  const runs = useRows('mps', { ORDER_NB$eq: orderNb })
  // a colleague may have planned, shipped or cancelled it since the list was read
  const orders = useRows('order', { ID$eq: id })
  const { orderVolume = order.volume, status = order.status ?? 0 } = orders.rows.at(0) ?? {}
  const from = together([runs, orders])

  const save = async () => {
    if (Number(status) > 1) return `该订单${orderStatuses[Number(status)]}，不能排产`
    if (items.some(({ lineId }) => lineId === null)) return '请选择产线'
    if (!items.every(({ scheduleAmount }) => isPieces(scheduleAmount))) return '请输入正确的排产数量'
    if (isBegun(runs.rows)) return isMade
    const answer = await act(
      `订单 ${orderNb ?? ''} 手动排产`,
      stepsOf(items, { ...order, status }, runs.rows),
      unchanged('order', { ID$eq: id }, [{ id, orderVolume, status }], 'orderVolume', 'status'),
      runs.unchanged('scheduleAmount', 'finishedAmount'),
    )
    return checkAgain(answer, from, '该订单或其计划已有变动，请核对后重新提交')
  }
  return (
    <Page
      buttons={
        <SaveButton
          // without what the line needs, a run would be booked with no time and no parts
          disabled={from.busy || from.failed || items.some(item => item.lineId !== null && !isKnown(item))}
          question={runs.rows.length ? anew : undefined}
          save={save}
          failure="主计划保存失败，请检查mps记录！"
          refreshes="refreshOrderMgn"
          leave={() => navigate('OrderMgn')}
        />
      }
    >
      <InfoRow label="产品编号">{order.materialNb}</InfoRow>
      <InfoRow label={`订单总数(${order.unit ?? ''})`}>{orderVolume}</InfoRow>
      <InfoRow label={`排产总数(${order.unit ?? ''})`} tone="red">
        {total(items, ({ scheduleAmount }) => scheduleAmount)}
      </InfoRow>
      <Missing {...from} />
      {items.map((item, place) => (
        <PlanBlock key={place} item={item} parent={items[place - 1]} change={how => change(place, how)} />
      ))}
      <View style={styles.buttons}>
        <IconButton
          icon="circle-with-plus"
          label="增加排产"
          size={32}
          color={colors.link}
          onPress={() => setItems(now => [...now, newItem(order)])}
        />
        {items.length > 0 && (
          <IconButton
            icon="circle-with-minus"
            label="减少排产"
            size={32}
            color={colors.red}
            onPress={() => setItems(now => now.slice(0, -1))}
          />
        )}
      </View>
    </Page>
  )
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 2 * sizes.gap, paddingTop: sizes.gap },
})

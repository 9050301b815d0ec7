import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import { InfoRow, Page, SaveButton, useRows } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { total } from '../../records/fields'
import { unchanged } from '../../models'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putOrder } from '../../services/operations/planning'
import { newItem, type PlanItem } from './handPlan'
import { PlanBlock } from './PlanBlock'

/** Places the runs of one order by hand, on any lines and days. */
export function HandPrdPlan({ params: order }: ScreenProps<'HandPrdPlan'>) {
  const [items, setItems] = useState<readonly PlanItem[]>(() => [newItem(order)])
  const change = (place: number, how: (item: PlanItem) => PlanItem) =>
    setItems(now => now.map((item, at) => (at === place ? how(item) : item)))

  const { orderId: id, orderNb = null, volume: orderVolume } = order
  const runs = useRows('mps', { ORDER_NB$eq: orderNb })

  const save = async () => {
    if (items.some(({ lineId }) => lineId === null)) return '请选择产线'
    if (items.some(({ scheduleAmount }) => !(Number(scheduleAmount) > 0))) return '请输入排产数量'
    const isWaiting = unchanged('order', { ID$eq: id }, [{ id, orderVolume, status: 0 }], 'orderVolume', 'status')
    const restsOn = items[0]?.isPlanned ? [] : [isWaiting, runs.unchanged('scheduleAmount')]
    for (const [place, item] of items.entries()) {
      const plan = () => change(place, now => ({ ...now, isPlanned: true }))
      const failure = await item.save(item, orderNb, plan, ...(place ? [] : restsOn))
      if (failure) return failure
    }
    return putOrder({ id, status: 1 }, { status: 0 })
  }
  return (
    <Page
      buttons={
        <SaveButton
          // without what the line needs, a run would be booked with no time and no parts
          disabled={items.some(({ isLoading }) => isLoading)}
          save={save}
          refreshes="refreshOrderMgn"
          failure="操作失败，请重新尝试"
          leave={() => navigate('OrderMgn')}
        />
      }
    >
      <InfoRow label="产品编号">{order.materialNb}</InfoRow>
      <InfoRow label={`订单总数(${order.unit ?? ''})`}>{order.volume}</InfoRow>
      <InfoRow label={`排产总数(${order.unit ?? ''})`} tone="red">
        {total(items, ({ scheduleAmount }) => scheduleAmount)}
      </InfoRow>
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
        {items.length > 0 && !items.at(-1)!.isPlanned && (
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

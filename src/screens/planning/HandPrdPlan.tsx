import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import { failureText, InfoRow, Missing, Page, SaveButton, useRows } from '../../components/kit'
import { bookInTurn, useUnfinished } from '../../components/saving/bookings'
import { colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import { sameId, total } from '../../records/fields'
import { succeeded } from '../../services/api'
import { outdated } from '../../services/decisions'
import { navigate, type ScreenProps } from '../../services/navigation'
import { bookingsOf, isKnown, newItem, type Plan, type PlanItem } from './handPlan'
import { isBegun, isMade } from './openPlan'
import { PlanBlock } from './PlanBlock'

const anew = { title: '温馨提示', message: '该订单已有生产计划，确定后将由新计划替代，是否继续？' }

/** Places the runs of one order by hand, on any lines and days. */
export function HandPrdPlan({ params: order }: ScreenProps<'HandPrdPlan'>) {
  const [typed, setItems] = useState<readonly PlanItem[]>(() => [newItem(order)])
  // once a part of it is booked, the plan stays what it was
  const begun = useUnfinished<Plan>('handPlan').find(({ id }) => sameId(id, order.orderId))
  const items = begun?.items ?? typed
  const change = (place: number, how: (item: PlanItem) => PlanItem) =>
    setItems(now => now.map((item, at) => (at === place ? how(item) : item)))

  const { orderId: id, orderNb = null, volume: orderVolume, status = 0 } = order
  const runs = useRows('mps', { ORDER_NB$eq: orderNb })
  const isAnew = !begun && runs.rows.length > 0

  const save = async () => {
    if (items.some(({ lineId }) => lineId === null)) return '请选择产线'
    if (items.some(({ scheduleAmount }) => !(Number(scheduleAmount) > 0))) return '请输入排产数量'
    if (isAnew && isBegun(runs.rows)) return isMade
    const plan = begun ?? { id, items, isAnew }
    const isWaiting = unchanged('order', { ID$eq: id }, [{ id, orderVolume, status }], 'orderVolume', 'status')
    let reached = ''
    const steps = bookingsOf(plan, order, isWaiting, runs.unchanged('scheduleAmount', 'finishedAmount'))
    const bookings = steps.map(([failure, booking]) => ({
      ...booking,
      read: () => {
        reached = failure
        return booking.read()
      },
    }))
    const answer = await bookInTurn('handPlan', plan, bookings)
    return succeeded(answer) || answer === outdated ? answer : failureText(answer, reached)
  }
  return (
    <Page
      buttons={
        <SaveButton
          // without what the line needs, a run would be booked with no time and no parts
          disabled={runs.busy || runs.failed || items.some(item => item.lineId !== null && !isKnown(item))}
          question={isAnew ? anew : undefined}
          save={save}
          refreshes="refreshOrderMgn"
          leave={() => navigate('OrderMgn')}
        />
      }
    >
      <InfoRow label="产品编号">{order.materialNb}</InfoRow>
      <InfoRow label={`订单总数(${order.unit ?? ''})`}>{order.volume}</InfoRow>
      <InfoRow label={`排产总数(${order.unit ?? ''})`} tone="red">
        {total(items, ({ scheduleAmount }) => scheduleAmount)}
      </InfoRow>
      <Missing {...runs} />
      {items.map((item, place) => (
        <PlanBlock
          key={place}
          item={item}
          parent={items[place - 1]}
          isPlanned={!!begun}
          change={how => change(place, how)}
        />
      ))}
      {!begun && (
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
      )}
    </Page>
  )
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 2 * sizes.gap, paddingTop: sizes.gap },
})

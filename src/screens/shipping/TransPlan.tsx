/*
 * Shows the orders to be shipped on one day and opens a tapped one in Freight. The chosen day
 * drives both the stepper and the query, so stepping to another day asks for that day's orders.
 * Cards of status 2, which Freight sets on confirmation, are grey and the others pink.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { RecordCard, WholeList } from '../../components/kit'
import { DayStepper } from '../../components/Stepper'
import { colors, sizes } from '../../components/theme'
import type { SalesOrder } from '../../records/planning'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'

/** The orders that leave the plant on one day; cancelled ones do not. */
export function TransPlan() {
  // Passed as a function, so today is worked out on the first render only; later the day changes
  // through the stepper alone.
  const [day, setDay] = useState(() => formatDate(new Date()))
  return (
    <View style={styles.page}>
      <DayStepper day={day} onChange={setDay} />
      <WholeList of="order" query={{ SHIP_DATE$eq: day, STATUS$le: 2 }} reloadOn="refreshFreight" empty="暂无">
        {order => (
          <RecordCard color={String(order.status) === '2' ? '#999' : 'pink'} onPress={() => navigate('Freight', order)}>
            <Text style={[styles.line, styles.customer]}>{order.customerName}</Text>
            {facts(order).map(([label, value]) => (
              <Text key={label} style={styles.line}>
                {label}
                {'  '}
                {value}
              </Text>
            ))}
          </RecordCard>
        )}
      </WholeList>
    </View>
  )
}

/**
 * The labels double as React keys, so they must differ from one another.
 */
const facts = ({ orderNb, materialName, orderVolume }: SalesOrder) =>
  [
    ['订单编号', orderNb],
    ['产品名称', materialName],
    ['发货数量', orderVolume],
  ] as const

const styles = StyleSheet.create({
  page: { flex: 1 },
  line: { width: '100%', fontSize: sizes.text, lineHeight: 21, color: colors.text },
  customer: { fontWeight: '600' },
})

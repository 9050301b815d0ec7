import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Icon } from '../../components/Icon'
import { card, colors, pressed, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { StartCheckItem } from '../../records/production'

interface OrderBarProps {
  orderNb: string | null | undefined
  model: Id | null | undefined
  product: string | null | undefined
  productLabel?: string
  amount: number
}

/** What is being made, above everything that the station does for it. */
export const OrderBar = ({ orderNb, model, product, productLabel = '产品：', amount }: OrderBarProps) => (
  <View style={styles.bar}>
    <Text style={styles.order}>订单：{orderNb}</Text>
    <Text style={styles.order}>型号：{model}</Text>
    <Text style={styles.order}>
      {productLabel}
      {product}
    </Text>
    <Text style={styles.order}>数量：{amount}pcs</Text>
  </View>
)

type Check = Pick<StartCheckItem, 'checkPoint' | 'checkSpecs' | 'checkMethod' | 'reactPlan'>

/** One thing to look at before production; a tap anywhere on it says that it was done. */
export function CheckItemRow({ checkPoint, checkSpecs, checkMethod, reactPlan }: Check) {
  const [isTicked, setIsTicked] = useState(false)
  return (
    <Pressable
      role="checkbox"
      aria-checked={isTicked}
      aria-label={checkPoint ?? undefined}
      onPress={() => setIsTicked(!isTicked)}
      style={state => [card, styles.check, pressed(state)]}
    >
      <View style={styles.half}>
        <Fact label="点检：">{checkPoint}</Fact>
        <Fact label="要求：">{checkSpecs}</Fact>
      </View>
      <View style={styles.half}>
        <Fact label="检查方法：">{checkMethod}</Fact>
        <Fact label="反应计划：">{reactPlan}</Fact>
      </View>
      {isTicked && (
        <View style={styles.cover}>
          <Icon name="check" size={30} color={colors.green} />
        </View>
      )}
    </Pressable>
  )
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <Text style={styles.label}>
    {label}
    <Text style={styles.value}>{children}</Text>
  </Text>
)

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 16,
    paddingHorizontal: sizes.edge,
    paddingVertical: 6,
    backgroundColor: '#262626',
  },
  order: { fontSize: sizes.small, lineHeight: 20, color: '#fff' },
  check: { flexDirection: 'row', gap: sizes.gap, minHeight: 72, overflow: 'hidden' },
  half: { flex: 1, gap: 6 },
  label: { fontSize: sizes.small, lineHeight: 19, color: colors.text },
  value: { color: colors.faint },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'flex-end',
    justifyContent: 'center',
    paddingRight: sizes.edge,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
})

/*
 * Holds the pieces that purchasing screens have in common: a card for an order of either
 * direction, and a row for a two-valued code. The card knows nothing of sales or purchases;
 * callers pick the partner, number and quantity from their own record and add further cells as
 * children.
 */
import type { ReactNode } from 'react'
import { StyleSheet, Text } from 'react-native'
import { Cell, InfoRow, RadioRow, RecordCard } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { choicesOf } from '../../records/fields'

interface OrderCardProps {
  /** Who sells or buys. */
  partner: string | null | undefined
  /**
   * Just the fields that sales and purchase orders name alike; what differs between them comes in
   * as separate props.
   */
  order: { materialName?: string | null; materialNb?: string | null }
  volume: ReactNode
  number: string | null | undefined
  /**
   * The card discards whatever this returns, including a promise, so the callback has to report
   * its own outcome.
   */
  onPress: () => unknown
  children: ReactNode
}

export const OrderCard = ({ partner, order, volume, number, onPress, children }: OrderCardProps) => (
  <RecordCard onPress={() => void onPress()}>
    <Text style={styles.partner}>{partner}</Text>
    <Cell label="物料名称">{order.materialName}</Cell>
    <Cell label="订单数量">{volume}</Cell>
    <Cell label="物料编号">{order.materialNb}</Cell>
    <Cell label="订单编号">{number}</Cell>
    {children}
  </RecordCard>
)

interface CodeRowProps {
  label: string
  /**
   * The position is the code: the first label stands for 0, the second for 1. When fixed, null
   * also counts as 0 and shows the first label, while undefined becomes NaN and shows the second.
   */
  labels: readonly [string, string]
  /** Decided elsewhere: it can only be read here. */
  isFixed: boolean
  value: number | string | null | undefined
  onChange: (code: number) => void
}

/** One of two codes. */
export const CodeRow = ({ label, labels, isFixed, value, onChange }: CodeRowProps) =>
  isFixed ? (
    <InfoRow label={label}>{labels[Number(value) === 0 ? 0 : 1]}</InfoRow>
  ) : (
    <RadioRow label={label} choices={choicesOf(labels)} value={value as number | null} onChange={onChange} />
  )

const styles = StyleSheet.create({
  partner: { width: '100%', fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
})

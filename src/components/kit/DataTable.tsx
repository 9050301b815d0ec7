import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { boxed, colors, pressed, sizes, useGrowth } from '../theme'

/** Its title, what stands in it, and its share of the width where that is not 1. Numbers stand at the right. */
export type Column<R> = readonly [title: string, cell: (row: R) => ReactNode, width?: number]

interface DataTableProps<R> {
  rows: readonly R[]
  columns: readonly Column<R>[]
  onPress?: (row: R) => void
}

/** Many short values side by side; a record with more to say is a card. */
export const DataTable = <R,>({ rows, columns, onPress }: DataTableProps<R>) => {
  const growth = useGrowth()
  // a row that lacks a number keeps its place free
  const places = columns.map(([, cell, flex = 1], index) => {
    const numbers = index > 0 ? rows.map(cell).filter(value => typeof value === 'number') : []
    // in a narrow column a number would go on in the next line, and read as two: room for wide digits
    const widths = numbers.map(number => String(number).length * 0.65 * sizes.small * growth + 8)
    return [{ flex, minWidth: Math.max(0, ...widths) }, numbers.length > 0 && styles.number]
  })
  const cells = (row: R) =>
    columns.map(([title, cell], index) => (
      <Text key={title} {...boxed} style={[styles.cell, places[index]]}>
        {cell(row)}
      </Text>
    ))
  return (
    <View>
      <View style={styles.row}>
        {columns.map(([title], index) => (
          <Text key={title} {...boxed} style={[styles.head, places[index]]}>
            {title}
          </Text>
        ))}
      </View>
      {rows.map((row, index) =>
        onPress ? (
          <Pressable
            key={index}
            role="button"
            onPress={() => onPress(row)}
            style={state => [styles.row, styles.record, styles.touch, pressed(state)]}
          >
            {cells(row)}
          </Pressable>
        ) : (
          <View key={index} style={[styles.row, styles.record]}>
            {cells(row)}
          </View>
        ),
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 6, paddingVertical: 8 },
  record: { backgroundColor: colors.page, borderBottomWidth: 1, borderColor: colors.card },
  touch: { minHeight: sizes.touch },
  head: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  number: { textAlign: 'right', paddingRight: 6, fontVariant: ['tabular-nums'] },
  cell: { fontSize: sizes.small, lineHeight: 18, color: colors.text },
})

import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { boxed, colors, pressed, sizes } from '../theme'

/** Its title, what stands in it, and its share of the width where that is not 1. Numbers stand at the right. */
export type Column<R> = readonly [title: string, cell: (row: R) => ReactNode, width?: number]

interface DataTableProps<R> {
  rows: readonly R[]
  columns: readonly Column<R>[]
  onPress?: (row: R) => void
}

/** Many short values side by side; a record with more to say is a card. */
export const DataTable = <R,>({ rows, columns, onPress }: DataTableProps<R>) => {
  // a row that lacks a number keeps its place free
  const aligned = columns.map(
    ([, cell], index) => index > 0 && rows.some(row => typeof cell(row) === 'number') && styles.number,
  )
  const cells = (row: R) =>
    columns.map(([title, cell, width = 1], index) => (
      <Text
        key={title}
        // in a narrow column a larger number would go on in the next line, and read as two
        {...boxed}
        style={[styles.cell, { flex: width }, aligned[index]]}
      >
        {cell(row)}
      </Text>
    ))
  return (
    <View>
      <View style={styles.row}>
        {columns.map(([title, , width = 1], index) => (
          <Text key={title} {...boxed} style={[styles.head, { flex: width }, aligned[index]]}>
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
  head: { minWidth: 0, fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  number: { textAlign: 'right', paddingRight: 6, fontVariant: ['tabular-nums'] },
  cell: { minWidth: 0, fontSize: sizes.small, lineHeight: 18, color: colors.text },
})

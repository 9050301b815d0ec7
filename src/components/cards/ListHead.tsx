/*
 * Draws a row of captioned figures and, below it, a title beside a segmented control. Which
 * segment is chosen belongs to the caller: `value` comes in, and a choice goes out through
 * `onChange`. When `from` has failed, one cell with a retry takes the place of all the figures,
 * and the retry loads them again.
 */
import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Failed, type Loading } from '../kit'
import type { Choice } from '../RadioGroup'
import { SegmentedControl } from '../SegmentedControl'
import { colors, column, sizes } from '../theme'

/**
 * Of `from` only `failed` decides what is drawn: while a load is still running, the figures appear
 * just as they are handed in. The captions are keys and must differ.
 */
interface ListHeadProps<V> {
  /** What the user should know about his own records, each with its caption. */
  figures: readonly (readonly [caption: string, figure: ReactNode])[]
  /** Where the figures are loaded from: when that has failed, they are not taken for zeros. */
  from?: Loading
  title: string
  /**
   * This and the next two reach the control through the rest object `control`, where each is
   * passed on by name. Another property added to the props would land there too, but go no further
   * by itself.
   */
  segments: readonly Choice<V>[]
  value: V
  onChange: (value: V) => void
}

/** Stands above a list of the user's own records, of which the segments show a part. */
export const ListHead = <V,>({ figures, from, title, ...control }: ListHeadProps<V>) => (
  <View style={styles.head}>
    <View style={column}>
      <View style={styles.figures}>
        {from?.failed && (
          <View style={styles.cell}>
            <Failed onRetry={() => void from.load()} />
          </View>
        )}
        {(from?.failed ? [] : figures).map(([caption, figure], place) => (
          <View key={caption} style={[styles.cell, place > 0 && styles.rule]}>
            <Text style={styles.caption}>{caption}</Text>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.figure}>
              {figure}
            </Text>
          </View>
        ))}
      </View>
      <View style={styles.line}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <View style={styles.control}>
          <SegmentedControl choices={control.segments} value={control.value} onChange={control.onChange} />
        </View>
      </View>
    </View>
  </View>
)

/**
 * The cells share the width evenly: three figures in a row of 360 get 120 each, and a figure too
 * long for its cell is set smaller to stay on one line. The control keeps its 210, so a long title
 * has to make do with the rest.
 */
const styles = StyleSheet.create({
  head: { backgroundColor: colors.card, borderBottomWidth: sizes.hairline, borderColor: colors.line },
  figures: { flexDirection: 'row', paddingTop: sizes.gap },
  cell: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: 4 },
  rule: { borderLeftWidth: sizes.hairline, borderColor: colors.line },
  caption: { fontSize: sizes.small, lineHeight: 18, color: colors.label },
  figure: { fontSize: 26, lineHeight: 34, color: colors.text, fontVariant: ['tabular-nums'] },
  line: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: sizes.edge, paddingVertical: 4 },
  title: { flex: 1, fontSize: sizes.large, fontWeight: '600', color: colors.text },
  control: { width: 210 },
})

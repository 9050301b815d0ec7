import { useEffect, useRef } from 'react'
import { Platform, ScrollView, StyleSheet, Text, View, type ScrollViewInstance } from 'react-native'
import { colors, sizes } from './theme'

const row = 44
const rowsShown = 5

interface WheelProps {
  /** Stands behind every number: 年, 月 … */
  unit: string
  from: number
  to: number
  value: number
  onChange: (value: number) => void
}

/** One column of numbers that stops with one of them in its middle. */
export function Wheel({ unit, from, to, value, onChange }: WheelProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  const shown = useRef(value - from)
  useEffect(() => {
    if (shown.current === value - from) return
    shown.current = value - from
    scroller.current?.scrollTo({ y: shown.current * row, animated: false })
  }, [value, from])

  const turn = (offset: number) => {
    const next = Math.min(to - from, Math.max(0, Math.round(offset / row)))
    if (next === shown.current) return
    shown.current = next
    onChange(from + next)
  }
  return (
    <View style={styles.wheel}>
      <View style={styles.middle} />
      <ScrollView
        ref={scroller}
        aria-label={unit}
        style={Platform.OS === 'web' && snapping.wheel}
        contentContainerStyle={styles.ends}
        showsVerticalScrollIndicator={false}
        snapToInterval={row}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onLayout={() => scroller.current?.scrollTo({ y: shown.current * row, animated: false })}
        onScroll={event => turn(event.nativeEvent.contentOffset.y)}
      >
        {Array.from({ length: to - from + 1 }, (_, index) => (
          <Text
            key={index}
            // a larger one would leave the middle of its row
            allowFontScaling={false}
            // at once: whoever confirms while a wheel still turns would get another number
            onPress={() => onChange(from + index)}
            style={[styles.number, Platform.OS === 'web' && snapping.number, from + index === value && styles.chosen]}
          >
            {from + index}
            {unit}
          </Text>
        ))}
      </ScrollView>
    </View>
  )
}

// browsers stop at a row by styles that phones do not know
const snapping = {
  wheel: { scrollSnapType: 'y mandatory' } as object,
  number: { scrollSnapAlign: 'center' } as object,
}

const styles = StyleSheet.create({
  wheel: { flex: 1, height: row * rowsShown },
  middle: {
    position: 'absolute',
    top: (row * (rowsShown - 1)) / 2,
    height: row,
    left: 2,
    right: 2,
    borderRadius: sizes.radius,
    backgroundColor: colors.page,
  },
  ends: { paddingVertical: (row * (rowsShown - 1)) / 2 },
  number: { height: row, lineHeight: row, textAlign: 'center', fontSize: sizes.large, color: colors.faint },
  chosen: { color: colors.text, fontWeight: '600' },
})

import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { touchedAt } from '../../platform/touchedAt'
import { Circle, G, Path, Svg, SvgText } from '../../platform/svg'
import { colors } from '../theme'
import { NoData } from './ChartCard'
import { piece } from './geometry'
import { brief, short } from './numbers'

export interface PieSlice {
  label?: string | null
  value?: number | null
}

// prettier-ignore
const sliceColors = [
  '#1890ff', '#52c41a', '#13c2c2', '#722ed1', '#FF8C9D', '#333', '#fa541c', '#13c2c2', '#F5222D',
  '#faad14', '#2f54eb', '#a0d911', '#eb2f96', '#8c8c8c',
]
const pulledOut = 8
/** Where the first slice begins. */
const turn = 0.125

/** Where each slice begins and ends, as parts of the whole turn. */
export const slicesOf = (data: readonly PieSlice[]) => {
  const values = data.map(({ value }) => Math.max(value ?? 0, 0))
  const sum = values.reduce((total, value) => total + value, 0)
  let reached = 0
  return values.map((value, index) => {
    const from = reached
    reached += sum && value / sum
    return {
      name: data[index].label || '未分类',
      color: sliceColors[index % sliceColors.length],
      value,
      share: reached - from,
      from,
      to: reached,
    }
  })
}

/** The shares of a whole. A touch on a slice or on its name pulls it out. */
export function PercentPieChart({ chartData }: { chartData: readonly PieSlice[] }) {
  const [size, setSize] = useState({ width: 0, height: 0 })
  const [chosen, setChosen] = useState<number | undefined>(2)
  const slices = slicesOf(chartData)
  const radius = Math.min(size.height, size.width * 0.52) / 2 - pulledOut
  const middle = radius + pulledOut
  if (!slices.some(({ share }) => share > 0)) return <NoData />

  const choose = (index: number) => setChosen(index === chosen ? undefined : index)
  const touch = ({ x, y }: { x: number; y: number }) => {
    const angle = (Math.atan2(x - middle, middle - y) / (2 * Math.PI) - turn + 2) % 1
    if (Math.hypot(x - middle, y - middle) <= middle)
      choose(slices.findIndex(({ from, to }) => angle >= from && angle < to))
  }
  return (
    <View style={styles.row} onLayout={event => setSize(event.nativeEvent.layout)}>
      {radius > 0 && (
        <View
          accessible
          role="img"
          aria-label={slices.map(({ name, share }) => `${name} ${brief(share * 100)}%`).join('；')}
        >
          <Svg width={2 * middle} height={2 * middle}>
            <G transform={`translate(${middle},${middle})`}>
              {slices.map(({ from, to, share, color }, index) => {
                if (!share) return null
                const half = 2 * Math.PI * ((from + to) / 2 + turn)
                const out = index === chosen && share < 1 ? pulledOut - 1 : 0
                const [x, y] = [Math.sin(half), -Math.cos(half)]
                const text = `${brief(share * 100)}%`
                return (
                  <G key={index} transform={`translate(${x * out},${y * out})`}>
                    <Path
                      d={piece(from + turn, to + turn, radius * 0.42, radius)}
                      fill={color}
                      stroke="#fff"
                      strokeWidth={share < 1 ? 2 : 0}
                    />
                    {share > 0.06 && (
                      <SvgText
                        x={x * radius * 0.72}
                        y={y * radius * 0.72 + 4}
                        fontSize={share > 0.1 ? 13 : 10}
                        fill="#fff"
                        textAnchor="middle"
                      >
                        {text}
                      </SvgText>
                    )}
                  </G>
                )
              })}
              <Circle cx={0} cy={0} r={radius * 0.42} fill="#f0f0f0" fillOpacity={0.55} />
            </G>
          </Svg>
          <Pressable
            aria-hidden
            tabIndex={-1}
            style={StyleSheet.absoluteFill}
            onPress={event => touch(touchedAt(event))}
          />
        </View>
      )}
      <ScrollView nestedScrollEnabled style={styles.legend} contentContainerStyle={styles.entries}>
        {slices.map(({ name, color, value }, index) => (
          <Pressable key={index} onPress={() => choose(index)} style={styles.entry}>
            <View style={[styles.dot, { backgroundColor: color }]} />
            <Text numberOfLines={2} style={[styles.name, index === chosen && styles.chosen]}>
              {name}
            </Text>
            <Text style={[styles.value, index === chosen && styles.chosen]}>{short(value)}</Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  legend: { flex: 1, alignSelf: 'stretch' },
  entries: { flexGrow: 1, justifyContent: 'center' },
  entry: { flexDirection: 'row', alignItems: 'center', minHeight: 24, gap: 6 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  name: { flex: 1, fontSize: 12, lineHeight: 16, color: colors.label },
  value: { fontSize: 12, color: colors.faint, fontVariant: ['tabular-nums'] },
  chosen: { color: colors.text, fontWeight: '600' },
})

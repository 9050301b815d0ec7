import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { Circle, G, Path, SvgText } from '../../platform/svg'
import { numberOf } from '../../records/fields'
import { boxed, colors, pressed, sizes, useGrowth } from '../theme'
import { NoData } from './ChartCard'
import { Drawing, Room } from './Drawing'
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
/** Part of the radius. */
const hole = 0.4
/** Enough for a product's name on one line. */
const legendRoom = 174
const leastRing = 90
/** Where the first slice begins. */
const turn = 0.125

/** The largest first: where each slice begins and ends, as parts of the whole turn. */
export const slicesOf = (data: readonly PieSlice[]) => {
  const slices = data
    .map(({ label, value }) => ({ label, value: Math.max(numberOf(value) ?? 0, 0) }))
    .sort((a, b) => b.value - a.value)
  const sum = slices.reduce((total, { value }) => total + value, 0)
  let reached = 0
  return slices.map(({ label, value }, index) => {
    const from = reached
    reached += sum && value / sum
    return {
      name: label || '未分类',
      color: sliceColors[index % sliceColors.length],
      value,
      share: reached - from,
      from,
      to: reached,
    }
  })
}

const percentOf = (share: number) => `${brief(share * 100)}%`

/** The shares of a whole. A touch on a slice or on its name pulls it out. */
export function PercentPieChart({ chartData }: { chartData: readonly PieSlice[] }) {
  const [chosen, setChosen] = useState<number | undefined>(2)
  const growth = useGrowth()
  const slices = slicesOf(chartData)
  if (!slices.some(({ share }) => share > 0)) return <NoData />

  const choose = (index: number) => setChosen(index === chosen ? undefined : index)
  return (
    <Room>
      {({ width, height }) => (
        <View style={styles.row}>
          <Ring
            size={Math.min(height, Math.max(leastRing, width - legendRoom * growth))}
            slices={slices}
            chosen={chosen}
            onChoose={choose}
          />
          <Names height={height} least={32 * growth} slices={slices} chosen={chosen} onChoose={choose} />
        </View>
      )}
    </Room>
  )
}

interface SlicesProps {
  slices: ReturnType<typeof slicesOf>
  chosen?: number
  onChoose: (index: number) => void
}

/** Of many names only those in sight and some around them are drawn. */
function Names({ height, least, slices, chosen, onChoose }: SlicesProps & { height: number; least: number }) {
  const [first, setFirst] = useState(0)
  // as high as a thumb needs, or a little less where all of them fit then
  const step = Math.max(least, Math.min(sizes.touch, Math.floor(height / slices.length)))
  const inSight = Math.ceil(height / step)
  const start = Math.max(0, Math.min(first, slices.length - inSight) - around)
  return (
    <ScrollView
      nestedScrollEnabled
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }) => setFirst(Math.floor(nativeEvent.contentOffset.y / step))}
      style={styles.legend}
      contentContainerStyle={styles.entries}
    >
      <View style={{ height: step * slices.length, paddingTop: step * start }}>
        {slices.slice(start, start + inSight + 2 * around).map(({ name, color, value, share }, place) => {
          const index = start + place
          return (
            <Pressable
              key={index}
              role="button"
              onPress={() => onChoose(index)}
              style={state => [styles.entry, { height: step }, pressed(state)]}
            >
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Text {...boxed} numberOfLines={2} style={[styles.name, index === chosen && styles.chosen]}>
                {name}
              </Text>
              <View>
                <Text {...boxed} style={[styles.share, index === chosen && styles.chosen]}>
                  {percentOf(share)}
                </Text>
                <Text {...boxed} style={styles.value}>
                  {short(Math.round(value) || value)}
                </Text>
              </View>
            </Pressable>
          )
        })}
      </View>
    </ScrollView>
  )
}
const around = 10

interface RingProps extends SlicesProps {
  size: number
}

function Ring({ size, slices, chosen, onChoose }: RingProps) {
  const middle = size / 2
  const radius = middle - pulledOut
  // as large as a share has room for between the hole and the edge
  const fontSize = Math.min(14, Math.floor((radius * (1 - hole)) / 3.1))
  return (
    <Drawing
      width={size}
      height={size}
      label={slices.map(({ name, share }) => `${name} ${percentOf(share)}`).join('；')}
      onTouch={({ x, y }) => {
        const angle = (Math.atan2(x - middle, middle - y) / (2 * Math.PI) - turn + 2) % 1
        if (Math.hypot(x - middle, y - middle) <= middle)
          onChoose(slices.findIndex(({ from, to }) => angle >= from && angle < to))
      }}
    >
      <G transform={`translate(${middle},${middle})`}>
        {slices.map(({ from, to, share, color }, index) => {
          if (!share) return null
          const half = 2 * Math.PI * ((from + to) / 2 + turn)
          const out = index === chosen && share < 1 ? pulledOut - 1 : 0
          const [x, y] = [Math.sin(half), -Math.cos(half)]
          const ownSize = share > 0.1 ? fontSize : fontSize * 0.8
          return (
            <G key={index} transform={`translate(${x * out},${y * out})`}>
              <Path
                d={piece(from + turn, to + turn, radius * hole, radius)}
                fill={color}
                stroke="#fff"
                // an edge that is as wide as the slice would leave nothing of it
                strokeWidth={share < 1 ? Math.min(2, (2 * Math.PI * radius * share) / 8) : 0}
              />
              {share > 0.06 && ownSize >= 9 && (
                <SvgText
                  x={x * radius * 0.7}
                  y={y * radius * 0.7 + 4}
                  fontSize={ownSize}
                  fill="#fff"
                  textAnchor="middle"
                >
                  {percentOf(share)}
                </SvgText>
              )}
            </G>
          )
        })}
        <Circle cx={0} cy={0} r={radius * hole} fill="#f0f0f0" />
      </G>
    </Drawing>
  )
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
  legend: { flex: 1, maxWidth: 320, alignSelf: 'stretch' },
  entries: { flexGrow: 1, justifyContent: 'center' },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  name: { flex: 1, fontSize: sizes.tiny, lineHeight: 16, color: colors.label },
  share: { fontSize: sizes.tiny, lineHeight: 16, color: colors.label, textAlign: 'right' },
  value: { fontSize: 10, lineHeight: 13, color: colors.faint, textAlign: 'right' },
  chosen: { color: colors.text, fontWeight: '600' },
})

import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View, type ScrollViewInstance } from 'react-native'
import { dragWithMouse } from '../../platform/mouseDrag'
import { touchedAt } from '../../platform/touchedAt'
import { G, Line, Svg, SvgText } from '../../platform/svg'
import { captions, range, textWidth, ticks } from './geometry'
import { palette } from './look'
import { percent, short } from './numbers'

export interface Limit {
  value: number
  label: string
  color: string
  labelColor?: string
  dashed?: boolean
}

/** Where a category and a value lie on the drawing. */
export interface Area {
  /** The width of one category. */
  step: number
  x: (index: number) => number
  y: (value: number) => number
  /** The height of a share from 0 to 1 on the axis at the right. */
  share: (value: number) => number
  /** Where the names of the categories begin. */
  floor: number
  /** Whether a category keeps its text where only every so many-th has room. */
  isShown: (index: number, every: number) => boolean
  /** The category that the user has touched. */
  marked?: number
}

interface PlotProps {
  labels: readonly string[]
  /** For each category the values that have to find room. */
  reach: readonly (readonly number[])[]
  /** What the marker says about a category. */
  tell: (index: number) => readonly string[]
  /** The categories in view; the others are dragged in from the side. */
  inView: number
  /** Begins with the last categories in view: those of a trend are the news. */
  latest?: boolean
  limits?: readonly Limit[]
  /** Without zero the heights use all the room for the differences. */
  withZero?: boolean
  /** The heights follow the categories in view. */
  follows?: boolean
  /** Labels the heights at the left, at least this far apart. */
  leftSteps?: number
  /** Labels the shares at the right. */
  rightShares?: boolean
  /** The bars and curves, below the limit lines. */
  children: (area: Area) => ReactNode
  /** What stands above the lines. */
  figures?: (area: Area) => ReactNode
}

const top = 22

/**
 * Categories side by side with room to draw on. It fills the height that it is given. The user drags it
 * sideways while the page stays free to scroll, and touches a category for its figures.
 */
export function Plot(props: PlotProps) {
  const [size, setSize] = useState<{ width: number; height: number }>()
  return (
    <View style={styles.fill} onLayout={event => setSize(event.nativeEvent.layout)}>
      {size && size.width > 0 && size.height > 0 && <Drawing {...props} {...size} />}
    </View>
  )
}

function Drawing(props: PlotProps & { width: number; height: number }) {
  const { labels, reach, tell, inView, latest = false, limits = [], children, figures } = props
  const { width, height, leftSteps, rightShares = false, withZero = true, follows = false } = props
  const scroller = useRef<ScrollViewInstance>(null)
  const [first, setFirst] = useState(latest ? Math.max(0, labels.length - inView) : 0)
  const [touched, setTouched] = useState<{ index: number; of: string }>()
  const of = labels.join()
  const marked = touched?.of === of ? touched.index : undefined

  const limitValues = limits.map(({ value }) => value)
  const whole = range([...reach.flat(), ...limitValues], withZero)
  const [low, high] = follows ? range([...reach.slice(first, first + inView + 1).flat(), ...limitValues]) : whole

  const ticksUpTo = (value: number) =>
    leftSteps === undefined ? [] : ticks(value, Math.floor((height - 60) / 24), leftSteps)
  const leftRoom = Math.max(0, ...ticksUpTo(whole[1]).map(tick => textWidth(short(tick), 10) + 6))
  const limitRoom = Math.max(0, ...limits.map(({ label }) => (label ? textWidth(label, 9) + 6 : 0)))
  const room = width - leftRoom - (rightShares ? 32 : limitRoom)
  const step = room / Math.min(inView, Math.max(labels.length, 1))
  const full = step * labels.length
  const isLong = full > room + 1

  const names = captions(labels, step)
  const floor = height - Math.max(1, ...names.lines.map(lines => lines.length)) * 12 - 8
  // figures below their points need room there
  const bottom = floor - (low < 0 || !withZero ? 16 : 0)
  const y = (value: number) => bottom - ((value - low) / (high - low)) * (bottom - top)
  const share = (value: number) => bottom - value * (bottom - top)
  const x = (index: number) => (index + 0.5) * step
  const isShown = (index: number, every: number) => (latest ? labels.length - 1 - index : index) % every === 0
  const area: Area = { step, x, y, share, floor, isShown, marked }

  useLayoutEffect(() => {
    scroller.current?.scrollTo({ x: latest ? full - room : 0, animated: false })
  }, [latest, full, room])
  useEffect(() => (isLong && scroller.current ? dragWithMouse(scroller.current) : undefined), [isLong])

  return (
    <>
      <Svg width={width} height={height}>
        {ticksUpTo(high).map(tick => (
          <G key={tick}>
            <Line x1={leftRoom} x2={leftRoom + room} y1={y(tick)} y2={y(tick)} stroke={palette.grid} />
            <SvgText x={leftRoom - 4} y={y(tick) + 3.5} fontSize={10} fill={palette.label} textAnchor="end">
              {short(tick)}
            </SvgText>
          </G>
        ))}
        {(rightShares ? ticks(1, 5) : []).map(tick => (
          <SvgText key={tick} x={width} y={share(tick) + 3.5} fontSize={10} fill={palette.label} textAnchor="end">
            {percent(tick)}
          </SvgText>
        ))}
        <LimitLines limits={limits} y={y} from={leftRoom + room} to={width} />
        <LimitLabels limits={limits} y={y} x={width} />
        {low <= 0 && <Line x1={leftRoom} x2={leftRoom + room} y1={y(0)} y2={y(0)} stroke={palette.axis} />}
      </Svg>
      <ScrollView
        ref={scroller}
        horizontal
        // without this an Android swiper around the chart would take the drag
        nestedScrollEnabled
        bounces={false}
        scrollEnabled={isLong}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={event => follows && setFirst(Math.round(event.nativeEvent.contentOffset.x / step))}
        style={[styles.scroller, { left: leftRoom, width: room }]}
      >
        <View accessible role="img" aria-label={labels.map((_, index) => tell(index).join(' ')).join('；')}>
          <Svg width={full} height={height}>
            {children(area)}
            <LimitLines limits={limits} y={y} from={0} to={full} />
            {figures?.(area)}
            {names.lines.map(
              (lines, index) =>
                isShown(index, names.every) &&
                lines.map((line, row) => (
                  <SvgText
                    key={`${index}-${row}`}
                    x={x(index)}
                    y={floor + 14 + row * 12}
                    fontSize={names.size}
                    fill={palette.label}
                    textAnchor="middle"
                  >
                    {line}
                  </SvgText>
                )),
            )}
          </Svg>
          <Pressable
            aria-hidden
            tabIndex={-1}
            style={StyleSheet.absoluteFill}
            onPress={event => {
              const index = Math.floor(touchedAt(event).x / step)
              setTouched(index >= 0 && index < labels.length && index !== marked ? { index, of } : undefined)
            }}
          />
          {marked !== undefined && (
            <Marker
              lines={tell(marked)}
              x={x(marked)}
              y={Math.min(...reach[marked].map(y))}
              width={full}
              height={height}
            />
          )}
        </View>
      </ScrollView>
    </>
  )
}
interface LimitsProps {
  limits: readonly Limit[]
  y: (value: number) => number
}

const LimitLines = ({ limits, y, from, to }: LimitsProps & { from: number; to: number }) =>
  limits.map(({ value, label, color, dashed }) => (
    <Line
      key={label}
      x1={from}
      x2={to}
      y1={y(value)}
      y2={y(value)}
      stroke={color}
      strokeDasharray={dashed ? '6 5' : undefined}
    />
  ))

/** Each above the end of its line; where two lines lie close together, the lower one's goes below. */
const LimitLabels = ({ limits, y, x }: LimitsProps & { x: number }) =>
  limits.map(({ value, label, color, labelColor = color }, index) => {
    const isCrowded = limits.some((other, place) => {
      const distance = y(value) - y(other.value)
      return place !== index && distance < 11 && (distance || index - place) > 0
    })
    return (
      <SvgText key={label} x={x} y={y(value) + (isCrowded ? 10 : -3)} fontSize={9} fill={labelColor} textAnchor="end">
        {label}
      </SvgText>
    )
  })

interface MarkerProps {
  lines: readonly string[]
  x: number
  y: number
  width: number
  height: number
}

function Marker({ lines, x, y, width, height }: MarkerProps) {
  const ownWidth = Math.max(...lines.map(line => textWidth(line, 14))) + 20
  const ownHeight = lines.length * 19 + 10
  const left = Math.max(0, Math.min(x - ownWidth / 2, width - ownWidth))
  const above = y - ownHeight - 8
  return (
    <View
      style={[
        styles.marker,
        styles.untouchable,
        { left, top: above >= 0 ? above : Math.min(y + 8, height - ownHeight), width: ownWidth },
      ]}
    >
      {lines.map((line, index) => (
        <Text key={index} numberOfLines={1} style={styles.markerText}>
          {line}
        </Text>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  scroller: { position: 'absolute', top: 0, bottom: 0 },
  untouchable: { pointerEvents: 'none' },
  marker: {
    position: 'absolute',
    alignItems: 'center',
    paddingVertical: 5,
    borderRadius: 6,
    backgroundColor: 'rgba(0, 0, 0, 0.82)',
  },
  markerText: { color: '#fff', fontSize: 14, lineHeight: 19 },
})

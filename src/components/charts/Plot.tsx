import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View, type ScrollViewInstance } from 'react-native'
import { dragWithMouse } from '../../platform/mouseDrag'
import { touchedAt } from '../../platform/touchedAt'
import { G, Line, Svg, SvgText } from '../../platform/svg'
import { textWidth } from './geometry'
import { layOut, type Area, type LayoutOptions, type Limit } from './layout'
import { percent, short } from './numbers'
import { palette } from './palette'

interface PlotProps extends LayoutOptions {
  /** What the marker says about a category. */
  tell: (index: number) => readonly string[]
  /** The bars and curves, below the limit lines. */
  children: (area: Area) => ReactNode
  /** What stands above the lines. */
  figures?: (area: Area) => ReactNode
}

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

function Drawing({
  width,
  height,
  tell,
  children,
  figures,
  ...options
}: PlotProps & { width: number; height: number }) {
  const { labels, reach, inView, latest = false, limits = [], follows = false } = options
  const scroller = useRef<ScrollViewInstance>(null)
  const [first, setFirst] = useState(latest ? Math.max(0, labels.length - inView) : 0)
  const [touched, setTouched] = useState<{ index: number; of: string }>()
  const of = labels.join()
  const marked = touched?.of === of ? touched.index : undefined

  const {
    area: places,
    left,
    room,
    full,
    names,
    leftTicks,
    rightTicks,
    hasZero,
  } = layOut(options, width, height, first)
  const area = { ...places, marked }
  const { step, x, y, share } = area
  const isLong = full > room + 1

  useLayoutEffect(() => {
    scroller.current?.scrollTo({ x: latest ? full - room : 0, animated: false })
  }, [latest, full, room])
  useEffect(() => (isLong && scroller.current ? dragWithMouse(scroller.current) : undefined), [isLong])

  return (
    <>
      <Svg width={width} height={height}>
        {leftTicks.map(tick => (
          <G key={tick}>
            <Line x1={left} x2={left + room} y1={y(tick)} y2={y(tick)} stroke={palette.grid} />
            <SvgText x={left - 4} y={y(tick) + 3.5} fontSize={10} fill={palette.label} textAnchor="end">
              {short(tick)}
            </SvgText>
          </G>
        ))}
        {rightTicks.map(tick => (
          <SvgText key={tick} x={width} y={share(tick) + 3.5} fontSize={10} fill={palette.label} textAnchor="end">
            {percent(tick)}
          </SvgText>
        ))}
        <LimitLines limits={limits} y={y} from={left + room} to={width} />
        <LimitLabels limits={limits} y={y} x={width} />
        {hasZero && <Line x1={left} x2={left + room} y1={y(0)} y2={y(0)} stroke={palette.axis} />}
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
        // phones take it before the drawing is laid out, when they cannot scroll yet
        contentOffset={{ x: latest ? full - room : 0, y: 0 }}
        onScroll={event => follows && setFirst(Math.round(event.nativeEvent.contentOffset.x / step))}
        style={[styles.scroller, { left, width: room }]}
      >
        <View accessible role="img" aria-label={labels.map((_, index) => tell(index).join(' ')).join('；')}>
          <Svg width={full} height={height}>
            {children(area)}
            <LimitLines limits={limits} y={y} from={0} to={full} />
            {figures?.(area)}
            {names.map((name, index) => (
              <SvgText key={index} x={name.x} y={name.y} fontSize={name.size} fill={palette.label} textAnchor="middle">
                {name.text}
              </SvgText>
            ))}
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
              y={Math.min(area.floor, ...reach[marked].map(y))}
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
  limits.map(({ value, color, dashed }, index) => (
    <Line
      key={index}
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
      <SvgText key={index} x={x} y={y(value) + (isCrowded ? 10 : -3)} fontSize={9} fill={labelColor} textAnchor="end">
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

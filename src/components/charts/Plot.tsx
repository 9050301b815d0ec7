import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, Text, View, type ScrollViewInstance } from 'react-native'
import { dragWithMouse } from '../../platform/mouseDrag'
import { G, Line, Svg, SvgText } from '../../platform/svg'
import { NoData } from './ChartCard'
import { Drawing, Room, type Size } from './Drawing'
import { textWidth } from '../textWidth'
import { layOut, type Area, type LayoutOptions } from './layout'
import { Legend, type LegendEntry } from './Legend'
import { percent, round } from './numbers'
import { palette } from './palette'
import { boxed, sizes, useGrowth } from '../theme'

/** A line across all categories. */
export interface Limit extends LegendEntry {
  value: number
}

interface PlotProps extends LayoutOptions {
  legend?: readonly LegendEntry[]
  /**
   * They join the legend: at the ends of their lines the names would run into the figures. Without room among the
   * heights, as that for the target of a year beside the values of its days, a limit stands there alone.
   */
  limits?: readonly Limit[]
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
export const Plot = ({ legend = [], ...props }: PlotProps) => {
  const entries = [...legend, ...(props.limits ?? []).filter(({ name }) => name)]
  if (!props.reach.some(values => values.length)) return <NoData />
  return (
    <View style={styles.fill}>
      {entries.length > 0 && <Legend entries={entries} />}
      <Room>{size => <Categories {...props} {...size} />}</Room>
    </View>
  )
}

function Categories({ width, height, tell, children, figures, ...options }: Omit<PlotProps, 'legend'> & Size) {
  const { labels, reach, inView, latest = false, limits = [], follows = false } = options
  const scroller = useRef<ScrollViewInstance>(null)
  const [first, setFirst] = useState(latest ? Math.max(0, labels.length - inView) : 0)
  const offset = useRef(0)
  const [touched, setTouched] = useState<{ index: number; from: number; of: string }>()
  const of = labels.join()
  const mark = touched?.of === of ? touched : undefined

  const { left, room, full, names, leftTicks, rightTicks, hasZero, ...rest } = layOut(options, width, height, first)
  const area = { ...rest.area, marked: mark?.index }
  const { step, x, y, share } = area
  const isLong = full > room + 1
  const isInView = ({ value }: Limit) => y(value) >= 0 && y(value) <= area.floor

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
              {round(tick)}
            </SvgText>
          </G>
        ))}
        {rightTicks.map(tick => (
          <SvgText key={tick} x={width} y={share(tick) + 3.5} fontSize={10} fill={palette.label} textAnchor="end">
            {percent(tick)}
          </SvgText>
        ))}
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
        onScroll={event => {
          offset.current = event.nativeEvent.contentOffset.x
          if (follows) setFirst(Math.round(offset.current / step))
        }}
        style={[styles.scroller, { left, width: room }]}
      >
        <Drawing
          width={full}
          height={height}
          label={labels.map((_, index) => tell(index).join(' ')).join('；')}
          onTouch={at => {
            const index = Math.floor(at.x / step)
            const isNew = index >= 0 && index < labels.length && index !== mark?.index
            setTouched(isNew ? { index, from: offset.current, of } : undefined)
          }}
        >
          {children(area)}
          {limits.filter(isInView).map(({ value, color, line }, index) => (
            <Line
              key={index}
              x1={0}
              x2={full}
              y1={y(value)}
              y2={y(value)}
              stroke={color}
              strokeDasharray={line === 'dashed' ? '10 6' : undefined}
            />
          ))}
          {figures?.(area)}
          {names.map((name, index) => (
            <SvgText key={index} x={name.x} y={name.y} fontSize={name.size} fill={palette.label} textAnchor="middle">
              {name.text}
            </SvgText>
          ))}
        </Drawing>
        {mark && (
          <Marker
            lines={tell(mark.index)}
            x={x(mark.index)}
            y={Math.min(area.floor, ...reach[mark.index].map(y))}
            from={mark.from}
            width={room}
            height={height}
          />
        )}
      </ScrollView>
    </>
  )
}

interface MarkerProps {
  lines: readonly string[]
  x: number
  y: number
  /** The part in view, where it has to stay. */
  from: number
  width: number
  height: number
}

const markerText = { size: 14, lineHeight: 19 }

function Marker({ lines, x, y, from, width, height }: MarkerProps) {
  const growth = useGrowth()
  const lineHeight = markerText.lineHeight * growth
  const shown = lines.slice(0, Math.floor((height - 10) / lineHeight))
  const ownWidth = Math.max(...shown.map(line => textWidth(line, markerText.size * growth))) + 20
  const ownHeight = shown.length * lineHeight + 10
  const left = Math.max(from, Math.min(x - ownWidth / 2, from + width - ownWidth))
  const above = y - ownHeight - 8
  return (
    <View
      style={[
        styles.marker,
        styles.untouchable,
        { left, top: above >= 0 ? above : Math.min(y + 8, height - ownHeight), width: ownWidth },
      ]}
    >
      {shown.map((line, index) => (
        <Text key={index} {...boxed} numberOfLines={1} style={styles.markerText}>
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
    borderRadius: sizes.smallRadius,
    backgroundColor: 'rgba(0, 0, 0, 0.9)',
  },
  markerText: { color: '#fff', fontSize: markerText.size, lineHeight: markerText.lineHeight },
})

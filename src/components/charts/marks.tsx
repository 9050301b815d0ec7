import { useId } from 'react'
import { Circle, Defs, G, LinearGradient, Path, Stop, SvgText } from '../../platform/svg'
import { bar, curve, fit, type Point } from './geometry'
import { palette } from './palette'
import type { Area } from './layout'

/** One number, or the parts of a bar from the ground up. */
export type Height = number | readonly number[]

interface BarsProps {
  area: Area
  heights: readonly Height[]
  /** The colours of the parts of a bar. */
  colors: readonly string[]
  /** Part of a category's width. */
  thick?: number
  /** Which of several bars side by side these are. */
  place?: readonly [index: number, of: number]
}

/** One of few categories does not grow into a wall. */
const widest = 44

export function Bars({ area, heights, colors, thick = 0.7, place: [index, count] = [0, 1] }: BarsProps) {
  const all = Math.min(area.step * thick, widest * count)
  const width = all / count
  return heights.map((height, category) => {
    const left = area.x(category) - all / 2 + index * width
    let reached = 0
    const parts = [height].flat()
    return parts.map((part, layer) => {
      const from = reached
      reached += part
      if (!part) return null
      // in a group the colours tell the series
      const color = area.marked === category && count === 1 ? palette.marked : colors[layer % colors.length]
      return (
        <Path
          key={`${category}-${layer}`}
          d={bar(
            left,
            width - (count > 1 ? 1 : 0),
            area.y(from),
            area.y(reached),
            !parts.slice(layer + 1).some(Boolean),
          )}
          fill={color}
        />
      )
    })
  })
}

interface ValuesProps {
  area: Area
  values: readonly (number | undefined)[]
  /** How a value is written: the next form is taken where the one before it does not fit. */
  forms: readonly ((value: number) => string)[]
  /** The values belong to a curve. */
  valleys?: boolean
}

/** The figures at their bars or points, with a white rim against lines that cross them. */
export function Values({ area, values, forms, valleys = false }: ValuesProps) {
  const { texts, size, every } = fit(
    forms.map(form => values.map(value => (value === undefined ? '' : form(value)))),
    area.step,
  )
  return values.map((value, index) => {
    if (value === undefined || !area.isShown(index, every)) return null
    // in a valley of a curve the room is below
    const neighbours = [values[index - 1], values[index + 1]]
    const isValley = valleys && values.length > 1 && neighbours.every(other => other === undefined || other > value)
    const below = area.y(value) + size + 6
    const place = {
      x: area.middle(index, texts[index], size),
      y: value < 0 || (isValley && below <= area.floor) ? below : area.y(value) - 7,
      fontSize: size,
      textAnchor: 'middle',
    } as const
    return (
      <G key={index}>
        <SvgText {...place} fill="#fff" stroke="#fff" strokeWidth={3} strokeLinejoin="round">
          {texts[index]}
        </SvgText>
        <SvgText {...place} fill={palette.grey}>
          {texts[index]}
        </SvgText>
      </G>
    )
  })
}

interface CurveLineProps {
  area: Area
  values: readonly (number | undefined)[]
  color: string
  /** The ground below the curve, and how strong its colour is at the top. */
  ground?: readonly [color: string, strength: number]
  dots?: string
  /** The height of a value: that of the axis at the left unless another is given. */
  y?: (value: number) => number
}

export function CurveLine({ area, values, color, ground, dots, y = area.y }: CurveLineProps) {
  const shade = useId().replace(/\W/g, '')
  const points = values.flatMap((value, index): Point[] => (value === undefined ? [] : [[area.x(index), y(value)]]))
  if (!points.length) return null
  const [[x, height]] = points
  const half = Math.min(area.step * 0.3, widest / 2)
  // a single point stands on a ledge of its own
  const way: Point[] =
    points.length > 1
      ? points
      : [
          [x - half, height],
          [x + half, height],
        ]
  const line = curve(way)
  return (
    <G>
      {ground && (
        <>
          <Defs>
            <LinearGradient id={shade} x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={ground[0]} stopOpacity={ground[1]} />
              <Stop offset="1" stopColor={ground[0]} stopOpacity={0.05} />
            </LinearGradient>
          </Defs>
          <Path d={`${line}V${area.ground}H${way[0][0]}Z`} fill={`url(#${shade})`} />
        </>
      )}
      <Path d={line} fill="none" stroke={color} strokeWidth={2} strokeLinecap="round" />
      {dots &&
        points.map(([cx, cy]) => (
          <Circle
            key={cx}
            cx={cx}
            cy={cy}
            r={4}
            fill="#fff"
            stroke={area.marked !== undefined && cx === area.x(area.marked) ? palette.red : dots}
            strokeWidth={2}
          />
        ))}
    </G>
  )
}

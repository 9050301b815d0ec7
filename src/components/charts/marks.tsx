import { useId } from 'react'
import { Circle, Defs, G, LinearGradient, Path, Stop, SvgText } from '../../platform/svg'
import { numberOf } from '../../records/fields'
import { bar, curve, fit, type Point } from './geometry'
import { palette } from './palette'
import type { Area } from './layout'

/** One number, or the parts of a bar from the ground up; nothing where a category has no figure. */
export type Height = number | readonly number[] | undefined

/** Where the parts of a bar begin and end: none when nothing in it is a number. */
export const partsOf = (height: Height) => {
  const sizes = [height].flat().map(numberOf)
  if (sizes.every(size => size === undefined)) return []
  let reached = 0
  return sizes.map((size = 0) => {
    const from = reached
    reached += size
    return { from, to: reached, size }
  })
}

export const reachOf = (height: Height) => partsOf(height).map(({ to }) => to)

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
export const widestBar = 44

export function Bars({ area, heights, colors, thick = 0.7, place: [index, count] = [0, 1] }: BarsProps) {
  const all = Math.min(area.step * thick, widestBar * count)
  const width = all / count
  return heights.map((height, category) => {
    const left = area.x(category) - all / 2 + index * width
    const parts = partsOf(height)
    return parts.map(({ from, to, size }, layer) => {
      if (!size && parts.length > 1) return null
      const [start, end] = [area.y(from), area.y(to)]
      // in a group the colours tell the series
      const color = area.marked === category && count === 1 ? palette.marked : colors[layer % colors.length]
      return (
        <Path
          key={`${category}-${layer}`}
          d={bar(
            left,
            width - (count > 1 ? 1 : 0),
            start,
            // also a zero leaves a trace: it is a figure, not a gap
            Math.abs(start - end) < 1 ? start - 1 : end,
            !parts.slice(layer + 1).some(part => part.size),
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
  /** They stand in the line below the drawing that the plot keeps for them. */
  below?: boolean
}

/** The figures at their bars or points, with a white rim against lines that cross them. */
export function Values({ area, values, forms, valleys = false, below = false }: ValuesProps) {
  const { texts, size, every } = fit(
    forms.map(form => values.map(value => (value === undefined ? '' : form(value)))),
    area.step,
  )
  return values.map((value, index) => {
    if (value === undefined || !area.isShown(index, every)) return null
    // in a valley of a curve the room is below
    const neighbours = [values[index - 1], values[index + 1]]
    const isValley = valleys && values.length > 1 && neighbours.every(other => other === undefined || other > value)
    const under = area.y(value) + size + 6
    const beside = value < 0 || (isValley && under <= area.floor) ? under : area.y(value) - 7
    const place = {
      x: area.middle(index, texts[index], size),
      y: below ? area.floor + 15 : beside,
      fontSize: size,
      textAnchor: 'middle',
    } as const
    return (
      <G key={index}>
        <SvgText {...place} fill="#fff" stroke="#fff" strokeWidth={5} strokeLinejoin="round">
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
  const half = Math.min(area.step * 0.3, widestBar / 2)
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

import { captions, range, textWidth, ticks } from './geometry'
import { short } from './numbers'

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

export interface LayoutOptions {
  labels: readonly string[]
  /** For each category the values that have to find room. */
  reach: readonly (readonly number[])[]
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
}

/** Above the highest value its figure has to stand. */
const top = 22
const lineHeight = 12

/** Divides a drawing between its categories, its heights and their texts. `first` is the first category in view. */
export function layOut(options: LayoutOptions, width: number, height: number, first: number) {
  const { labels, reach, inView, latest, limits = [], withZero = true, follows, leftSteps, rightShares } = options
  const limitValues = limits.map(({ value }) => value)
  const all = range([...reach.flat(), ...limitValues], withZero)
  const [low, high] = follows ? range([...reach.slice(first, first + inView + 1).flat(), ...limitValues]) : all

  const ticksUpTo = (value: number) =>
    leftSteps === undefined ? [] : ticks(value, Math.floor((height - 60) / 24), leftSteps)
  const left = Math.max(0, ...ticksUpTo(all[1]).map(tick => textWidth(short(tick), 10) + 6))
  const limitRoom = Math.max(0, ...limits.map(({ label }) => (label ? textWidth(label, 9) + 6 : 0)))
  const room = width - left - (rightShares ? 32 : limitRoom)
  const step = room / Math.min(inView, Math.max(labels.length, 1))

  const names = captions(labels, step)
  const floor = height - Math.max(1, ...names.lines.map(lines => lines.length)) * lineHeight - 8
  // figures below their points need room there
  const bottom = floor - (low < 0 || !withZero ? 16 : 0)
  const area: Area = {
    step,
    x: index => (index + 0.5) * step,
    y: value => bottom - ((value - low) / (high - low)) * (bottom - top),
    share: value => bottom - value * (bottom - top),
    floor,
    isShown: (index, every) => (latest ? labels.length - 1 - index : index) % every === 0,
  }
  return {
    area,
    /** The part in view lies between the texts at the left and at the right. */
    left,
    room,
    /** The width of all categories. */
    full: step * labels.length,
    names: names.lines.flatMap((lines, index) =>
      area.isShown(index, names.every)
        ? lines.map((text, row) => ({ text, size: names.size, x: area.x(index), y: floor + 14 + row * lineHeight }))
        : [],
    ),
    leftTicks: ticksUpTo(high),
    rightTicks: rightShares ? ticks(1, 5) : [],
    hasZero: low <= 0,
  }
}

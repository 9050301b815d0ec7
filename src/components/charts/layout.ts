import { textWidth } from '../textWidth'
import { captions, range, ticks, type Point } from './geometry'
import { round } from './numbers'

/** Where a category and a value lie on the drawing. */
export interface Area {
  /** The width of one category. */
  step: number
  x: (index: number) => number
  /** The middle of a text about a category: at both ends it moves inwards to be seen whole. */
  middle: (index: number, text: string, size: number) => number
  y: (value: number) => number
  /** The height of a share from 0 to 1 on the axis at the right. */
  share: (value: number) => number
  /** The height of zero or, where that is not in view, of the lower end. */
  ground: number
  /** Where the drawing ends and the texts below it begin. */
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
  /** Heights beside those of the categories that have to find room as well. */
  also?: readonly number[]
  /** Without zero the heights use all the room for the differences. */
  withZero?: boolean
  /** The heights follow the categories in view. */
  follows?: boolean
  /** Labels the heights at the left, at least this far apart. */
  leftSteps?: number
  /** Labels the shares at the right. */
  rightShares?: boolean
  /** The figures have a line of their own below the drawing, where no curve runs through them. */
  figuresBelow?: boolean
}

/** Above the highest value, and below the lowest, its figure has to stand. */
const figureRoom = 22
const lineHeight = 13
const figureLine = 17

/** Divides a drawing between its categories, its heights and their texts. `first` is the first category in view. */
export function layOut(options: LayoutOptions, width: number, height: number, first: number) {
  const { labels, reach, inView, latest, also = [], withZero = true, follows, leftSteps, rightShares } = options
  const figuresHeight = options.figuresBelow ? figureLine : 0
  const all = range([...reach.flat(), ...also], withZero)
  const [low, high] = follows ? range([...reach.slice(first, first + inView + 1).flat(), ...also]) : all

  const ticksOf = (heights: Point) =>
    leftSteps === undefined ? [] : ticks(heights, Math.floor((height - 60) / 24), leftSteps)
  const left = Math.max(0, ...ticksOf(all).map(tick => textWidth(round(tick), 10) + 6))
  const room = width - left - (rightShares ? 32 : 0)
  const step = room / Math.min(inView, Math.max(labels.length, 1))

  const names = captions(labels, step)
  const floor = height - figuresHeight - Math.max(1, ...names.lines.map(lines => lines.length)) * lineHeight - 6
  const bottom = floor - (low === 0 ? 0 : figureRoom)
  const full = step * labels.length
  const x = (index: number) => (index + 0.5) * step
  const hasZero = low <= 0
  const y = (value: number) => bottom - ((value - low) / (high - low)) * (bottom - figureRoom)
  const area: Area = {
    step,
    x,
    middle: (index, text, size) => {
      const half = textWidth(text, size) / 2
      return Math.max(half, Math.min(x(index), full - half))
    },
    y,
    share: value => bottom - value * (bottom - figureRoom),
    ground: hasZero ? y(0) : floor,
    floor,
    isShown: (index, every) => (latest ? labels.length - 1 - index : index) % every === 0,
  }
  return {
    area,
    /** The part in view lies between the texts at the left and at the right. */
    left,
    room,
    /** The width of all categories. */
    full,
    names: names.lines.flatMap((lines, index) =>
      area.isShown(index, names.every)
        ? lines.map((text, row) => ({
            text,
            size: names.size,
            x: area.middle(index, text, names.size),
            y: floor + figuresHeight + 15 + row * lineHeight,
          }))
        : [],
    ),
    leftTicks: ticksOf([low, high]),
    rightTicks: rightShares ? ticks([0, 1], 5) : [],
    hasZero,
  }
}

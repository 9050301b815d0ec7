import { textWidth } from '../textWidth'

export type Point = readonly [x: number, y: number]

interface Fitting {
  texts: readonly string[]
  size: number
  /** Only every so many-th text is shown. */
  every: number
}

/**
 * How texts can stand side by side in columns of this width: smaller, then in their next shorter
 * form, and at last not all of them.
 */
export const fit = (forms: readonly (readonly string[])[], width: number, [largest, smallest] = [13, 11]): Fitting => {
  const widest = (texts: readonly string[]) => Math.max(0, ...texts.map(text => textWidth(text, 1)))
  for (const texts of forms) {
    const size = Math.min(largest, Math.floor((width - 2) / widest(texts)))
    if (size >= smallest) return { texts, size, every: 1 }
  }
  const texts = forms[forms.length - 1]
  const needed = (widest(texts) * smallest + 4) / width
  return { texts, size: smallest, every: [2, 5, 10, 20, 50].find(every => every >= needed) ?? Math.ceil(needed) }
}

const wrap = (text: string, width: number, size: number, most: number) => {
  const lines = ['']
  for (const letter of text) {
    const last = lines.length - 1
    if (textWidth(lines[last] + letter, size) <= width) lines[last] += letter
    else if (lines.length < most) lines.push(letter)
    else {
      lines[last] = `${lines[last].slice(0, -1)}…`
      break
    }
  }
  return lines
}

/** The year that all dates begin with is the first thing to leave out. */
const withoutYear = (label: string) => label.replace(/^\d{4}\D(?=.)/, '')

/** How the names of categories stand below columns of this width: names of things break into lines, dates thin out. */
export const captions = (labels: readonly string[], width: number) => {
  const { texts, size, every } = fit([labels, labels.map(withoutYear)], width, [12, 10])
  const isNames = every > 1 && labels.some(label => /[\u4e00-\u9fff]/.test(label))
  return isNames
    ? { lines: labels.map(label => wrap(label, width - 3, 10, 3)), size: 10, every: 1 }
    : { lines: texts.map(text => [text]), size, every }
}

/** The lowest and the highest value that a chart shows. Zero belongs to it, unless the lines would lie flat. */
export const range = (values: readonly number[], withZero = true): Point => {
  const low = Math.min(...values)
  const high = Math.max(...values)
  if (!values.length || (low === 0 && high === 0)) return [0, 1]
  if (withZero || low === high) return [Math.min(0, low), Math.max(0, high)]
  const room = (high - low) / 10
  return [low >= 0 ? Math.max(0, low - room) : low - room, high]
}

/** The round distance at which at most `most` marks stand on such a length, no closer than `least`. */
export const roundStep = (length: number, most: number, least = 0) => {
  const rough = Math.max(length / Math.max(most, 1), least)
  const power = 10 ** Math.floor(Math.log10(rough))
  return [1, 2, 5, 10].map(factor => factor * power).find(size => size >= rough * 0.999) ?? rough
}

/** Round numbers between two values, zero among them where it lies there. */
export const ticks = ([low, high]: Point, most: number, least = 0) => {
  const step = roundStep(high - low, most, least)
  const first = Math.ceil(low / step - 1e-9)
  const last = Math.floor(high / step + 1e-9)
  return Array.from({ length: last - first + 1 }, (_, index) => (first + index) * step)
}

const px = (value: number) => Math.round(value * 10) / 10

/** A curve through all points that never swings beyond its neighbours, so that it shows no value that was not there. */
export const curve = (points: readonly Point[]) => {
  const slopes = points.slice(1).map(([x, y], index) => (y - points[index][1]) / (x - points[index][0]))
  const lean = points.map((_, index) => {
    const [before, after] = [slopes[index - 1], slopes[index]]
    if (before === undefined || after === undefined) return before ?? after ?? 0
    return before * after <= 0 ? 0 : (2 * before * after) / (before + after)
  })
  return points
    .map(([x, y], index) => {
      if (index === 0) return `M${px(x)},${px(y)}`
      const [fromX, fromY] = points[index - 1]
      const third = (x - fromX) / 3
      const handles = [fromX + third, fromY + lean[index - 1] * third, x - third, y - lean[index] * third]
      return `C${handles.map(px).join()},${px(x)},${px(y)}`
    })
    .join('')
}

/** A bar between two heights; its end is rounded unless another part follows. */
export const bar = (left: number, width: number, from: number, to: number, isLast = true) => {
  const round = isLast ? Math.min(3, width / 3, Math.abs(to - from)) : 0
  const inner = to + (from > to ? round : -round)
  const right = left + width
  const corners = `Q${px(left)},${px(to)},${px(left + round)},${px(to)}H${px(right - round)}Q${px(right)},${px(to)},${px(right)},${px(inner)}`
  return `M${px(left)},${px(from)}V${px(inner)}${corners}V${px(from)}Z`
}

/** A piece of a ring around 0,0. Angles are parts of a full turn, clockwise from the top. */
export const piece = (from: number, to: number, inner: number, outer: number) => {
  const at = (turn: number, radius: number) =>
    `${px(radius * Math.sin(2 * Math.PI * turn))},${px(-radius * Math.cos(2 * Math.PI * turn))}`
  const half = (from + to) / 2
  const arc = (radius: number, sweep: 0 | 1, ...turns: number[]) =>
    turns.map(turn => `A${radius},${radius},0,0,${sweep},${at(turn, radius)}`).join('')
  // in two halves: one arc cannot go all the way round
  return `M${at(from, outer)}${arc(outer, 1, half, to)}L${at(to, inner)}${arc(inner, 0, half, from)}Z`
}

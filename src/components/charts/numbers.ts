export type Form = (value: number) => string

/** Halves go up, also where 1.005 is a little less in the machine. */
const rounded = (value: number, digits: number) => {
  const factor = 10 ** digits
  const sum = Math.round(Number((Math.abs(value) * factor).toPrecision(12))) / factor
  return value < 0 && sum > 0 ? -sum : sum
}

const grouped = (text: string) => text.replace(/\B(?=(\d{3})+(?!\d))/g, ',')

/** 1,234.50 */
export const money: Form = value => {
  const [whole, cents] = rounded(value, 2).toFixed(2).split('.')
  return `${grouped(whole)}.${cents}`
}
/** 1,235 */
export const whole: Form = value => grouped(String(rounded(value, 0)))
/** 85% of a share of 0.853 */
export const percent: Form = share => `${whole(share * 100)}%`
/** Little is not nothing: 0.004 keeps its first digit. */
const atMost = (digits: number, value: number) => String(rounded(value, digits) || Number(value.toPrecision(1)))
/** 1235 */
export const digits: Form = value => atMost(0, value)
/** 33.3 or 75: a decimal only where there is one. */
export const brief: Form = value => atMost(1, value)
/** 84.5 or 0.42: below one the first decimal alone would not tell a figure from its target. */
export const fine: Form = value => (Math.abs(value) < 1 ? String(Number(value.toPrecision(2))) : brief(value))

/** A figure as a text, also where there is none. */
export const written = (form: Form, value: number | undefined) => (value === undefined ? '--' : form(value))

const units = [
  [1e8, '亿'],
  [1e4, '万'],
] as const

const inUnits =
  (form: Form): Form =>
  value => {
    const [size, unit] = units.find(([least]) => Math.abs(value) >= least) ?? [1, '']
    return form(value / size) + unit
  }

/** 12.3万 */
export const short = inUnits(value => (Math.abs(value) < 100 ? brief : digits)(value))
/** 12万 */
export const shortest = inUnits(digits)
/** 0.15 or 12万: the round numbers of an axis. */
export const round = inUnits(value => String(Number(value.toPrecision(2))))

import { exact, type Kind } from '../src/records/fields.ts'
import { Refusal } from './refusal.ts'

const local = /^(\d{4})-(\d\d?)(?:-(\d\d?)(?:[ T](\d\d?):(\d\d)(?::(\d\d)(?:\.(\d{1,3})\d*)?)?)?)?$/
const withOffset = /^\d{4}-\d\d-\d\d[ T]\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)$/

/**
 * From the first millisecond that a time text names to the one after the last: a whole day for
 * "2027-01-05", a second for "2027-01-05 08:00:00". Text without an offset is local time.
 */
export const span = (value: unknown): [number, number] | undefined => {
  if (typeof value === 'number') return Number.isFinite(value) ? [value, value + 1] : undefined
  if (typeof value !== 'string') return undefined
  const parts = local.exec(value)
  if (parts) {
    const [year, month, day, hour, minute, second, fraction] = parts.slice(1).map(part => part && Number(part))
    const at = (n: number) => {
      const units = [year, month, day ?? 1, hour ?? 0, minute ?? 0, second ?? 0, fraction ?? 0] as number[]
      const last = [year, month, day, hour, minute, second, fraction].findLastIndex(part => part !== undefined)
      units[last]! += n
      return new Date(units[0]!, units[1]! - 1, units[2], units[3], units[4], units[5], units[6]).getTime()
    }
    const start = new Date(at(0))
    const exists = start.getMonth() + 1 === month && start.getDate() === (day ?? 1)
    return exists ? [at(0), at(1)] : undefined
  }
  const time = withOffset.test(value) ? Date.parse(value) : /^\d{9,}$/.test(value) ? Number(value) : NaN
  return Number.isNaN(time) ? undefined : [time, time + 1]
}

export const toTime = (value: unknown) => (typeof value === 'number' ? value : (span(value)?.[0] ?? NaN))

/** 1 or 0 for the forms in which yes and no travel. */
export const toFlag = (value: unknown) => ({ true: 1, '1': 1, false: 0, '0': 0 })[String(value)]

/** What is stored when a request sends `value` for a field of this kind. */
export const toStored = (kind: Kind, value: unknown, name: string): number | string | boolean | null => {
  if (value === null || value === undefined) return null
  const wrong = () => new Refusal(`字段 ${name} 的值不正确`)
  if (kind === 'text') {
    if (typeof value === 'object') throw wrong()
    return String(value)
  }
  if (value === '') return null
  if (kind === 'flag') {
    const flag = toFlag(value)
    if (flag === undefined) throw wrong()
    return typeof value === 'boolean' ? value : flag
  }
  if (kind === 'number') {
    const number = typeof value === 'object' ? NaN : Number(value)
    if (!Number.isFinite(number)) throw wrong()
    return exact(number)
  }
  if (typeof value !== 'string' && (typeof value !== 'number' || !Number.isFinite(value))) throw wrong()
  if (kind === 'time' && span(value) === undefined) throw wrong()
  return value
}

import { useRef } from 'react'
import { ask } from './ask'
import { shared } from './shared'
import { readRows, type FilterOf, type RowOf, type Source } from '../models'
import type { Id } from '../records/fields'
import { succeeded, type Answer } from '../services/api'

/** A request that adds to a figure of the backend: to a stock, to what came on an order, to a number of records. */
export interface Booking {
  send: () => Promise<Answer | undefined>
  /** The figure as it stands now, or nothing when it cannot be read. */
  read: () => Promise<number | undefined>
  /** What the request adds to it. */
  by: number
  /** Where the figure must stand before; otherwise somebody else has been faster. */
  from?: number
}

/** A request without an answer, and the figure before it: nobody knows yet whether it was carried out. */
type Unanswered = Booking & { before: number }
export interface Memory {
  unanswered?: Unanswered
}

const booked: Answer = { code: 200 }
const same = (a: number, b: number) => Math.abs(a - b) < 1e-6

const wasBooked = async ({ read, before, by, from }: Unanswered) => {
  const now = await read()
  if (now === undefined) return undefined
  if (same(now, before + by)) return true
  if (same(now, before) || from !== undefined) return false
  // others have booked as well, and only who stands there can tell
  const message = `上次提交后没有收到答复，其间数量又有变动：原为 ${before}，现为 ${now}。上次的 ${Math.abs(by)} 是否已经记入？`
  return (await ask({ title: '请核对', message, buttons: ['尚未记入', '已经记入'] })) === 1
}

/**
 * Books once, however often it is pressed. When an answer gets lost, the figure tells at the next press whether the
 * request had arrived.
 */
export const book = async (booking: Booking, memory: Memory): Promise<Answer | undefined> => {
  if (memory.unanswered) {
    const isDone = await wasBooked(memory.unanswered)
    if (isDone === undefined) return undefined
    memory.unanswered = undefined
    if (isDone) return booked
  }
  const before = await booking.read()
  if (before === undefined) return undefined
  if (booking.from !== undefined && before !== booking.from) return { code: 409, msg: '已由他人处理，请刷新' }
  const answer = await booking.send()
  if (answer) return answer
  memory.unanswered = { ...booking, before }
  // often only the way back was cut off
  const now = await booking.read()
  if (now === undefined || !same(now, before + booking.by)) return undefined
  memory.unanswered = undefined
  return booked
}

/** For a form that books what is typed in it. `content` is what the user sees: once it is another, so is the booking. */
export function useBooking() {
  const memory = useRef<Memory & { content?: string }>({})
  return async (content: object, booking: Booking) => {
    const { unanswered, content: last } = memory.current
    const next = JSON.stringify(content)
    if (unanswered && last !== next) {
      const isDone = await wasBooked(unanswered)
      if (isDone === undefined) return undefined
      memory.current.unanswered = undefined
      if (isDone) return '上次提交的内容已经记入，请核对后再提交'
    }
    memory.current.content = next
    return book(booking, memory.current)
  }
}

interface Begun<R> {
  queue: string
  record: R
  done: number
  memory: Memory
}

const begun = new Map<string, Begun<{ id?: Id | null }>>()
const unfinished = shared<readonly Begun<{ id?: Id | null }>[]>([])

/**
 * Books what belongs to one record of a queue, one after the other, and stops at the first refusal. The first booking
 * takes the record out of its queue. What is done is remembered beyond the screen, so that another try, from wherever,
 * books only the rest.
 */
export const bookInTurn = async <R extends { id?: Id | null }>(queue: string, record: R, bookings: Booking[]) => {
  const key = `${queue} ${record.id}`
  const work = begun.get(key) ?? { queue, record, done: 0, memory: {} }
  let answer: Answer | undefined = booked
  while (succeeded(answer) && work.done < bookings.length) {
    answer = await book(bookings[work.done]!, work.memory)
    if (succeeded(answer)) work.done++
  }
  if (!succeeded(answer) && (work.done || work.memory.unanswered)) begun.set(key, work)
  else begun.delete(key)
  unfinished.set([...begun.values()])
  return answer
}

/** The records that have left the queue, or may have, although something of them is still to be booked. */
export const useUnfinished = <R>(queue: string) =>
  unfinished
    .use()
    .filter(work => work.queue === queue)
    .map(work => work.record as R)

/** Reads a figure of some rows. */
export const figure =
  <S extends Source>(of: S, query: FilterOf<S>, count: (rows: RowOf<S>[]) => number) =>
  async () => {
    const rows = await readRows(of, query)
    return rows && Number(count(rows))
  }

export const howMany = (rows: readonly unknown[]) => rows.length
/** What lies at all of these places together. */
export const inStock = (places: readonly { currentInventory?: number | null }[]) =>
  places.reduce((sum, { currentInventory }) => sum + Number(currentInventory ?? 0), 0)

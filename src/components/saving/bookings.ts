import { useRef } from 'react'
import { ask } from '../ask'
import { shared } from '../shared'
import { readRows, type FilterOf, type RowOf, type Source } from '../../models'
import { columnOf, total, type Id } from '../../records/fields'
import { countRows, isStored, succeeded, type Answer, type Basis, type Save } from '../../services/api'
import { outdated } from '../../services/decisions'
import { storage } from '../../services/storage'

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

/** A request that may still have no answer, and the figure before it. From before a restart only the figures are left. */
interface Sent extends Partial<Booking> {
  before: number
}
export interface Memory {
  unanswered?: Sent
}

const booked: Answer = { code: 200 }
const same = (a: number, b: number) => Math.abs(a - b) < 1e-6

const wasBooked = async ({ read, before, by, from }: Booking & Sent) => {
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
 * request had arrived. `keep` is called before anything is sent, for a memory that outlives the app.
 */
export const book = async (booking: Booking, memory: Memory, keep = () => {}): Promise<Answer | undefined> => {
  if (memory.unanswered) {
    const isDone = await wasBooked({ ...booking, ...memory.unanswered })
    if (isDone === undefined) return undefined
    memory.unanswered = undefined
    if (isDone) return booked
  }
  const before = await booking.read()
  if (before === undefined) return undefined
  if (booking.from !== undefined && before !== booking.from) return outdated
  memory.unanswered = { ...booking, before }
  keep()
  const answer = await booking.send()
  if (!answer) {
    // often only the way back was cut off
    const now = await booking.read()
    if (now === undefined || !same(now, before + booking.by)) return undefined
  }
  memory.unanswered = undefined
  return answer ?? booked
}

const running = new Map<string, Promise<unknown>>()

/** Whoever leaves a form while it is sent, opens it again and presses gets the answer to the first press. */
const once = <T>(key: string, work: () => Promise<T>) => {
  const run = (running.get(key) as Promise<T> | undefined) ?? work().finally(() => running.delete(key))
  running.set(key, run)
  return run
}

/** By their content, what forms have sent without an answer: whoever leaves one comes back to try again. */
const lost = new Map<string, Memory>()

const wantsAnother = async () =>
  (await ask({
    title: '请核对',
    message: '同样的内容刚才已经提交过，当时没有收到答复，但已经记入。是否再记一次？',
    buttons: ['不再记入', '再记一次'],
  })) === 1

/** For a form that books what is typed in it. `content` is what the user sees: once it is another, so is the booking. */
export function useBooking() {
  const last = useRef<string>(undefined)
  const send = async (next: string, booking: Booking) => {
    if (last.current !== next)
      for (const sent of [last.current, next]) {
        const unanswered = sent && lost.get(sent)?.unanswered
        if (!unanswered) continue
        const isDone = await wasBooked({ ...booking, ...unanswered })
        if (isDone === undefined) return undefined
        lost.delete(sent)
        if (isDone && sent !== next) return '上次提交的内容已经记入，请核对后再提交'
        if (isDone && !(await wantsAnother())) return booked
      }
    last.current = next
    const memory = lost.get(next) ?? {}
    const answer = await book(booking, memory)
    if (memory.unanswered) lost.set(next, memory)
    else lost.delete(next)
    return answer
  }
  return (content: object, booking: Booking) => {
    const next = JSON.stringify(content)
    return once(next, () => send(next, booking))
  }
}

/** The records that are called the same: what others add meanwhile is mostly called otherwise. */
const namesakes = (body: object) =>
  Object.fromEntries(
    Object.entries(body)
      .filter(([field, value]) => value && /(name|title)$/i.test(field))
      .map(([field, value]) => [`${columnOf(field)}$eq`, value]),
  )

/**
 * Stores a new record once, however often it is pressed; `useForm` does it by itself. For several that are sent as a
 * list in the body, `rows` says how many. `content` is what the user sees of it, without the time of the press.
 *
 *   const store = useSaveOnce(putPbom)
 *   const save = () => store({ lineId, bomData: JSON.stringify(parts.items) }, parts.items.length)
 */
export function useSaveOnce<B extends object>(operation: Save<B>) {
  const book = useBooking()
  const { path } = operation
  return async (body: B, rows = 1, content: object = body, ...restsOn: Basis<B>) => {
    const send = () => operation(body, ...restsOn)
    if (!path || isStored(body)) return send()
    let stored: Awaited<ReturnType<typeof countRows>>
    const read = async () => (stored = await countRows(path, namesakes(body)))?.count
    const answer = await book([path, content], { send, read, by: rows || 1 })
    if (answer === booked) return { ...booked, savedId: stored?.newest }
    return typeof answer === 'string' ? { code: 409, msg: answer } : answer
  }
}

interface Begun<R> {
  queue: string
  record: R
  done: number
  memory: Memory
  /** All figures as they were before the first booking. */
  start?: (number | undefined)[]
  /** Somebody else may have taken the record over while the first booking had no answer, and have booked the rest. */
  isShared?: boolean
}
type Work = Begun<{ id?: Id | null }>

const begun = new Map<string, Work>()
const unfinished = shared<readonly Work[]>([])
const keyOf = ({ queue, record }: Pick<Work, 'queue' | 'record'>) => `${queue} ${record.id}`
const keep = () => storage.save('begunBookings', [...begun.values()])

const reading = storage.read('begunBookings').then(
  works => {
    for (const work of works as Work[]) begun.set(keyOf(work), work)
    unfinished.set([...begun.values()])
  },
  () => {},
)

/**
 * Books what belongs to one record of a queue, one after the other, and stops at the first refusal. The first booking
 * takes the record out of its queue. What is done is remembered beyond the screen and the next start of the app, so
 * that another try, from wherever, books only the rest.
 */
export const bookInTurn = <R extends { id?: Id | null }>(queue: string, record: R, bookings: Booking[]) => {
  const key = keyOf({ queue, record })
  return once(key, async () => {
    await reading
    const work: Work = begun.get(key) ?? { queue, record, done: 0, memory: {} }
    if (!work.done && bookings[0]?.from !== undefined) {
      if (work.memory.unanswered) work.isShared = true
      else work.start = await Promise.all(bookings.map(({ read }) => read()))
      if (work.start?.includes(undefined)) return undefined
    }
    begun.set(key, work)
    let answer: Answer | undefined = booked
    while (succeeded(answer) && work.done < bookings.length) {
      if (work.done && work.isShared) work.memory.unanswered ??= { before: work.start![work.done]! }
      answer = await book(bookings[work.done]!, work.memory, keep)
      if (succeeded(answer)) work.done++
    }
    if (succeeded(answer) || !(work.done || work.memory.unanswered)) begun.delete(key)
    keep()
    unfinished.set([...begun.values()])
    return answer
  })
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
  total(places, ({ currentInventory }) => currentInventory)

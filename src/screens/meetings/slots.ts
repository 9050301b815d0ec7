import type { ReservedRoom } from '../../records/meetings'
import { toDate, type Moment } from '../../services/dates'

/** A room is booked by the half hour, from 7 to 23 o'clock. */
export const slotCount = 32
const [opens, closes] = [7, 23]
export const hours = Array.from({ length: closes - opens + 1 }, (_, index) => opens + index)

export type Booking = NonNullable<ReservedRoom['roomReserveTimeList']>[number]

/** The moment at which a slot of this day begins; the slot before it ends then. */
export const slotStart = (day: Date, slot: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), opens, slot * 30).getTime()

const clock = (slot: number) => `${String(opens + (slot >> 1)).padStart(2, '0')}:${slot % 2 ? '30' : '00'}`
export const slotLabel = (slot: number) => `${clock(slot)}~${clock(slot + 1)}`

const time = (moment: Moment | null | undefined) => (moment ? toDate(moment).getTime() : NaN)

export interface Slot {
  isOver: boolean
  /** Taken by somebody. */
  booking?: Booking
}

/** The slots of a room on a day, as they are at this moment. */
export const slotsOf = (day: Date, bookings: readonly Booking[], now: number): Slot[] => {
  // a slot can still be booked in its last minute
  const minute = now - (now % 60_000)
  return Array.from({ length: slotCount }, (_, slot) => {
    const end = slotStart(day, slot + 1)
    return {
      isOver: minute > end,
      booking: bookings.find(({ meetingStart, meetingEnd }) => end > time(meetingStart) && end <= time(meetingEnd)),
    }
  })
}

/** The first and the last slot of what is being booked: always one stretch of free slots. */
export type Stretch = readonly [first: number, last: number]

/**
 * What a tap on a free slot makes of the stretch: it reaches up to there or, when the slot lies within, ends
 * before it. Nothing is left after a tap on its first slot; 'blocked' says that a taken slot lies between.
 */
export const tapSlot = (stretch: Stretch | undefined, slot: number, slots: readonly Slot[]) => {
  if (!stretch) return [slot, slot] as const
  const [first, last] = stretch
  if (slot === first) return undefined
  if (slot > first && slot <= last) return [first, slot - 1] as const
  const between = slot < first ? slots.slice(slot + 1, first) : slots.slice(last + 1, slot)
  if (between.some(({ booking }) => booking)) return 'blocked'
  return slot < first ? ([slot, last] as const) : ([first, slot] as const)
}

/** Where a booking lies on the bar that stands for the day, in shares of its width. */
export const placeOnBar = (day: Date, { meetingStart, meetingEnd }: Booking) => {
  const length = slotStart(day, slotCount) - slotStart(day, 0)
  return {
    left: (time(meetingStart) - slotStart(day, 0)) / length,
    width: (time(meetingEnd) - time(meetingStart)) / length,
  }
}

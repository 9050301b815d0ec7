/*
 * Works through the half hours of a day on which a room can be booked: their times, which of them
 * are over or taken, how taps choose a stretch, and where a booking lies on the bar. A slot is
 * known by its index from 0, and a stretch by its first and last slot, both included. The current
 * time is passed in, so the results do not depend on the clock.
 */
import {
  placeOnBar,
  slotCount,
  slotLabel,
  slotsOf,
  slotStart,
  tapSlot,
  type Stretch,
} from '../../src/screens/meetings/slots'

/**
 * The time of 14:20 must have no effect; only the date counts.
 */
const day = new Date(2026, 11, 17, 14, 20)
const at = (clock: string, date = 17) => {
  const [hours, minutes] = clock.split(':').map(Number)
  return new Date(2026, 11, date, hours, minutes).getTime()
}
const booked = (from: string, to: string) => ({ meetingStart: at(from), meetingEnd: at(to), invitor: '刘敏' })
const labels = (slots: ReturnType<typeof slotsOf>, which: 'isOver' | 'booking') =>
  slots.flatMap((slot, index) => (slot[which] ? [slotLabel(index)] : []))

test('a day has 32 slots from 7 to 23 o’clock', () => {
  expect([0, 1, 31].map(slotLabel)).toEqual(['07:00~07:30', '07:30~08:00', '22:30~23:00'])
  // slotCount is one past the last index, so its start is the end of the day.
  expect([slotStart(day, 0), slotStart(day, 5), slotStart(day, slotCount)]).toEqual([
    at('7:00'),
    at('9:30'),
    at('23:00'),
  ])
})

test.each([
  ['at 10:10', at('10:10'), 6, '09:30~10:00'],
  ['at 10:30, when the slot that ends is still free', at('10:30') + 59_000, 6, '09:30~10:00'],
  ['a minute later', at('10:31'), 7, '10:00~10:30'],
  ['late in the evening', at('23:50'), 32, '22:30~23:00'],
  ['the day before', at('23:50', 16), 0, undefined],
  ['after midnight, on a screen that stayed open', at('0:05', 18), 32, '22:30~23:00'],
])('slots are over: %s', (_, now, count, last) => {
  // A slot is over only when the minute in which it ends has passed: 10:00~10:30 is still free at
  // 10:30:59 and over at 10:31. For a later day nothing is over, and at(-1) gives undefined.
  const over = labels(slotsOf(day, [], now), 'isOver')
  expect([over.length, over.at(-1)]).toEqual([count, last])
})

test.each([
  ['whole slots', [booked('9:00', '10:00')], ['09:00~09:30', '09:30~10:00']],
  ['a quarter past', [booked('9:15', '9:45')], ['09:00~09:30']],
  ['two meetings', [booked('7:00', '7:30'), booked('22:30', '23:00')], ['07:00~07:30', '22:30~23:00']],
  ['times as text', [{ meetingStart: '2026-12-17 09:00:00', meetingEnd: '2026-12-17 09:30:00' }], ['09:00~09:30']],
  ['no times', [{ meetingStart: null }], []],
])('slots are taken: %s', (_, bookings, expected) => {
  // At 6:00 no slot is over yet. A booking from 9:15 to 9:45 takes just the slot in which it
  // begins.
  expect(labels(slotsOf(day, bookings, at('6:00')), 'booking')).toEqual(expected)
})

// A tap outside the stretch extends it up to that slot, and a tap inside cuts it off before that
// slot: [2, 6] tapped at 4 becomes [2, 3]. On the first slot nothing remains, hence undefined. An
// extension that would cross a taken slot is blocked as a whole.
test.each<[string, Stretch | undefined, number, ReturnType<typeof tapSlot>]>([
  ['the first tap', undefined, 4, [4, 4]],
  ['beyond the end', [2, 6], 8, [2, 8]],
  ['before the start', [5, 6], 3, [3, 6]],
  ['within', [2, 6], 4, [2, 3]],
  ['on the last', [2, 6], 6, [2, 5]],
  ['on the first', [2, 6], 2, undefined],
  ['over a taken slot', [8, 9], 13, 'blocked'],
  ['back over a taken slot', [13, 14], 9, 'blocked'],
  ['up to a taken slot', [8, 9], 10, [8, 10]],
])('a tap %s changes the stretch', (_, stretch, slot, expected) => {
  // 12:30 to 13:00 is slot 11
  expect(tapSlot(stretch, slot, slotsOf(day, [booked('12:30', '13:00')], at('6:00')))).toEqual(expected)
})

test('a booking lies on the bar of its day', () => {
  // The bar covers 16 hours from 7:00. A start at 9:00 lies 2/16 = 0.125 from the left, and two
  // hours are just as wide.
  expect(placeOnBar(day, booked('9:00', '11:00'))).toEqual({ left: 0.125, width: 0.125 })
})

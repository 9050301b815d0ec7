/*
 * Tries scanned texts against one meeting, and times around its start. A code of the meeting must
 * have its id and its day, a code of the room the name of the room, and both count only on the day
 * of the meeting. Text that is not JSON is answered with false and must not throw.
 */
import { attendanceAt, isAt } from '../../src/screens/meetings/checkIn'

const start = new Date(2026, 11, 17, 9).getTime()
const meeting = { meetingId: 25, meetingRoom: '启明会议室', meetingStart: start }

test.each([
  ['the code of the meeting', '{"id":25,"date":"2026-12-17"}', start, true],
  ['a picture of it from yesterday', '{"id":25,"date":"2026-12-16"}', start, false],
  ['its code the day before', '{"id":25,"date":"2026-12-16"}', start - 86_400_000, false],
  ['the code of another meeting', '{"id":26,"date":"2026-12-17"}', start, false],
  ['the code of the room', '{"roomId":1,"roomName":"启明会议室","qrcodeType":9}', start, true],
  [
    'the code of the room on another day',
    '{"roomId":1,"roomName":"启明会议室","qrcodeType":9}',
    start - 86_400_000,
    false,
  ],
  ['the code of another room', '{"roomId":2,"roomName":"精益会议室","qrcodeType":9}', start, false],
  ['a code without a name', '{"qrcodeType":9}', start, false],
  ['any other text', 'https://example.com', start, false],
])('signing in with %s', (_, text, now, expected) => {
  expect(isAt(meeting, text, now)).toBe(expected)
})

test('who signs in after the start is late', () => {
  // The start itself is still in time: 1 holds up to and including that millisecond, 2 from the
  // next one on.
  expect([start - 1, start, start + 1].map(now => attendanceAt(meeting, now))).toEqual([1, 1, 2])
})

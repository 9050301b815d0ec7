/*
 * Runs a booking through the ways in which a request or its answer can get lost. Each row has one
 * reply for the POST that books and one for the request that looks for the booking afterwards. A
 * meeting found by that look counts as booked under its id, even if the POST was refused.
 */
import { bookRoom } from '../../src/screens/meetings/bookRoom'
import { saveToken } from '../../src/services/storage'
import { backend } from '../backend'

const meeting = { invitorId: 7, meetingRoom: '启明会议室', meetingStart: 1, meetingEnd: 2, status: 1 }
const lost = () => {
  throw new TypeError('Network request failed')
}

test.each([
  ['booked', () => ({ code: 200, savedId: 5 }), lost, { code: 200, savedId: 5 }],
  ['refused', () => ({ code: 400 }), lost, { code: 400 }],
  [
    'taken by the attempt before, whose answer was lost',
    () => ({ code: 400 }),
    () => ({ code: 200, dataSource: [{ id: 5 }] }),
    { code: 200, savedId: 5 },
  ],
  ['booked, but the answer is lost', lost, () => ({ code: 200, dataSource: [{ id: 5 }] }), { code: 200, savedId: 5 }],
  ['not booked', lost, () => ({ code: 200, dataSource: [] }), undefined],
  ['nothing can be reached', lost, lost, undefined],
])('a room: %s', async (_, put, look, expected) => {
  jest.spyOn(console, 'warn').mockImplementation()
  saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 })
  // The replies are functions, so `lost` throws only when its request is really made.
  backend(({ method }) => (method === 'POST' ? put() : look()))
  expect(await bookRoom(meeting)).toEqual(expected)
})

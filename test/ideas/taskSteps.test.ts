/*
 * Checks the two rules behind a task's progress: which fields are sent when it is changed, and
 * which status follows an approval.
 */
import { approvedStatus, progressChange, stepped } from '../../src/screens/ideas/taskSteps'

test('progress goes from nothing to all in 21 steps, and no further', () => {
  const all = [0]
  while (all.length < 30 && all.at(-1) !== 1) all.push(stepped(all.at(-1)!, 1))
  expect(all).toHaveLength(21)
  // Steps of 0.05 would gather tails such as 0.15000000000000002, so the length shows that the
  // results are rounded.
  expect(all.map(progress => `${progress}`.length).every(length => length < 5)).toBe(true)
  expect([stepped(1, 1), stepped(0.03, -1), stepped(0.35, -1)]).toEqual([1, 0, 0.3])
})

const now = 1_800_000_000_000

// Reaching 1 lifts status 1 to 2 and 3 to 4, and falling below it leads from 2 to 1 and from 4 to
// 3. An unchanged value sends nothing, and a stored null counts as 0.
test.each([
  // status, stored progress, confirmed progress, what is sent
  [1, 0.95, 1, { taskProgress: 1, taskStatus: 2, submitDate: now }],
  [3, 0.95, 1, { taskProgress: 1, taskStatus: 4, submitDate: now }],
  [2, 1, 0.95, { taskProgress: 0.95, taskStatus: 1, submitDate: now }],
  [4, 1, 0.6, { taskProgress: 0.6, taskStatus: 3, submitDate: now }],
  [1, 0.5, 0.55, { taskProgress: 0.55 }],
  [3, 1, 0.95, { taskProgress: 0.95 }],
  [3, 1, 1, undefined],
  [1, null, 0, undefined],
])('in status %i from %d to %d', (taskStatus, taskProgress, progress, sent) => {
  expect(progressChange({ id: 7, taskStatus, taskProgress }, progress, now)).toEqual(sent && { id: 7, ...sent })
})

// Handing in at the very moment of the deadline is still in time.
test.each([
  [2, now, now, 5],
  [2, now + 1, now, 9],
  [4, now, now, 6],
  [4, now + 1, now, 10],
  [2, '2027-01-05 08:00:01', '2027-01-05 08:00:00', 9],
  [2, now, null, 5],
])('status %i handed in at %s and due at %s becomes %s', (taskStatus, submitDate, deadline, status) => {
  expect(approvedStatus({ taskStatus, submitDate, deadline })).toBe(status)
})

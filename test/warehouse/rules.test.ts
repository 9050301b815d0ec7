import { countStatus, receiptOf, reopened } from '../../src/screens/warehouse/rules'

test.each([
  [50, '50', 0],
  [50, '47', 1],
  [50, '53', 3],
  [50, '50.0', 0],
  [50, '', 1],
  [0, '', 0],
  [null, '0', 0],
  [50, '五十', 3],
])('%s on the books and "%s" counted is status %s', (onBooks, counted, status) => {
  expect(countStatus(onBooks, counted)).toBe(status)
})

const due = Date.parse('2027-03-10T08:00:00+08:00')
const hour = 3_600_000

/** Ordered 15, with an hour's tolerance: [status before, hours after the date, already stored, received, status, on time]. */
test.each([
  [0, -2, 0, 5, 1, 0],
  [0, -2, 0, 15, 4, 0],
  [0, 0, 0, 5, 3, 1],
  [0, 0, 10, 5, 5, 1],
  // both ends of the tolerance belong to it
  [0, -1, 0, 15, 5, 1],
  [0, 1, 0, 15, 5, 1],
  [0, 1.0001, 0, 14, 3, 0],
  [0, 2, 0, 16, 6, 0],
  [null, 2, null, 15, 6, 0],
  // the first delivery has decided how punctual the order is
  [1, 2, 0, 5, 1, 0],
  [1, 2, 10, 5, 4, 0],
  [3, -2, 0, 5, 3, 0],
  [3, 0, 10, 5, 6, 1],
  [2, 0, 10, 5, undefined, 1],
  [4, 0, 15, 5, undefined, 1],
  [5, 2, 15, 5, undefined, 0],
  [6, 0, 15, 5, undefined, 1],
])(
  'an order in status %s, %s h after its date, with %s stored and %s more',
  (status, late, depositAmount, amount, ...expected) => {
    const receipt = receiptOf(
      { status, depositAmount, purAmount: 15, arriveDate: due },
      0,
      amount,
      due + late * hour,
      hour,
    )
    expect([receipt.status, receipt.isOntime]).toEqual(expected)
  },
)

test('kilograms that add up to the whole order complete it', () => {
  expect(receiptOf({ status: 1, purAmount: 99.9 }, 33.3, 66.6, due, hour).status).toBe(4)
})

test('an order without a date is never late, and dates also come as text', () => {
  expect(receiptOf({ status: 0, purAmount: 5 }, 0, 5, due, 0)).toEqual({ status: 5, isOntime: 1 })
  const order = { status: 0, purAmount: 5, arriveDate: '2027-03-10 08:00:00' }
  const eight = new Date(2027, 2, 10, 8).getTime()
  expect(receiptOf(order, 0, 5, eight, 0).isOntime).toBe(1)
  expect(receiptOf(order, 0, 5, eight + 1, 0).isOntime).toBe(0)
})

/** Of 100, so many are left once the others have gone back. */
test.each([
  [6, 40, 0, 3],
  [5, 99.9, 0, 3],
  [4, 40, 40, 1],
  // replaced already, or never complete
  [6, 100, 0, undefined],
  [6, 40, 100, undefined],
  [3, 40, 0, undefined],
])('an order in status %s of which %s are left, %s of them in the store', (status, left, depositAmount, expected) => {
  expect(reopened({ status, depositAmount, purAmount: 100 }, left)).toBe(expected)
})

/*
 * Checks that a credit of points, made of a change to the account and an entry in the ledger, is
 * booked once although writes are refused or their answers lost. open() plays the bank in memory,
 * and the test repeats act() under the same key until it gives 200.
 */
import { act } from '../../src/components/saving/acts'
import { creditOf } from '../../src/components/saving/credit'
import { backend, signIn } from '../backend'

beforeAll(() => signIn())

const credit = {
  userId: 7,
  employeeName: '刘敏',
  department: '计划物流部',
  cents: 23.1,
  type: 1,
} as const

/** A bank of one account. `faults` says what becomes of each write: it is refused, or stored without an answer. */
const open = (...faults: ('refused' | 'unanswered' | undefined)[]) => {
  const bank = { points: 100.3, ledger: [{ id: 1, record: '完成：周转箱' }] }
  backend(({ method, url, body }) => {
    const isLedger = url.includes('kaizenCentsFlow')
    if (method === 'GET') return { code: 200, dataSource: isLedger ? bank.ledger : [{ totalCents: bank.points }] }
    // Each write uses up one fault, whether it goes to the account or the ledger, and once the
    // list is empty they succeed.
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    const { updateCents, record } = body as { updateCents: number; record: string }
    if (isLedger) bank.ledger.unshift({ id: bank.ledger.length + 1, record })
    else bank.points += updateCents
    // The change is already stored here, so blindly repeating an unanswered write would count it
    // twice.
    if (fault) throw new Error('The network is gone')
    return { code: 200, savedId: 1 }
  })
  return bank
}

test.each([
  ['at once', []],
  ['after a refused credit', ['refused']],
  ['after a credit without an answer', ['unanswered']],
  ['after a refused entry', [undefined, 'refused']],
  ['after an entry without an answer', [undefined, 'unanswered']],
  ['after all of them', ['refused', 'unanswered', 'refused', 'unanswered']],
] as const)('points are booked %s, and only once', async (when, faults) => {
  const bank = open(...faults)
  const book = () => act(when, creditOf({ ...credit, record: `完成：${when}` }))
  let tries = 0
  // Gives up after the sixth failure. The longest case has four faults.
  while ((await book())?.code !== 200) if (++tries > 5) throw new Error('It never ends')
  expect(bank.points).toBeCloseTo(123.4)
  expect(bank.ledger).toHaveLength(2)
})

import { bookInTurn } from '../../src/components/saving/bookings'
import { creditOf } from '../../src/components/saving/credit'
import { newTransfer } from '../../src/services/points'
import { saveToken } from '../../src/services/storage'
import { backend } from '../backend'

beforeAll(() => saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 }))

const credit = {
  userId: 7,
  employeeName: '刘敏',
  department: '计划物流部',
  cents: 23.1,
  type: 1,
  record: '完成：周转箱',
} as const

/** A bank of one account. `faults` says what becomes of each write: it is refused, or stored without an answer. */
const open = (...faults: ('refused' | 'unanswered' | undefined)[]) => {
  const bank = { points: 100.3, ledger: [{ id: 1, record: '完成：周转箱' }] }
  backend(({ method, url, body }) => {
    const isLedger = url.includes('kaizenCentsFlow')
    if (method === 'GET') return { code: 200, dataSource: isLedger ? bank.ledger : [{ totalCents: bank.points }] }
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    const { updateCents, amount, record } = body as { updateCents: number; amount?: string; record: string }
    if (isLedger) bank.ledger.unshift({ id: bank.ledger.length + 1, record })
    else bank.points += amount ? -Number(amount) : updateCents
    if (fault) throw new Error('The network is gone')
    return amount ? { res: 'success' } : { code: 200, savedId: 1 }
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
] as const)('points are booked %s, and only once', async (_, faults) => {
  const bank = open(...faults)
  const book = () => bookInTurn('points', { id: 1 }, creditOf(credit))
  let tries = 0
  while ((await book())?.code !== 200) if (++tries > 5) throw new Error('It never ends')
  expect(bank.points).toBeCloseTo(123.4)
  expect(bank.ledger).toHaveLength(2)
})

test('a transfer whose answer got lost is not sent again, whatever is typed meanwhile', async () => {
  const bank = open('unanswered', undefined, 'refused', undefined)
  const transfer = newTransfer()
  const move = (amount: string) => transfer({ from: 7, to: 8, amount })
  expect(await move('5')).toBeUndefined()
  expect(await move('50')).toEqual({ res: 'success', amount: '5' })
  expect(bank.points).toBeCloseTo(95.3)
  expect(await move('50')).toEqual({ res: 'success', amount: '50' })
  expect(await move('3')).toEqual({ res: undefined, amount: '3' })
  expect(await move('3')).toEqual({ res: 'success', amount: '3' })
  expect(bank.points).toBeCloseTo(42.3)
})

/*
 * Follows a transfer of points through its two screens: first the account is looked up, then the
 * amount is confirmed. Toasts and navigations go into the one list `happened`, so a case passes
 * only if exactly one of them occurred. A refusal on the screen ends in a toast, and an answer of
 * the backend ends on the result route.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { dispatch } from '../../src/models'
import { ConfirmTransfer, TransferCents } from '../../src/screens/ideas/transfer'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

const happened: unknown[] = []

beforeEach(async () => {
  signIn()
  await dispatch({ type: 'login/save', payload: { userId: 7 } })
  // The list is shared by the cases, so it has to be emptied before each.
  happened.length = 0
  setToastDisplay(text => happened.push(text))
  const navigate = (route: string, params?: unknown) => void happened.push([route, params])
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
})
afterAll(() => setTopLevelNavigator(undefined))

test.each([
  [' 张三（夜班） ', ['ConfirmTransfer', expect.objectContaining({ userId: 8 })]],
  ['13800000015', ['ConfirmTransfer', expect.objectContaining({ userId: 8 })]],
  ['me', '不能转给自己，请重新输入'],
  ['nobody', '账号不存在，请重新输入'],
])('points for the account "%s"', async (account, expected) => {
  const people = [
    { userName: 'me', mobile: '13800000007', employeeId: 7 },
    { userName: '张三（夜班）', mobile: '13800000015', employeeId: 8 },
  ]
  backend(({ url }) => {
    // The value is the whole rest of the decoded URL and is compared exactly below, so the spaces
    // typed around the first account must be gone by then.
    const [, column, value] = /\?(USER_NAME|MOBILE|ID)\$eq=(.+)/.exec(decodeURIComponent(url))!
    if (column === 'ID') return { code: 200, dataSource: [{ id: value, userId: Number(value) }] }
    const field = column === 'MOBILE' ? 'mobile' : 'userName'
    const found = people.filter(person => person[field] === value)
    // An unknown name is answered with code 500, which the screen has to report as a missing
    // account.
    return found.length ? { code: 200, dataSource: found } : { code: 500, msg: '查无此人' }
  })
  await render(<TransferCents />)
  await fireEvent.changeText(screen.getByLabelText('对方账户'), account)
  await fireEvent.press(screen.getByText('下一步'))
  await waitFor(() => expect(happened).toEqual([expected]))
})

test.each([
  ['0', '转账数额须大于 0'],
  ['-5', '转账数额须大于 0'],
  ['1e2', '“转账数额”只能填写数字'],
  ['15', ['TransferResult', expect.objectContaining({ result: 'success', amount: '15' })]],
  ['900', ['TransferResult', expect.objectContaining({ result: '余额不足' })]],
])('a transfer of "%s"', async (amount, expected) => {
  backend(({ method }) =>
    method === 'GET'
      ? { code: 200, dataSource: [{ id: 1, totalCents: 100, realName: '周国栋' }] }
      : { res: Number(amount) > 100 ? '余额不足' : 'success' },
  )
  await render(<ConfirmTransfer params={{ userId: 8, realName: '赵海涛', toAccount: 'store' }} />)
  await fireEvent.changeText(screen.getByLabelText('转账数额'), amount)
  await fireEvent.press(screen.getByText('确认转账'))
  await waitFor(() => expect(happened).toEqual([expected]))
  const transfer = { from: 7, to: 8, amount, fromName: '周国栋', toName: '赵海涛' }
  // A text in `expected` means that the amount was refused before sending. The 900 is sent all the
  // same, since only the backend knows that it is too much.
  expect(writes()).toMatchObject(Array.isArray(expected) ? [{ body: transfer }] : [])
})

import { render, screen, fireEvent, waitFor } from '@testing-library/react-native'
import { IdleConfirm } from '../../src/screens/planning/board/stops'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

jest.mock('../../src/components/ask', () => ({ ask: async () => 0 }))

const toast = jest.fn()
beforeAll(() => {
  signIn()
  setToastDisplay(toast)
})

const stop = { lineId: 22, lineName: '水泵总装线', scheduleType: 2, scheduleDay: '2027-03-05', prdSequence: 0 }
const planned = '成功添加停机计划，点击下方按钮返回计划主页'
const saved = () => sent.filter(({ method }) => method === 'POST').map(({ body }) => body)

/** A line with 840 minutes, of which so many are taken. */
const line = (taken: number, answer: { code: number; after?: Promise<void> } = { code: 200 }) => {
  let rows = 0
  backend(async ({ method, url }) => {
    if (method === 'POST') {
      await answer.after
      if (answer.code === 200) rows++
      return { code: answer.code }
    }
    if (url.includes('mpsLength')) return { code: 200, dataSource: [{ lineId: 22, mpsLength: 60 * taken }] }
    if (url.includes('prdWrt'))
      return { code: 200, dataSource: [{ shifts: 2, shiftDurance: 480, breakTimeLength: 60 }] }
    return { code: 200, dataSource: Array(rows).fill({}) }
  })
  return answer
}

test('a stop needs less than the whole time that is left', async () => {
  line(600)
  await render(<IdleConfirm params={{ ...stop, scheduleLength: 240 }} />)
  await screen.findByText('添加失败，剩余时间不足，请返回调整参数')
  expect(saved()).toEqual([])
})

test('a stop is planned once the backend says so, and once only', async () => {
  const answer = line(600, { code: 500 })
  const params = { ...stop, scheduleLength: 239 }
  await render(<IdleConfirm params={params} />)
  await waitFor(() => expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^操作失败/), expect.anything()))
  expect(screen.queryByText(planned)).toBeNull()

  let arrive = () => {}
  Object.assign(answer, { code: 200, after: new Promise<void>(resolve => (arrive = resolve)) })
  await fireEvent.press(await screen.findByText('点此重试'))
  // who goes back and on again meanwhile
  await render(<IdleConfirm params={params} />)
  arrive()
  await screen.findByText(planned)
  const row = { scheduleDay: new Date(2027, 2, 5).getTime(), scheduleLength: 239 * 60, prdSequence: 0 }
  expect(saved()).toEqual(Array(2).fill(expect.objectContaining(row)))
})

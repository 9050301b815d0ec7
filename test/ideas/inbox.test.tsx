/*
 * Runs the inbox against the demo backend inside the test process, with the global fetch passing
 * each request to it. Single failures are injected by name, and the results are read from the
 * toasts, the screen and the database tables. The tests share one database and build on each
 * other: the project and points from the first are still counted in the later ones, so their order
 * matters.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { createApp } from '../../demo/app'
import type { Db } from '../../demo/db'
import { OverlayHost } from '../../src/components/OverlayHost'
import { goOn } from '../../src/components/saving/aftermath'
import { dispatch } from '../../src/models'
import { Check } from '../../src/screens/ideas/inbox/Check'
import { login } from '../../src/services/session'
import { setToastDisplay } from '../../src/services/toast'

let db: Db
const now = Date.now()
const plant = createApp({
  seeds: {
    // The seed function is also where the tests get hold of the database, which they later read
    // and change behind the screen's back.
    inbox: fresh => {
      db = fresh
      const [userId, departmentId] = [7, 3]
      fresh.table('/rbac/user').insert({ id: userId, username: 'me', password: 'x' })
      fresh.table('/hr/employee').insert({ userId, realName: '谢明辉', departmentId, departmentName: '工艺部' })
      fresh.table('/kaizen/kaizenCentsRule').insert({ discoveryCentsRatio: 20 })
      fresh.table('/kaizen/kaizenCat').insertAll([{ catName: '质量' }, { catName: '成本' }, { catName: '安全' }])
      fresh.table('/rbac/user').insert({ id: 8, username: 'staff', password: 'x' })
      fresh.table('/hr/employee').insert({ userId: 8, realName: '李晓燕', managerId: userId })
      const leave = { employeeId: 8, employeeName: '李晓燕', absenseDate: now, absenseLength: 4 }
      fresh.table('/hr/hrLeaveApplicationRecord').insert({ ...leave, supervisorId: userId, status: 0 })
      const finding = { auditDepartmentId: departmentId, status: 0, proposerId: 8, opportunityPics: '[]' }
      fresh.table('/kaizen/discovery').insertAll([
        { ...finding, title: '旧灯', opportunityDiscription: '费电' },
        { ...finding, title: '料架', opportunityDiscription: '太高' },
      ])
      // Both tasks share one deadline; the first was handed in exactly then and the second a
      // millisecond later.
      const task = { pmId: userId, owner: '李晓燕', deadline: now }
      fresh.table('/kaizen/kaizenTask').insertAll([
        { ...task, action: '准时', taskStatus: 2, submitDate: now },
        { ...task, action: '迟到', taskStatus: 4, submitDate: now + 1 },
      ])
    },
  },
  seed: 'inbox',
  log: () => {},
})
/** Requests that are refused once, as "POST /kaizen/kaizen". */
const refused = new Set<string>()
/** Requests that arrive once without an answer. */
const unanswered = new Set<string>()
/** Requests that get lost once. */
const lost = new Set<string>()
const toasts: string[] = []

beforeAll(async () => {
  setToastDisplay(text => toasts.push(text))
  globalThis.fetch = (async (url: string, init?: RequestInit) => {
    // Deleting from the set reports whether the entry was there, so each failure strikes once and
    // the next attempt passes. Refused and lost requests stop before the backend and change
    // nothing in it.
    if (refused.delete(`${init?.method} ${url}`)) return Response.json({ code: 500 })
    if (lost.delete(`${init?.method} ${url}`)) throw new TypeError('Network request failed')
    const answer = await plant.request(url, init)
    // Checked only after the backend has done its work, so the data is stored although the phone
    // sees a network error.
    if (unanswered.delete(`${init?.method} ${url}`)) throw new TypeError('Network request failed')
    return answer
  }) as typeof fetch
  // Signing in goes through the replaced fetch, which therefore has to be in place first.
  expect(await login({ username: 'me', password: 'x', deviceId: 'phone' })).toBeDefined()
  dispatch({ type: 'login/save', payload: { userId: 7 } })
})

const press = async (text: string) => fireEvent.press(await screen.findByText(text))
const open = async () => {
  await render(
    <>
      <Check />
      <OverlayHost />
    </>,
  )
}
const points = () => db.table('/kaizen/kaizenCents').rows.map(({ totalCents }) => totalCents)

test('a finding is adopted and paid once, also when that is held up halfway', async () => {
  await open()
  // Adopting the finding itself goes through and only the project is refused, so the finding
  // leaves the inbox while project and points are still missing.
  refused.add('POST /kaizen/kaizen')
  await press('料架')
  await press('同意')
  await press('安全')
  await press('质量')
  await press('提交')
  await waitFor(() => expect(toasts.at(-1)).toMatch('改善项目、积分、积分记录尚未记入'))
  await waitFor(() => expect(screen.queryByText('料架')).toBeNull())
  expect([db.table('/kaizen/kaizen').rows, points()]).toEqual([[], []])

  // the phone goes on by itself, wherever its user is
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 30_000)
  // The clock now stands still 30 seconds ahead. This time the project is stored but its answer is
  // lost, so going on must not create it a second time.
  unanswered.add('POST /kaizen/kaizen')
  // Not awaited, because the test has to answer the dialog that comes up.
  void goOn()
  await screen.findByText(/^“采纳 料架 [\d:]+”已提交$/, {}, { timeout: 5000 })
  await press('确定')
  await press('取消')
  clock.mockRestore()
  // The categories are joined in the order they were pressed, not in the order they were seeded.
  expect(db.table('/kaizen/kaizen').rows).toMatchObject([{ title: '料架', category: '安全,质量', sponserId: 7 }])
  expect(points()).toEqual([20])

  // what is ticked is what would be sent
  await press('旧灯')
  await press('同意')
  // The categories chosen for the previous finding are ticked again for this one.
  for (const name of ['质量', '安全']) await screen.findByRole('checkbox', { name, checked: true })
  await screen.findByRole('checkbox', { name: '成本', checked: false })
})

test('what a colleague adopts after a lost request is neither adopted nor paid again', async () => {
  await open()
  await press('旧灯')
  await press('同意')
  // Lost before it arrives, so the finding is still undecided when the colleague takes it.
  lost.add('PUT /kaizen/discovery/approve')
  await press('提交')
  await waitFor(() => expect(toasts.at(-1)).toMatch('发送失败'))
  db.table('/kaizen/discovery').update({ title: '旧灯' }, { status: 1, approverId: 9 })
  await press('提交')
  await waitFor(() => expect(toasts.at(-1)).toBe('已由他人处理，请刷新'))
  // These are the one project and the 20 points of the first test; nothing has been added.
  expect([db.table('/kaizen/kaizen').rows.length, points()]).toEqual([1, [20]])
})

test('a refused project is sent again from the open sheet, and refused points are left to the administrator', async () => {
  db.table('/kaizen/discovery').insert({ title: '滑轨', auditDepartmentId: 3, status: 0, proposerId: 8 })
  await open()
  // The refused project stops the first submission, so the refusal of the points is still unused
  // and strikes during the second.
  for (const path of ['/kaizen/kaizen', '/kaizen/kaizenCents']) refused.add(`POST ${path}`)
  await press('滑轨')
  await press('同意')
  await press('提交')
  await waitFor(() => expect(toasts.at(-1)).toMatch('改善项目、积分、积分记录尚未记入'))
  await waitFor(() => expect(screen.queryByText('滑轨')).toBeNull())
  // The finding has left the list, but the sheet stays open with its title, ready to be sent
  // again.
  expect(screen.getByDisplayValue('滑轨')).toBeOnTheScreen()
  await press('提交')
  await waitFor(() => expect(screen.queryByText('填写改善资料')).toBeNull())
  expect(toasts.at(-1)).toBe('积分分配失败！请联系公司系统管理员手动处理！')
  const stored = (path: '/kaizen/kaizen' | '/kaizen/kaizenCentsFlow') => db.table(path).rows.at(-1)
  expect(stored('/kaizen/kaizen')).toMatchObject({ title: '滑轨' })
  // The record of the points is written even though the points themselves were refused, and the
  // total stays at 20.
  expect(stored('/kaizen/kaizenCentsFlow')).toMatchObject({ record: '发现：滑轨' })
  expect(points()).toEqual([20])
})

test('what was decided elsewhere leaves the inbox', async () => {
  await open()
  await press('4 小时')
  // The request is decided in the database while its sheet is open, so the rejection comes too
  // late.
  db.table('/hr/hrLeaveApplicationRecord').update({ employeeId: 8 }, { status: 2 })
  await press('驳回')
  await waitFor(() => expect(screen.queryByText('4 小时')).toBeNull())
  expect(toasts.at(-1)).toBe('已由他人处理，请刷新')
})

test('who hands in at the last moment is in time', async () => {
  await open()
  // a refused decision can be made again
  refused.add('PUT /kaizen/kaizenTask')
  await press('准时')
  await press('同意')
  await waitFor(() => expect(toasts.at(-1)).toMatch('发送失败'))
  // The first task is approved again after its refused attempt; the second is approved for the
  // first time.
  for (const task of ['准时', '迟到']) {
    await press(task)
    await press('同意')
    await waitFor(() => expect(screen.queryByText(task)).toBeNull())
  }
  // Handing in exactly at the deadline gives 5, and one millisecond later gives 10.
  expect(db.table('/kaizen/kaizenTask').rows.map(({ taskStatus }) => taskStatus)).toEqual([5, 10])
})

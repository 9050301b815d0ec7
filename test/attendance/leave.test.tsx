/*
 * Drives the leave form from the choice of a type to the submit button, against a backend that
 * grants 40 hours of annual leave. The rows differ in the chosen type and in the answer about the
 * own applications, and each expects either one toast or one POST. The toasts are caught by a
 * display set before rendering, the requests by the shared list of the fake backend.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { PutLa } from '../../src/screens/attendance/PutLa'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

const usedUp = '对不起，带薪假期已经用完，请申请无薪假'
const failed = '发送失败，请重新发送！'
/**
 * Dated now, so that the hours fall into the current year.
 */
const used = (absenseLength: number, more = {}) => ({
  code: 200,
  dataSource: [{ absenseType: 2, absenseDate: Date.now(), absenseLength, status: 4, ...more }],
})

// The form asks for 100 hours. With 39 of 40 used it still goes out, because only a remainder of
// nothing stops it. An unreadable answer stops paid leave, but not leave without pay.
test.each<[string, string | undefined, unknown, string[]]>([
  ['one hour left is enough for any length', '带薪年假', used(39), []],
  ['nothing is left', '带薪年假', used(40), [usedUp]],
  ['what is not approved is not used', '带薪年假', used(40, { status: 2 }), []],
  ['there is no application yet', '带薪年假', { code: 404 }, []],
  ['the own applications cannot be read', '带薪年假', new Response(''), [failed]],
  ['leave without pay has no limit', '无薪假', new Response(''), []],
  ['no type was chosen', undefined, used(0), ['请选择假期类型']],
])('%s', async (_, type, applications, toasts) => {
  const shown: string[] = []
  jest.spyOn(console, 'warn').mockImplementation()
  signIn()
  setToastDisplay(text => void shown.push(text))
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
  dispatch({ type: 'login/save', payload: { userId: 7 } })
  backend(({ method, url }) => {
    if (method === 'POST') return { code: 200, savedId: 1 }
    if (url.endsWith('/my')) return applications
    const row = url.includes('PayLeave')
      ? { annualLeave: 40 }
      : { userId: 7, realName: '吴浩然', departmentName: '工艺部' }
    return { code: 200, dataSource: [row] }
  })
  await render(
    <>
      <PutLa />
      <OverlayHost />
    </>,
  )
  if (type) {
    await fireEvent.press(screen.getByText('请选择'))
    await fireEvent.press(screen.getByText(type))
    await fireEvent.press(screen.getByText('确定'))
  }
  await fireEvent.changeText(screen.getByLabelText('请假时长： '), '100')
  await fireEvent.press(screen.getByText('提交申请'))
  const applied = () => sent.filter(({ method }) => method === 'POST').map(({ body }) => body)
  // Toasts and POSTs are counted together: a toast that comes along with a request would make two
  // and fail.
  await waitFor(() => expect(shown.length + applied().length).toBe(1))
  expect(shown).toEqual(toasts)
  if (!toasts.length)
    expect(applied()).toEqual([
      expect.objectContaining({
        employeeId: 7,
        employeeName: '吴浩然',
        absenseLength: '100',
        specialEvidence: '[]',
        status: 0,
      }),
    ])
})

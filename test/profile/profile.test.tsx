import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { dispatch } from '../../src/models'
import { EditMyInfo } from '../../src/screens/profile/EditMyInfo'
import { NewPassWord } from '../../src/screens/profile/NewPassWord'
import { Private } from '../../src/screens/profile/Private'
import { Setup } from '../../src/screens/profile/Setup'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { storage } from '../../src/services/storage'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn, writes } from '../backend'

const navigate = jest.fn()
const goBack = jest.fn()
const toast = jest.fn()

beforeEach(async () => {
  jest.clearAllMocks()
  setTopLevelNavigator({ navigate, goBack })
  setToastDisplay(toast)
  signIn()
  await dispatch({ type: 'device/save', payload: { deviceId: 'phone-1' } })
})

test('a birthday that nobody entered stays open, and nothing but the change is sent', async () => {
  backend()
  await render(<EditMyInfo params={{ id: 3, realName: '李晓燕', gender: 0, mobile: '138' }} />)
  expect(screen.getByText('选择')).toBeOnTheScreen()
  await fireEvent.press(screen.getByText('男性'))
  await fireEvent.press(screen.getByText('确定'))
  expect(writes()[0]!.body).toEqual({ id: 3, gender: 1 })
  expect(navigate).toHaveBeenCalledWith('Private', undefined)
})

test('without an own record nothing is sent', async () => {
  backend()
  await render(<EditMyInfo params={undefined} />)
  await fireEvent.press(screen.getByText('确定'))
  expect(toast.mock.lastCall?.[0]).toBe('保存失败，请检查网络')
  expect(sent).toEqual([])
})

test('a password is changed once it was typed twice alike', async () => {
  backend(() => ({ code: 400, msg: '当前密码不正确' }))
  await render(<NewPassWord />)
  await fireEvent.changeText(screen.getByLabelText('原始密码'), 'old')
  await fireEvent.changeText(screen.getByLabelText('新的密码'), 'new')
  await fireEvent.press(screen.getByText('提交'))
  expect(screen.getByRole('alert')).toBeOnTheScreen()
  expect(sent).toEqual([])
  await fireEvent.changeText(screen.getByLabelText('确认密码'), 'new')
  expect(screen.queryByRole('alert')).toBeNull()
  await fireEvent.press(screen.getByText('提交'))
  expect(toast.mock.lastCall?.[0]).toBe('密码修改失败：当前密码不正确')
  expect(goBack).not.toHaveBeenCalled()

  backend()
  await fireEvent.press(screen.getByText('提交'))
  expect(writes()[0]!.body).toEqual({ password: 'old', newPassword: 'new' })
  expect(goBack).toHaveBeenCalled()
})

test('a password that was changed by a request without an answer is known when it is sent again', async () => {
  let stored = 'old'
  let isLost = true
  backend(({ body }) => {
    const { password, newPassword } = body as Record<string, string>
    if (password !== stored) return { code: 400, msg: '当前密码不正确' }
    stored = newPassword!
    if (!isLost) return { code: 200 }
    isLost = false
    throw new TypeError('Failed to fetch')
  })
  await render(<NewPassWord />)
  await fireEvent.changeText(screen.getByLabelText('原始密码'), 'old')
  for (const label of ['新的密码', '确认密码']) await fireEvent.changeText(screen.getByLabelText(label), 'new')
  await fireEvent.press(screen.getByText('提交'))
  expect(toast.mock.lastCall?.[0]).toBe('密码修改失败，请重新提交')
  await fireEvent.press(screen.getByText('提交'))
  await waitFor(() => expect(goBack).toHaveBeenCalled())
  expect(stored).toBe('new')
})

test.each([
  [Private, '退出登录'],
  [Setup, '退出登陆'],
])('signing out waits until the backend has let go of the phone', async (Menu, button) => {
  backend(() => ({ code: 500 }))
  await render(<Menu />)
  await fireEvent.press(screen.getByText(button))
  expect(toast.mock.lastCall?.[0]).toBe('解绑失败，请重新退出')
  expect(navigate).not.toHaveBeenCalled()

  backend()
  await fireEvent.press(screen.getByText(button))
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', undefined))
  expect(sent.at(-1)?.body).toEqual({ deviceId: '' })
  await expect(storage.read('refreshToken')).rejects.toThrow('missing')
})

test.each([
  ['who may not read accounts can sign out', 'phone-1', [{ deviceId: '' }]],
  ['his phone goes on ringing when he signs out at a computer', 'own-1', []],
])('%s', async (_, deviceId, told) => {
  await dispatch({ type: 'login/save', payload: { userId: 7, plantId: '1' } })
  await dispatch({ type: 'device/save', payload: { deviceId } })
  backend(({ method }) => (method === 'GET' ? { error: 'access_denied' } : { code: 200 }))
  await render(<Private />)
  await fireEvent.press(screen.getByText('退出登录'))
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', undefined))
  expect(writes().map(({ body }) => body)).toEqual(told)
})

test('signing out leaves the messages to another phone that has them by now', async () => {
  await dispatch({ type: 'login/save', payload: { userId: 7, plantId: '1' } })
  backend(() => ({ code: 200, dataSource: [{ id: 7, deviceId: 'phone-2' }] }))
  await render(<Private />)
  await fireEvent.press(screen.getByText('退出登录'))
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', undefined))
  expect(writes()).toEqual([])
})

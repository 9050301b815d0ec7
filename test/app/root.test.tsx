import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { AppState, Text, type AppStateStatus } from 'react-native'
import { RootApp } from '../../src/app/RootApp'
import { showPush } from '../../src/app/Pushes'
import { routes } from '../../src/app/routes'
import { tabs } from '../../src/app/tabs'
import { ask } from '../../src/components/ask'
import { Button } from '../../src/components/Button'
import { SaveButton } from '../../src/components/kit'
import { Overlay } from '../../src/components/Overlay'
import type { PushMessage } from '../../src/platform/pushMessage'
import { goBack, navigate } from '../../src/services/navigation'
import { removeTokens, saveToken, storage } from '../../src/services/storage'
import { backend, sent } from '../backend'

let mockPush: ((message: PushMessage) => void) | undefined
const mockDevice = jest.fn()
const mockSpeak = jest.fn()
jest.mock('../../src/platform/push', () => ({
  getDeviceId: () => mockDevice(),
  joinPlant: async () => {},
  listenToPush(listener: typeof mockPush) {
    mockPush = listener
    return () => {
      mockPush = undefined
    }
  },
}))
jest.mock('../../src/platform/speech', () => ({
  speechReady: async () => {},
  speak: (text: string) => mockSpeak(text),
}))

const tokens = { access_token: 'a', refresh_token: 'r', expires_in: 7200 }

/** Starts the app on a phone; `session` is what renewing the last visit's session answers. */
const start = async (session?: object) => {
  if (session) saveToken(tokens)
  else removeTokens()
  backend(({ url, body }) => {
    if (!url.includes('/oauth/token')) return { code: 200, dataSource: [] }
    return String(body).includes('refresh_token') ? session : { ...tokens, userId: 7, plantId: '1' }
  })
  // as after a start: the sign-in page of the test before would forget the session
  navigate('AuthLoading')
  await render(<RootApp />)
}

/** Messages are heard a moment after the first picture. */
const listening = () => waitFor(() => expect(mockPush).toBeDefined())

const signIn = async () => {
  await fireEvent.changeText(await screen.findByLabelText('账号'), 'operator')
  await fireEvent.changeText(screen.getByLabelText('密码'), '123456')
  await fireEvent.press(screen.getByText('提交'))
  await screen.findByText('运营监控', { includeHiddenElements: true })
}

/** Of the screen on top. */
const heading = () => screen.getAllByRole('heading')[0]

beforeEach(() => {
  jest.clearAllMocks()
  tabs.Dashboard.screen = async () => () => null
  mockDevice.mockResolvedValue('phone-1')
})

test.each([
  ['opens the tabs with a session that can be renewed', tokens, '运营监控'],
  ['asks to sign in when nobody has been here', undefined, '账户登陆'],
  ['asks to sign in after a refusal', { error: 'invalid_grant' }, '账户登陆'],
  ['can be tried again when no answer makes sense', { code: 500 }, '连接不上服务器，请检查网络后重试'],
])('%s', async (_, session, text) => {
  await start(session)
  expect(await screen.findByText(text)).toBeOnTheScreen()
})

test('a phone that cannot receive pushes can still sign in', async () => {
  jest.spyOn(console, 'warn').mockImplementation()
  mockDevice.mockRejectedValue(new Error('no push service'))
  await start(tokens)
  await signIn()
  await waitFor(() => expect(sent.some(({ url }) => url.includes('/push/stream'))).toBe(true))
})

test.each([
  ['is called there when no phone is', [{ id: 7, deviceId: '' }], [{ deviceId: 'own-1' }]],
  ['has his phone go on ringing', [{ id: 7, deviceId: 'phone-1' }], []],
  ['has it go on ringing, too, when he may not read his account', [], []],
])('who signs in where no push service reaches him hears the backend itself, and %s', async (_, accounts, told) => {
  mockDevice.mockResolvedValue('own-1')
  await start()
  await screen.findByLabelText('账号')
  const dataSource = (url: string) => (url.includes('/rbac/user?') ? accounts : [])
  backend(({ url }) => ({ ...tokens, userId: 7, code: 200, dataSource: dataSource(url) }))
  await signIn()
  const isAsked = (path: string) => sent.some(({ url }) => url.includes(path))
  await waitFor(() => expect(isAsked('/push/stream') && isAsked('/rbac/user?')).toBe(true))
  await act(() => new Promise(setImmediate))
  expect(sent.filter(({ url }) => url.endsWith('/rbac/user/deviceId')).map(({ body }) => body)).toEqual(told)
})

test('each start brings the messages of the user to this phone, and so does taking it out of the pocket', async () => {
  const hear = jest.spyOn(AppState, 'addEventListener')
  const tell = (state: AppStateStatus) => hear.mock.calls.forEach(([, listener]) => listener(state))
  const told = () => sent.filter(({ url }) => url.endsWith('/rbac/user/deviceId')).map(({ body }) => body)
  for (const deviceId of ['phone-1', 'phone-1', 'phone-2']) {
    mockDevice.mockResolvedValue(deviceId)
    await start(tokens)
    await screen.findByText('运营监控')
    expect(told()).toEqual([{ deviceId }])
    await act(async () => (['background', 'active'] as const).forEach(tell))
    expect(told()).toEqual([{ deviceId }, { deviceId }])
    await screen.unmount()
    hear.mockClear()
  }
})

test('a backend that is away for a moment ends no session', async () => {
  await start(new Response('', { status: 502 }))
  await screen.findByText('重试')
  expect(await storage.read('refreshToken')).toBe('r')
  backend(() => ({ ...tokens, dataSource: [] }))
  await fireEvent.press(screen.getByText('重试'))
  expect(await screen.findByText('运营监控')).toBeOnTheScreen()
})

test('a sign-in that fails empties the password, keeps the name and says why', async () => {
  await start()
  const submit = async () => {
    await fireEvent.changeText(screen.getByLabelText('密码'), 'wrong')
    await fireEvent.press(screen.getByText('提交'))
    expect(screen.getByLabelText('密码')).toHaveDisplayValue('')
  }
  await fireEvent.changeText(await screen.findByLabelText('账号'), ' operator ')
  backend(() => ({ error: 'invalid_grant' }))
  await submit()
  expect(sent[0].body).toContain('username=operator&')
  expect(screen.getByText('账号或密码不正确')).toBeOnTheScreen()
  backend(() => Promise.reject(new Error('offline')))
  await submit()
  expect(screen.getByText(/请检查网络/)).toBeOnTheScreen()
  expect(screen.queryByText('账号或密码不正确')).toBeNull()
  expect(screen.getByLabelText('账号')).toHaveDisplayValue(' operator ')
})

test('a phone without a session does not wait for its push number', async () => {
  mockDevice.mockReturnValue(new Promise(() => {}))
  await start()
  expect(await screen.findByText('账户登陆')).toBeOnTheScreen()
})

test('signing in with a code sends one to the number that was typed', async () => {
  await start()
  await fireEvent.changeText(await screen.findByLabelText('账号'), '13800000001')
  await fireEvent.press(screen.getByText('手机短信验证登陆'))
  await fireEvent.press(screen.getByText('获取验证码'))
  expect(sent.at(-1)).toMatchObject({ url: '/code/sms?mobile=13800000001', headers: { deviceId: 'phone-1' } })
})

test('a push is read aloud, and opens its screen once somebody is signed in', async () => {
  await start()
  await listening()
  await act(async () => mockPush!({ title: '会议提醒', body: '九点', actionIdentifier: 'opened' }))
  expect(mockSpeak.mock.lastCall).toEqual(['会议提醒 九点'])
  await signIn()
  expect(heading()).toHaveTextContent('我的会议')
  await act(async () => mockPush!({ title: '上岗提醒', body: '' }))
  await act(async () => mockPush!({ title: '上岗提醒 ', body: '', actionIdentifier: 'opened' }))
  expect(heading()).toHaveTextContent('我的会议')
  await act(async () => mockPush!({ title: '上岗提醒', body: '', actionIdentifier: 'opened' }))
  expect(heading()).toHaveTextContent('排班管理')
  await act(async () => mockPush!({ title: '绩效阶段提醒', body: '', actionIdentifier: 'opened' }))
  expect(heading()).toHaveTextContent(/绩效目标$/)
  await screen.unmount()
  expect(mockPush).toBeUndefined()
})

test('a call that nobody looked at is still there on his return, and goes once it was seen', async () => {
  await start(tokens)
  await screen.findByText('运营监控')
  await listening()
  const hear = jest.spyOn(AppState, 'addEventListener')
  const turn = (state: AppStateStatus) => {
    Object.assign(AppState, { currentState: state })
    hear.mock.calls.forEach(([, listener]) => listener(state))
  }
  const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(1000 * seconds))
  jest.useFakeTimers()
  turn('background')
  await act(async () => {
    showPush({ title: '按灯报警', body: '一号线停了' })
    showPush({ title: '会议提醒', body: '九点' })
    showPush({ title: '上岗提醒', body: '明天早班' })
  })
  await pass(60)
  turn('active')
  await pass(9)
  expect(screen.getByText('一号线停了')).toBeOnTheScreen()
  await pass(1)
  expect(screen.queryByText('一号线停了')).toBeNull()
  jest.useRealTimers()
})

test('who opens a message has answered what was asked before with no, and finds a panel again', async () => {
  const answers: number[] = []
  const Form = () => (
    <>
      <Overlay visible>
        <Text>筛选</Text>
      </Overlay>
      <Button
        title="删除"
        onPress={async () => answers.push(await ask({ title: '是否删除？', buttons: ['否', '是'] }))}
      />
    </>
  )
  jest.replaceProperty(routes, 'PutAc', { title: '表单', screen: async () => Form })
  await start(tokens)
  await screen.findByText('运营监控')
  await listening()
  await act(async () => navigate('PutAc'))
  await fireEvent.press(await screen.findByText('删除', { includeHiddenElements: true }))
  expect(await screen.findByText('是否删除？')).toBeOnTheScreen()
  await act(async () => mockPush!({ title: '会议提醒', body: '九点', actionIdentifier: 'opened' }))
  expect(heading()).toHaveTextContent('我的会议')
  expect(answers).toEqual([-1])
  expect(screen.queryByText(/是否删除？|筛选/)).toBeNull()
  await act(async () => goBack())
  expect(screen.getByText('筛选')).toBeOnTheScreen()
})

test('leaving the signed-in screens drops them all, and the session', async () => {
  await start(tokens)
  await screen.findByText('运营监控')
  await act(async () => {
    navigate('Work')
    navigate('MyMeeting')
  })
  await act(async () => navigate('Login'))
  await expect(storage.read('refreshToken')).rejects.toThrow('missing')
  await signIn()
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent(/运营监控/)
})

test('a save that ends late closes its own form, not what lies there by then', async () => {
  let end: (answer: object) => void
  const save = () => new Promise<object>(resolve => (end = resolve))
  jest.replaceProperty(routes, 'PutAc', { title: '表单', screen: async () => () => <SaveButton save={save} /> })
  await start(tokens)
  await screen.findByText('运营监控')
  await act(async () => navigate('Setup'))
  await act(async () => navigate('PutAc'))
  await fireEvent.press(await screen.findByText('确定'))
  await act(async () => goBack())
  await act(async () => end!({ code: 200, name: '照明' }))
  expect(await screen.findByText('“照明”已提交')).toBeOnTheScreen()
  await fireEvent.press(screen.getByText('确定'))
  expect(heading()).toHaveTextContent('设置')
})

test('a screen that breaks or cannot be loaded leaves the others alone', async () => {
  jest.spyOn(console, 'error').mockImplementation()
  const load = jest.fn().mockRejectedValueOnce(new Error('offline'))
  load.mockResolvedValue(() => {
    throw new Error('broken')
  })
  jest.replaceProperty(routes, 'MyMeeting', { title: '我的会议', screen: load })
  await start(tokens)
  await screen.findByText('运营监控')
  await act(async () => navigate('MyMeeting'))
  expect(screen.getByText(/页面无法显示/)).toBeOnTheScreen()
  load.mockResolvedValue(() => <Text>会议</Text>)
  await fireEvent.press(screen.getByText('重试'))
  expect(await screen.findByText('会议')).toBeOnTheScreen()
})

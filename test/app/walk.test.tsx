import { act, fireEvent, render, screen, within } from '@testing-library/react-native'
import { createApp } from '../../demo/app'
import { seeds } from '../../demo/seeds'
import { basicData, work } from '../../src/app/hubs/entries'
import { RootApp } from '../../src/app/RootApp'
import { tabs } from '../../src/app/tabs'
import { navigate } from '../../src/services/navigation'

jest.mock('../../src/platform/push', () => ({
  getDeviceId: async () => 'phone',
  joinPlant: async () => {},
  listenToPush: () => () => {},
}))
jest.mock('expo-camera', () => ({
  Camera: { requestCameraPermissionsAsync: async () => ({ granted: true }) },
  CameraView: 'CameraView',
}))
jest.mock('../../src/platform/speech', () => ({ speechReady: async () => {}, speak: () => {} }))

// every screen on a busy machine
jest.setTimeout(180_000)

const plant = createApp({ seeds, seed: 'plant', log: () => {} })
let running = 0
const refused: string[] = []
/** The network goes away with the answer to what a form stores. */
let losesAnswers = false
let isCut = false
const stored: string[] = []
globalThis.fetch = (async (url: string, init?: RequestInit) => {
  running++
  try {
    if (isCut) throw new TypeError('Network request failed')
    const answer = await plant.request(url, init)
    if (init?.method === 'POST' && answer.ok) {
      stored.push(`${url} ${init.body}`)
      isCut = losesAnswers
      if (isCut) throw new TypeError('Network request failed')
    }
    if (!answer.ok) refused.push(`${answer.status} ${init?.method ?? 'GET'} ${url}`)
    return answer
  } finally {
    running--
  }
}) as typeof fetch

/** Until nothing is asked of the backend any more. */
const settle = () =>
  act(async () => {
    for (let quiet = 0; quiet < 5; quiet = running ? 0 : quiet + 1) await new Promise(setImmediate)
  })

const open = async (name: string) => {
  // a question of the screen before, and what has become of its record
  for (const later of screen.queryAllByText(/^(稍后再说|取消)$/)) await fireEvent.press(later)
  for (const dialog of screen.queryAllByRole('dialog')) await fireEvent.press(within(dialog).getAllByRole('button')[0]!)
  await act(async () => (navigate as (name: string) => void)(name))
  await settle()
  // what the last form has stored only in part
  for (const no of screen.queryAllByText('放弃')) await fireEvent.press(no)
}

const press = async (label?: string) => {
  const button = screen.queryAllByRole('button').find(({ props }) => props.accessibilityLabel === label)
  if (!button) return false
  await fireEvent.press(button)
  await settle()
  return true
}

const signIn = async () => {
  await render(<RootApp />)
  await open('Login')
  await fireEvent.changeText(screen.getByLabelText('账号'), 'admin')
  await fireEvent.changeText(screen.getByLabelText('密码'), '123456')
  await fireEvent.press(screen.getByText('提交'))
  await settle()
}

const entries = [...work, ...basicData].flatMap(section => section.entries.map(({ route }) => route))

test('a phone draws every screen that the tabs and hubs lead to, with its first record and its form', async () => {
  const faults: string[] = []
  let place = 'start'
  const note = (...parts: unknown[]) => void faults.push(`${place}: ${parts.join(' ').slice(0, 500)}`)
  jest.spyOn(console, 'error').mockImplementation(note)
  jest.spyOn(console, 'warn').mockImplementation(note)
  const check = () => screen.queryByText(/页面无法显示/) && note('the screen is broken')

  await signIn()
  for (const name of [...Object.keys(tabs), ...entries]) {
    await open('Work')
    for (const way of [[], ['新增'], [undefined, '编辑']]) {
      place = [name, ...way].join(' ')
      await open(name)
      for (const label of way) if (!(await press(label))) break
      check()
    }
  }
  expect(faults).toEqual([])
  expect(refused).toEqual([])
})

test('a new record is stored once when the answer gets lost and the user presses again', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] })
  await signIn()
  const forms: string[] = []
  const twice: string[] = []
  for (const name of entries) {
    await open('Work')
    await open(name)
    if (!(await press('新增'))) continue
    const buttons = () => ['确定', '提交', '保存'].flatMap(title => screen.queryAllByText(title))
    for (const input of screen.queryAllByPlaceholderText(/./)) await fireEvent.changeText(input, '5')
    stored.length = 0
    for (const isLost of [true, false]) {
      losesAnswers = isLost
      for (const button of buttons()) await fireEvent.press(button)
      await settle()
      isCut = false
    }
    // whatever the machine is busy with, the phone has found out what became of it
    await act(async () => jest.advanceTimersByTimeAsync(10_000))
    if (stored.length) forms.push(name)
    // photos count only through the claim that names them
    const records = stored.filter(record => !record.startsWith('/hr/hrCompetencyEvidence'))
    twice.push(...records.filter((record, at) => records.indexOf(record) < at))
  }
  expect(twice).toEqual([])
  expect(forms.length).toBeGreaterThan(20)
})

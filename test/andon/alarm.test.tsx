import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { OverlayHost } from '../../src/components/OverlayHost'
import { choosePictures } from '../../src/platform/pictures'
import type { AndonRecord } from '../../src/records/andon'
import { NewAndon } from '../../src/screens/andon/NewAndon'
import { StopClock } from '../../src/screens/andon/StopClock'
import { setTopLevelNavigator, type ScreenProps } from '../../src/services/navigation'
import * as pictures from '../../src/services/pictures'
import { backend, sent } from '../backend'
import { call, plant, press, saved, startWork, toasts } from './plant'

jest.mock('../../src/platform/pictures', () => ({
  hasCamera: () => true,
  choosePictures: jest.fn(),
  shrink: async () => ({ name: 'a.jpg', path: 'file:///a.jpg' }),
}))

beforeAll(startWork)
beforeEach(() => void (toasts.length = 0))

describe('an alarm', () => {
  const categories = [{ andonCatName: '设备故障' }, { andonCatName: '质量异常' }]
  const responder = { responder: '王建国', responderId: 9, deviceId: 'phone-9' }
  const rows = { andonCategory: categories, andonResponder: [responder] }
  const raise = async (category?: string) => {
    await render(<NewAndon params={{ lineName: '水泵线' }} />)
    await screen.findByText('设备故障')
    if (category) await press(category)
    await press('确定')
  }
  const nobody = { responder: null, responderId: null, deviceId: null }

  test.each([
    ['goes to who is set up for its category', '质量异常', responder],
    ['without a category goes to nobody in particular', undefined, nobody],
  ])('%s', async (_, category, expected) => {
    backend(plant(rows))
    await raise(category)
    const asked = sent.filter(({ url }) => url.includes('andonResponder')).map(({ url }) => decodeURIComponent(url))
    const station = 'LINE_NAME$eq=水泵线&STATION_NAME$eq=螺钉锁付'
    expect(asked).toEqual(category ? [`/andon/andonResponder?${station}&ANDON_CAT$eq=${category}`] : [])
    const [[, , body]] = saved()
    expect(body).toMatchObject({
      lineId: 22,
      lineName: '水泵线',
      stationName: '螺钉锁付',
      breakdownCategory: category ?? null,
      discription: null,
      andonImages: '[]',
      claimer: '李晓燕',
      claimerId: 7,
      ...expected,
    })
  })

  test.each([
    ['the backend fails to tell', () => ({ code: 500 })],
    ['a gateway cannot ask', () => new Response('<html>', { status: 502 })],
  ])('goes out all the same when %s who responds', async (_, tell) => {
    const answer = plant(rows)
    backend(request => (request.url.includes('andonResponder') ? tell() : answer(request)))
    await raise('设备故障')
    await waitFor(() => expect(saved()).toMatchObject([['POST', '/andon/andon', nobody]]))
  })

  test('asks once more who responds when the first question met a fault', async () => {
    const answer = plant(rows)
    const faults = [{ code: 500 }]
    backend(request => (request.url.includes('andonResponder') && faults.pop()) || answer(request))
    await raise('设备故障')
    await waitFor(() => expect(saved()).toMatchObject([['POST', '/andon/andon', responder]]))
  })

  test('waits for its responder in a dead spot, and says so', async () => {
    jest.useFakeTimers({ advanceTimers: true })
    const answer = plant(rows)
    let comeBack!: () => void
    const network = new Promise<void>(resolve => (comeBack = resolve))
    backend(request => (request.url.includes('andonResponder') ? network.then(() => answer(request)) : answer(request)))
    await raise('设备故障')
    await act(async () => jest.advanceTimersByTime(10_000))
    expect(toasts).toEqual(['报警尚未确认送达，请直接联系相关人员'])
    expect(saved()).toEqual([])
    await act(async () => comeBack())
    await waitFor(() => expect(saved()).toMatchObject([['POST', '/andon/andon', responder]]))
    jest.useRealTimers()
  })

  test('is raised once, though its answer gets lost', async () => {
    const andon: object[] = [{ ...call, id: 7 }]
    const answer = plant({ ...rows, andon })
    backend(request => {
      if (request.method === 'GET') return answer(request)
      andon.unshift({ ...(request.body as object), id: 8 })
      throw new TypeError('Failed to fetch')
    })
    const navigate = jest.fn()
    setTopLevelNavigator({ navigate, goBack: () => {} })
    await raise('设备故障')
    await waitFor(() =>
      expect(navigate).toHaveBeenCalledWith('NewAndon', { raised: expect.objectContaining({ id: 8 }) }),
    )
    expect(saved()).toHaveLength(1)
  })

  test('of another category does not wait for the answer to the first', async () => {
    const answer = plant(rows)
    let end!: () => void
    const late = new Promise<void>(resolve => (end = resolve))
    backend(request => (request.method === 'GET' ? answer(request) : late.then(() => answer(request))))
    await raise()
    // a second press of the same is none
    for (const button of ['确定', '质量异常', '确定']) await press(button)
    await waitFor(() =>
      expect(saved()).toMatchObject(
        [null, '质量异常'].map(breakdownCategory => ['POST', '/andon/andon', { breakdownCategory }]),
      ),
    )
    await act(async () => end())
  })

  test('that was raised while another one was on its way is a stop of its own', async () => {
    backend(plant({ ...rows, andon: [call, { ...call, id: 2 }] }))
    const navigate = jest.fn()
    const goBack = jest.fn()
    setTopLevelNavigator({ navigate, goBack })
    const Screen = ({ id, breakdownCategory }: AndonRecord) => (
      <>
        <NewAndon params={{ raised: { ...call, id, breakdownCategory } }} />
        <OverlayHost />
      </>
    )
    const { rerender } = await render(<Screen id={1} breakdownCategory="安全隐患" />)
    await rerender(<Screen id={2} breakdownCategory="设备故障" />)
    for (const [category, stays] of [
      ['设备故障', true],
      ['安全隐患', false],
    ] as const) {
      expect(screen.getByText(`水泵线-螺钉锁付-${category}`)).toBeOnTheScreen()
      await press('关闭')
      expect(goBack).toHaveBeenCalledTimes(stays ? 0 : 1)
    }
    expect(saved()).toMatchObject([2, 1].map(id => ['PUT', '/andon/andon', { id, status: 3 }]))
  })

  test('does not wait for its picture', async () => {
    backend(plant(rows))
    jest.mocked(choosePictures).mockResolvedValue([{ uri: 'file:///a.jpg' }])
    let arrive!: (key: string) => void
    jest.spyOn(pictures, 'storePicture').mockReturnValue(new Promise(resolve => (arrive = resolve)))
    const Screen = () => {
      const [params, setParams] = useState<ScreenProps<'NewAndon'>['params']>({ lineName: '水泵线' })
      setTopLevelNavigator({ navigate: (_, next) => setParams(next!), goBack: () => {} })
      return <NewAndon params={params} />
    }
    await render(
      <>
        <Screen />
        <OverlayHost />
      </>,
    )
    await fireEvent.press(screen.getByLabelText('添加图片'))
    await press('图片库')
    await press('确定')
    expect(await screen.findByText('关闭')).toBeTruthy()
    await act(async () => arrive('a.jpg'))
    expect(saved()).toMatchObject([
      ['POST', '/andon/andon', { andonImages: '[]' }],
      ['PUT', '/andon/andon', { id: 1, andonImages: '[{"url":"a.jpg"}]' }],
    ])
    setTopLevelNavigator(undefined)
  })
})

test('a stop is measured in minutes, up to the first try to close it', async () => {
  jest.useFakeTimers({ advanceTimers: true })
  backend(plant({ andon: [call] }, { andon: 500 }))
  const leave = jest.fn()
  await render(<StopClock call={{ ...call, startTime: Date.now() - 10 * 60_000 }} leave={leave} onEnd={() => {}} />)
  expect(screen.getByText(/报警未能送达/)).toBeTruthy()
  await press('关闭')
  expect(leave).not.toHaveBeenCalled()
  await act(async () => jest.advanceTimersByTime(5 * 60_000))
  backend(plant({ andon: [call] }))
  await press('关闭')
  const [[, , body]] = saved()
  expect(body).toMatchObject({ id: 1, status: 3, durance: expect.closeTo(10, 1) })
  expect(leave).toHaveBeenCalled()
  jest.useRealTimers()
})

test('a stop that has ended is not measured again', async () => {
  backend(plant({ andon: [{ id: 1, status: 3, endTime: 5, durance: 0.26 }] }))
  const leave = jest.fn()
  await render(<StopClock call={{ ...call, startTime: Date.now() - 600_000 }} leave={leave} onEnd={() => {}} />)
  await press('关闭')
  expect(saved()).toEqual([])
  expect(leave).toHaveBeenCalled()
})

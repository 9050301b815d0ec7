/*
 * Takes the equipment screens through whole tasks, from opening a form to the request that reaches
 * the backend. Each test scripts the backend, presses and types as a user would, and then compares
 * the recorded writes, the toasts and the navigation. The screens are rendered together with the
 * overlay host, and the navigation and toast mocks are shared by all tests and cleared before
 * each.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { OverlayHost } from '../../src/components/OverlayHost'
import type { CarePlan } from '../../src/records/equipment'
import { PutEcList } from '../../src/screens/equipment/careItems'
import { EcPlanDetail } from '../../src/screens/equipment/EcPlanDetail'
import { NewEquList } from '../../src/screens/equipment/machines'
import { NewEquPart } from '../../src/screens/equipment/machineParts'
import { PutEcPlan } from '../../src/screens/equipment/PutEcPlan'
import { PutEquSys } from '../../src/screens/equipment/systems'
import { noonOf } from '../../src/services/dates'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

jest.mock('../../src/components/scan', () => ({
  ...jest.requireActual('../../src/components/scan'),
  // Stands in for the camera: it offers a code for care item 3 to the caller's own check, and
  // gives back undefined if that refuses it or an empty object if it does not.
  scanCode: async (_: string, { refuse }: { refuse: (code: object) => Promise<unknown> }) =>
    (await refuse({ ecListId: 3 })) ? undefined : {},
}))

const navigate = jest.fn()
const goBack = jest.fn()
const toast = jest.fn()

beforeAll(() => {
  signIn()
  setTopLevelNavigator({ navigate, goBack })
  setToastDisplay(toast)
})
// Clears the recorded calls only; the navigator and toast display set once above stay connected.
beforeEach(() => jest.clearAllMocks())

/**
 * The overlay host comes after the screen in the tree, so with equal texts the last match is the
 * one in an overlay. The press helper relies on this order.
 */
const open = (one: ReactElement) =>
  render(
    <>
      {one}
      <OverlayHost />
    </>,
  )
/** Presses the topmost of what is called so. */
const press = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!)

test('an emptied field of a care item is cleared, and a failed save keeps the form', async () => {
  backend(() => ({ code: 500 }))
  await open(<PutEcList params={{ id: 3, checkPoint: '电控柜', repairMethod: '紧固端子', needTime: 20 }} />)
  await fireEvent.changeText(screen.getByLabelText('修复方法： '), '')
  await press('新建保养项')
  await waitFor(() => expect(toast).toHaveBeenCalledWith('保存失败，请重新发送！', expect.anything()))
  expect(writes()).toMatchObject([{ method: 'PUT' }])
  // Only the id and the changed field are sent. The emptied field goes out as an empty string,
  // because leaving it out would look like no change, as it does for the check point and the time.
  expect(writes()[0].body).toEqual({ id: 3, repairMethod: '' })
  expect(navigate).not.toHaveBeenCalled()
})

test('a plan is moved to another day, and keeps its owner and the check-in of a moment ago', async () => {
  // The backend already has the plan as checked in, while the form below is opened with the older
  // status 0.
  backend(() => ({ code: 200, dataSource: [{ id: 5, status: 1 }] }))
  const now = new Date()
  await open(<PutEcPlan params={{ id: 5, ecListId: 3, owner: '王建国', status: 0, ecDay: 0, ecStart: '08:00:00' }} />)
  // Day and start are known from the plan, yet submitting must send nothing until all three rows
  // have been chosen afresh.
  await press('提交')
  for (const row of ['日期： ', '起始： ', '结束： ']) {
    expect(writes()).toEqual([])
    await press(row)
    await press('确定')
  }
  await press('提交')
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('EquipmentCare', undefined))
  const body = writes()[0].body as Required<CarePlan>
  // With neither status nor owner in the body, saving cannot undo the check-in or change the
  // owner. The comparison also fixes the order of the keys.
  expect(Object.keys(body)).toEqual(['id', 'ecDay', 'ecStart', 'ecEnd'])
  // The day is stored as its noon, whereas the start is a full point in time, here less than a
  // minute after the test's own clock reading.
  expect(body.ecDay).toBe(noonOf(now))
  expect(new Date(body.ecStart!).getTime() - now.getTime()).toBeLessThan(60_000)
})

/**
 * Pictures are kept as JSON text; a missing one is a list with a single entry whose address is
 * null, not an empty list.
 */
const photo = '[{"url":"EC/1.jpg"}]'
const none = '[{"url":null}]'

// Each row gives the name of the state, the plan's fields, the buttons that must be offered and
// the report that submitting sends, or undefined where no report can be sent.
test.each<[string, CarePlan, string[], object | undefined]>([
  ['planned', { status: 0 }, ['取消该计划', '提交报告'], { checkReport: '', ecPicBefore: none, ecPicAfter: none }],
  [
    'reported before the check-in',
    { status: 0, checkReport: '已润滑', ecPicBefore: photo },
    ['取消该计划', '提交报告'],
    { checkReport: '已润滑', ecPicBefore: photo, ecPicAfter: none },
  ],
  ['checked in', { status: 1 }, ['提交报告'], { checkReport: '', ecPicBefore: none, ecPicAfter: none }],
  ['done', { status: 1, checkReport: '已润滑', ecPicBefore: photo }, [], undefined],
])('a plan that is %s', async (_, plan, buttons, report) => {
  backend(({ url }) => ({
    code: 200,
    dataSource: [url.includes('maEcList') ? { id: 3, checkPoint: '电控柜' } : { id: 5, ...plan }],
  }))
  await open(<EcPlanDetail params={{ id: 5, ecListId: 3, ...plan }} />)
  await screen.findByText('电控柜')
  // Filtering the full list of titles checks the absent buttons together with the present ones.
  expect(['取消该计划', '提交报告'].filter(title => screen.queryByText(title))).toEqual(buttons)
  expect(screen.queryAllByLabelText('查看图片1')).toHaveLength(plan.ecPicBefore ? 1 : 0)
  if (!report) return expect(screen.getByText('已润滑')).toBeTruthy()
  await press('提交报告')
  // What was reported earlier is sent along again: in the second row the text and the first photo
  // return unchanged, and only the missing photo is filled in as none.
  await waitFor(() => expect(writes()).toMatchObject([{ method: 'PUT', body: { id: 5, ...report } }]))
})

test('who has checked in can still cancel the plan', async () => {
  const plan: CarePlan = { id: 5, ecListId: 3, status: 0 }
  backend(({ method, body }) => {
    // Writes the check-in into the plan, so that later reads return it. The screen is given a copy
    // and does not see this change by itself.
    if (method === 'PUT') Object.assign(plan, body)
    return { code: 200, dataSource: [plan] }
  })
  await open(<EcPlanDetail params={{ ...plan }} />)
  await press('扫码签到')
  await waitFor(() => expect(toast).toHaveBeenCalledWith('签到发送成功！', expect.anything()))
  // A plan opened as checked in has no such button, according to the table above; here the screen
  // was opened before the check-in and must go on offering it.
  await press('取消该计划')
  await press('确定')
  await waitFor(() => expect(writes()).toMatchObject([{ method: 'PUT' }, { method: 'DELETE' }]))
})

test('a machine never stands at a station of another line', async () => {
  const lines = [21, 22].map(lineId => ({ lineId, lineName: `线${lineId}` }))
  // Both lines get a station of the same name, so the station would still look valid after the
  // change of line. It can only vanish because the form clears it.
  backend(({ url }) => ({ code: 200, dataSource: url.endsWith('/line') ? lines : [{ id: 1, opName: '包装' }] }))
  await open(<NewEquList />)
  for (const text of ['所属产线：', '线21', '确定', '所属工位：', '包装', '所属产线：', '线22', '确定'])
    await press(text)
  await press('增加')
  // Index 1 is the second machine, the one just added; the first is left without a name.
  await fireEvent.changeText(screen.getAllByLabelText('设备名称')[1], '压机')
  await press('确定')
  await waitFor(() => expect(writes()).toHaveLength(1))
  const { equArr, ...head } = writes()[0].body as { equArr: string }
  expect(head).toEqual({ lineId: 22, opName: null })
  // The machines travel as JSON text inside the body, and fields left empty become null.
  expect(JSON.parse(equArr)).toMatchObject([{ equipmentName: null }, { equipmentName: '压机', assetNb: null }])
})

test.each([
  { name: 'a system', form: () => <PutEquSys params={undefined} />, button: '确定' },
  { name: 'a batch of parts', form: () => <NewEquPart />, more: '增加', button: '确定' },
  { name: 'a batch of machines', form: () => <NewEquList />, more: '增加', button: '确定' },
  { name: 'a care item', form: () => <PutEcList params={undefined} />, button: '新建保养项' },
  {
    name: 'a plan',
    form: () => <PutEcPlan params={{ ecListId: 3, owner: '王建国' }} />,
    rows: ['日期： ', '起始： ', '结束： '],
    button: '提交',
  },
])('$name is stored once when the answer gets lost', async ({ form, more, rows = [], button }) => {
  jest.useFakeTimers()
  const stored: object[] = []
  // Once set, each request fails until the test restores the network, including those that look
  // for the stored record.
  let isCut = false
  backend(({ method, body }) => {
    if (isCut) throw new TypeError('Network request failed')
    if (method === 'GET') return { code: 200, dataSource: stored }
    // A batch arrives as JSON text under one of two names. Its first entry is unpacked beside the
    // shared fields, so that a later search finds a row shaped like a stored record.
    const { partArr, equArr = partArr, ...head } = body as Partial<Record<string, string>>
    stored.unshift({ id: 5, ...(equArr && JSON.parse(equArr)[0]), ...head })
    // The record is stored before the error is thrown: the backend has it, but the phone cannot
    // know.
    isCut = true
    throw new TypeError('Network request failed')
  })
  await open(form())
  await fireEvent.changeText(screen.getAllByPlaceholderText(/^请输入/)[0], '测量')
  if (more) await press(more)
  // nothing could be found again that has no name at all
  await fireEvent.changeText(screen.getAllByPlaceholderText('请输入')[0], '电控柜')
  for (const row of rows) {
    await press(row)
    await press('确定')
  }
  await press(button)
  await waitFor(() => expect(toast).toHaveBeenCalledWith(expect.stringContaining('正在核对'), expect.anything()))
  isCut = false
  // Some forms navigate and others go back, so the calls are added up: the form must be left
  // exactly once. The waiting itself moves the fake clock forward.
  await waitFor(() => expect(navigate.mock.calls.length + goBack.mock.calls.length).toBe(1), { timeout: 5000 })
  // A second POST here would mean that the form had sent the record again instead of finding it.
  expect(writes()).toMatchObject([{ method: 'POST' }])
  jest.useRealTimers()
})

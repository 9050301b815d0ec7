import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import type { QrScanner } from '../../src/components/QrScanner'
import { writeCode } from '../../src/records/codes'
import { AndonDeal } from '../../src/screens/andon/AndonDeal'
import { AndonDetail } from '../../src/screens/andon/AndonDetail'
import { AndonReport } from '../../src/screens/andon/AndonReport'
import { StopMinutes, useMinutesSince } from '../../src/screens/andon/calls'
import { EditAr, NewAr } from '../../src/screens/andon/responders'
import { AcceptAndonQR, PassAndonQR } from '../../src/screens/andon/scanners'
import { SpareDraw } from '../../src/screens/andon/SpareDraw'
import { ageText } from '../../src/services/dates'
import { backend, sent } from '../backend'
import { call, plant, press, saved, startWork, toasts } from './plant'

let read: Parameters<typeof QrScanner>[0]['onRead']
jest.mock('../../src/components/QrScanner', () => ({
  QrScanner: ({ onRead }: { onRead: typeof read }) => {
    read = onRead
    return null
  },
}))

beforeAll(startWork)
beforeEach(() => void (toasts.length = 0))

test('minutes go on by themselves and stand out above fifteen', async () => {
  jest.useFakeTimers()
  const start = Date.now() - 15 * 60_000
  const Row = () => <StopMinutes minutes={useMinutesSince(start)} />
  await render(<Row />)
  expect(screen.getByText('15 分钟')).not.toHaveStyle({ color: '#f5222d' })
  await act(async () => jest.advanceTimersByTime(60_000))
  expect(screen.getByText('16 分钟')).toHaveStyle({ color: '#f5222d' })
  jest.useRealTimers()
})

test.each([
  [-3, '0分钟 前'],
  [59, '59分钟 前'],
  [60, '1小时 前'],
  [24 * 60 - 1, '23小时 前'],
  [24 * 60, '1天 前'],
  [30 * 24 * 60 - 1, '29天 前'],
  [60 * 24 * 60, '2月 前'],
])('%i minutes read "%s"', (minutes, text) => expect(ageText(minutes)).toBe(text))

test.each([
  ['its caller ends a stop', { claimerId: '7' }, true],
  ['a stop that is over is not ended again', { claimerId: '7', endTime: 1 }, false],
  ['nobody else ends a stop', { claimerId: 8 }, false],
])('%s', async (_, own, mayEnd) => {
  backend(plant({ andonDetail: [{ id: 501, claimer: '李晓燕' }] }))
  await render(<AndonDetail params={{ ...call, ...own }} />)
  await screen.findByText('李晓燕')
  expect(screen.queryAllByText('恢复生产')).toHaveLength(mayEnd ? 1 : 0)
})

test('a call that nobody has handled tells what it knows itself', async () => {
  backend(plant({}))
  await render(<AndonDetail params={{ ...call, claimer: '李晓燕', discription: '电批不转' }} />)
  for (const text of ['李晓燕', '电批不转', '待响应']) expect(await screen.findByText(text)).toBeTruthy()
})

test('stations go with their line: one of another line would never call', async () => {
  backend(
    plant({
      line: [
        { lineId: 21, lineName: '电机线' },
        { lineId: 22, lineName: '水泵线' },
      ],
      prdLineStation: [{ id: 1, opName: '螺钉锁付' }],
    }),
  )
  const { rerender } = await render(
    <>
      <NewAr />
      <OverlayHost />
    </>,
  )
  const choose = async (row: string, choice: string) => {
    await press(row)
    await fireEvent.press(await screen.findByText(choice))
    await fireEvent.press(screen.getAllByText('确定').at(-1)!)
  }
  await choose('产线名称', '水泵线')
  await choose('工位名称', '螺钉锁付')
  await press('确定')
  await choose('产线名称', '电机线')
  await press('确定')
  expect(saved()).toMatchObject([
    ['POST', '/andon/andonResponder', { lineName: '水泵线', stationArr: '["螺钉锁付"]' }],
    ['POST', '/andon/andonResponder', { lineName: '电机线', stationArr: '[]' }],
  ])

  await rerender(
    <>
      <EditAr params={{ id: 5, lineName: '水泵线', stationName: '螺钉锁付', andonCat: '设备', responder: '王建国' }} />
      <OverlayHost />
    </>,
  )
  await choose('产线名称', '电机线')
  await press('确定')
  expect(saved().at(-1)).toEqual(['PUT', '/andon/andonResponder', { id: 5, lineName: '电机线', stationName: null }])
})

const machines = {
  maEquipment: [{ equipmentName: '锁螺丝机' }, { equipmentName: '点胶机' }],
  maSystem: [{ systemName: '机械系统' }],
  maEquPart: [{ partName: '电批头', modelMn: 'PT-T10' }],
}

test('a diagnosis holds what is marked on the screen, and nothing of the equipment before', async () => {
  backend(plant(machines))
  await render(<AndonDeal params={call} />)
  await screen.findByText('点胶机')
  const save = async () => {
    sent.length = 0
    await press('诊断完成')
    return saved()[0][2]
  }
  await press('机械系统')
  await press('锁螺丝机')
  await screen.findByText('电批头')
  await press('电批头')
  await press('修复')
  const first = { id: 501, breakdownEquipment: '锁螺丝机', breakdownSystem: '机械系统' }
  expect(await save()).toEqual({ ...first, breakdownPart: '电批头', tempMeasure: '修复' })
  await press('问题解除')
  expect(saved().slice(1)).toEqual([
    ['PUT', '/andon/andonDetail', { ...first, breakdownPart: '电批头', tempMeasure: '修复' }],
    ['PUT', '/andon/andon', { id: 1, status: 2 }],
  ])
  backend(plant({}, { andonDetail: 500 }))
  await press('问题解除')
  expect(toasts.at(-1)).toBe('保存失败，请重新发送！')

  await press('点胶机')
  expect(screen.queryByText('问题解除')).toBeNull()
  expect(await save()).toEqual({ ...first, breakdownEquipment: '点胶机', breakdownPart: null, tempMeasure: null })
})

test('of two parts with one name the chosen one is replaced', async () => {
  const twins = ['PT-T10', 'PT-T20'].map((modelMn, id) => ({ id: id + 1, partName: '电批头', modelMn }))
  backend(plant({ ...machines, maEquPart: twins }))
  await render(<AndonDeal params={{ ...call, id: 3 }} />)
  for (const choice of ['机械系统', '锁螺丝机', '电批头（PT-T20）', '换新'])
    await fireEvent.press(await screen.findByText(choice))
  await waitFor(() => expect(sent.at(-1)?.url).toContain('MODEL_MN$eq=PT-T20'))
  await press('诊断完成')
  expect(saved()).toMatchObject([['PUT', '/andon/andonDetail', { breakdownPart: '电批头' }]])

  await screen.unmount()
  backend(plant({ ...machines, maEquPart: twins, andonDetail: [saved()[0]![2] as object] }))
  await render(<AndonDeal params={{ ...call, id: 3 }} />)
  await screen.findByRole('radio', { name: '电批头（PT-T20）', checked: true })
})

test('a repair opens as it was saved, and sends only what was touched', async () => {
  const handling = {
    id: 501,
    breakdownEquipment: '锁螺丝机',
    breakdownSystem: '机械系统',
    breakdownPart: '电批头',
    tempMeasure: '修复',
    repairImages: '[{"url":"a.jpg"}]',
  }
  backend(plant({ ...machines, andonDetail: [handling], andon: [{ id: 2, status: 2 }] }))
  const again = { ...call, id: 2 }
  await render(<AndonDeal params={again} />)
  await screen.findByLabelText('删除图片1')
  expect(screen.getAllByRole('radio', { checked: true })).toHaveLength(4)
  await press('问题解除')
  expect(saved()).toEqual([['PUT', '/andon/andon', { id: 2, status: 2 }]])
  await press('放行')
  // its caller ended the call meanwhile: it must not stand among the open ones again
  backend(plant({ andon: [{ id: 2, status: 3 }] }))
  await press('问题解除')
  expect(saved()).toEqual([['PUT', '/andon/andonDetail', { id: 501, tempMeasure: '放行' }]])
})

test('spare parts are drawn as many as were asked for, and never more than there are', async () => {
  backend(plant({ maSparepart: [{ id: 5, partName: '电批头', inventory: 2 }] }))
  await render(<SpareDraw model="PT-T10" />)
  await fireEvent.press(await screen.findByText(/电批头/))
  const draw = () => screen.getByRole('button', { name: '领用' })
  const change = (name: string) => fireEvent.press(screen.getByLabelText(name))
  await change('减少')
  expect(draw()).toBeDisabled()
  await change('增加')
  await change('增加')
  await press('领用')
  expect(await screen.findByText('操作成功')).toBeTruthy()
  expect(saved()).toEqual([['PUT', '/ma/maSparepart/draw', { drawAmount: 2, spareId: 5 }]])
  await change('增加')
  expect(draw()).toBeDisabled()
  await change('减少')

  // somebody else was quicker
  const shelf = [{ id: 5, partName: '电批头', inventory: 0 }]
  backend(({ method }) => ({ code: 200, ...(method === 'GET' ? { dataSource: shelf } : { rows: 0 }) }))
  await press('领用')
  expect(await screen.findByText('库存不足')).toBeTruthy()
})

test('a call ends only when its report is saved', async () => {
  backend(plant({}, { andonDetail: 500 }))
  await render(<AndonReport params={call} />)
  const fill = (name: string, text: string) => fireEvent.changeText(screen.getByLabelText(name), text)
  await fill('填写故障原因', '磨损')
  await fill('填写探测方法', '目视')
  await fill('填写修复步骤', '更换')
  expect(screen.getByRole('button', { name: '提交报告' })).toBeDisabled()
  await fill('填写诊断方法', '测量')
  await press('提交报告')
  expect(toasts).toEqual(['保存失败，请重新提交！'])
  // the next alarm closes every screen
  await screen.unmount()
  await render(<AndonReport params={call} />)
  const texts = { breakdownReason: '磨损', detectMethod: '目视', diagnoseMethod: '测量', repairSteps: '更换' }
  expect(saved()).toEqual([['PUT', '/andon/andonDetail', { id: 501, preventMeasure: null, ...texts }]])

  backend(plant({}))
  await press('提交报告')
  expect(saved().at(-1)).toEqual(['PUT', '/andon/andon', { id: 1, status: 4 }])
  await screen.unmount()
  await render(<AndonReport params={call} />)
  expect(screen.getByLabelText('填写故障原因')).toHaveDisplayValue('')
})

const station = { lineId: 22, opStation: '螺钉锁付', isHead: 3, workFlag: 1 }

test.each([
  ['takes the call over from that moment on', { status: 0 }, true],
  ['does so after the repair as well', { status: 2 }, true],
  ['is told that a colleague has it by now', { responderId: 9 }, false],
  ['is told that production goes on', { status: 3, endTime: 5 }, false],
])('who scans the code of the station %s', async (_, now, isTaken) => {
  backend(plant({ andon: [{ ...call, ...now }] }))
  await render(<AcceptAndonQR params={call} />)
  await act(async () => void read(writeCode('station', station)))
  const taken = { id: 1, status: 1, respondTime: expect.any(Number) }
  expect(saved()).toEqual(isTaken ? [['PUT', '/andon/andon', taken]] : [])
  expect(toasts).toEqual([isTaken ? '签到发送成功！' : '已由他人处理，请刷新'])
})

const colleague = { id: 9, name: '吴浩然', department: '工艺部', ImageUrl: null, date: '' }
const wrong = '错误的二维码，请将手机对准二维码重新尝试'
const invalid = '二维码无效，请将手机对准二维码重新尝试'

test.each([
  ['another station', AcceptAndonQR, writeCode('station', { ...station, opStation: '性能测试' }), wrong],
  ['another line', AcceptAndonQR, writeCode('station', { ...station, lineId: 21 }), wrong],
  ['a machine', AcceptAndonQR, writeCode('equipment', { equipmentId: 1, equipmentName: '锁螺丝机' }), wrong],
  ['a station in place of a colleague', PassAndonQR, writeCode('station', station), invalid],
  ['a colleague without an id', PassAndonQR, writeCode('person', { ...colleague, id: undefined }), invalid],
  ['a web address', PassAndonQR, 'https://example.com', invalid],
])('the code of %s changes nothing', async (_, Scanner, text, message) => {
  backend(plant({}))
  await render(
    <>
      <Scanner params={call} />
      <OverlayHost />
    </>,
  )
  let next: unknown
  await act(async () => void Promise.resolve(read(text)).then(answer => (next = answer)))
  expect(screen.getByText(message)).toBeTruthy()
  await press('确定')
  expect(next).toBe('again')
  expect(saved()).toEqual([])
})

test.each([
  ['station', AcceptAndonQR, writeCode('station', station)],
  ['colleague', PassAndonQR, writeCode('person', colleague)],
])('the code of a %s is sent again while it stays in the picture, unless it was refused', async (_, Scanner, text) => {
  jest.spyOn(console, 'warn').mockImplementation()
  jest.useFakeTimers()
  await render(<Scanner params={call} />)
  const scan = async () => {
    let next: unknown
    await act(async () => void Promise.resolve(read(text)).then(answer => (next = answer)))
    await act(async () => void (await jest.advanceTimersByTimeAsync(20_000)))
    return next
  }
  backend(() => {
    throw new TypeError('Network request failed')
  })
  expect(await scan()).toBe('retry')
  backend(() => ({ code: 500 }))
  expect(await scan()).toBe('again')
  jest.useRealTimers()
})

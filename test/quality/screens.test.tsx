import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { PutInsType } from '../../src/screens/quality/categories'
import { NewSurfaceFlaw, SurfaceFlaw } from '../../src/screens/quality/flaws'
import { IISdetail } from '../../src/screens/quality/incoming'
import { NewInsList } from '../../src/screens/quality/items'
import { IISreport } from '../../src/screens/quality/reports'
import { NewRDC } from '../../src/screens/quality/samples'
import { setTopLevelNavigator } from '../../src/services/navigation'
import * as objectStore from '../../src/services/objectStore'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

const toasts: string[] = []
const navigate = jest.fn()
beforeAll(() => {
  signIn()
  setToastDisplay(text => void toasts.push(text))
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
})
beforeEach(() => {
  toasts.length = 0
  navigate.mockClear()
})

const press = (text: string) => fireEvent.press(screen.getByText(text))
const saved = () => writes().map(({ method, body }) => [method, body])

/** Every read answers these rows, every save this code. */
const plant = (rows: object[], code = 200) =>
  backend(({ method }) =>
    method === 'GET' ? { code: 200, dataSource: rows, page: { records: rows, current: 1, pages: 1 } } : { code },
  )

test.each([
  { results: ['1', null, '0'], shown: ['检验类目2: 尺寸', '检验类目3: 尺寸'] },
  { results: [1, 0, undefined], shown: ['检验类目2: 尺寸', '检验类目3: 尺寸'] },
  { results: ['1', '1'], shown: ['检验项目均已符合要求'] },
  { results: [], shown: ['系统未查询到该产品相关检验信息，请联系相关负责人确认是否已经录入系统'] },
])('of items with the results $results a report still needs $shown', async ({ results, shown }) => {
  plant(results.map((insResult, id) => ({ id, insType: '尺寸', insName: `项目${id}`, insResult })))
  await render(<IISreport params={{ id: 7 }} />)
  for (const text of shown) expect(await screen.findByText(text)).toBeOnTheScreen()
  expect(screen.queryAllByText(/检验类目/)).toHaveLength(shown.filter(text => text.includes('类目')).length)
})

test.each([
  { now: 0, body: { id: 7, status: 4 }, toast: [] },
  { now: 2, body: undefined, toast: ['已由他人处理，请刷新'] },
])('a delivery in status $now is sent back only when nobody was quicker', async ({ now, body, toast }) => {
  plant([{ id: 7, status: now }])
  await render(<IISdetail params={{ id: 7, status: 0 }} />)
  await press('退货')
  expect(saved()).toEqual(body ? [['PUT', body]] : [])
  expect(toasts).toEqual(toast)
  expect(navigate).toHaveBeenCalledWith('IIS', undefined)
})

test.each([
  [200, ['a.png', 'b.png']],
  [400, []],
])('after an answer %i to its deletion a flaw loses the pictures %j', async (code, lost) => {
  const remove = jest.spyOn(objectStore, 'deleteOssFile').mockResolvedValue()
  remove.mockClear()
  plant([{ id: 3, flawName: '划伤', flawPic: '[{"url":"a.png"},{"url":"b.png"}]' }], code)
  await render(
    <>
      <SurfaceFlaw />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(await screen.findByLabelText('删除划伤'))
  expect(saved()).toEqual([])
  await press('确定')
  expect(saved()).toEqual([['DELETE', undefined]])
  expect(remove.mock.calls.map(([key]) => key)).toEqual(lost)
})

test('only a type that is stored can be deleted', async () => {
  await render(<PutInsType params={undefined} />)
  expect(screen.queryByText('删除')).toBeNull()
  await render(<PutInsType params={{ id: 1, insType: '外观' }} />)
  expect(screen.getByText('删除')).toBeOnTheScreen()
})

test('the items of a material are saved together, in their order', async () => {
  plant([{ insType: '外观' }])
  await render(<NewInsList />)
  await fireEvent.changeText(screen.getByLabelText('物料编号'), '30001')
  await fireEvent.changeText(screen.getByLabelText('检验项目'), '划伤')
  await press('增加')
  await fireEvent.changeText(screen.getAllByLabelText('检验要求')[1], '62±0.1mm')
  await press('确定')
  const insArr = '[{"insName":"划伤","insSpec":null},{"insName":null,"insSpec":"62±0.1mm"}]'
  expect(saved()).toEqual([['POST', { materialName: null, materialNb: '30001', insType: null, insArr }]])
})

test('a sample is signed with the name of who took it, and not sent without', async () => {
  plant([])
  await render(<NewRDC />)
  await fireEvent.changeText(screen.getByLabelText('产品名称'), '水泵')
  await press('确定')
  await press('符合要求')
  await press('提交')
  expect([saved(), toasts.length]).toEqual([[], 1])
  await act(async () => {
    await dispatch({ type: 'myInfo/save', payload: { code: 200, dataSource: [{ realName: '郑洁' }] } })
  })
  await fireEvent.changeText(screen.getByLabelText('样本数量： '), '20')
  await press('提交')
  expect(saved()).toEqual([
    [
      'POST',
      {
        lineId: null,
        lineName: null,
        materialName: '水泵',
        materialNb: null,
        insResult: '1',
        ncDisc: null,
        ncNb: null,
        sampleSize: '20',
        ncImg: '[]',
        inspector: '郑洁',
      },
    ],
  ])
})

test.each([
  { name: 'a type', form: () => <PutInsType params={undefined} />, field: '类别名称', button: '确定' },
  { name: 'an item', form: () => <NewInsList />, field: '检验项目', button: '确定' },
  { name: 'a flaw', form: () => <NewSurfaceFlaw />, field: '缺陷名称： ', button: '提交' },
  { name: 'a sample', form: () => <NewRDC />, start: '确定', field: '缺陷描述： ', button: '提交' },
])('$name is stored once when the answer gets lost', async ({ form, start, field, button }) => {
  const stored: object[] = []
  let isCut = false
  backend(({ method, url }) => {
    if (isCut) throw new TypeError('Network request failed')
    if (url.includes('/hr/employee')) return { code: 200, dataSource: [{ realName: '郑洁' }] }
    if (method === 'GET') return { code: 200, dataSource: stored }
    stored.push({})
    isCut = true
    throw new TypeError('Network request failed')
  })
  await render(form())
  if (start) await press(start)
  await fireEvent.changeText(screen.getByLabelText(field), '划伤')
  await press(button)
  expect(toasts).toHaveLength(1)
  isCut = false
  await press(button)
  expect([stored.length, toasts.length]).toEqual([1, 1])
})

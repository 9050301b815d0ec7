/*
 * Renders planning screens against a stubbed backend, presses and types as a planner would, and
 * compares the requests written and the toasts shown with what is expected. A test first gives
 * `backend` a function that answers by method and url, then renders; where a dialog or a picker
 * opens, `OverlayHost` is rendered beside the screen. Several of these functions read variables
 * that the test changes halfway, so that the backend's state moves on under a screen that is
 * already open. The navigator and toast mocks are shared by the tests, so what one test left there
 * can satisfy another's expectation.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { NewCusComplaint } from '../../src/screens/planning/complaints'
import { CreatOrder } from '../../src/screens/planning/CreatOrder'
import { HandPrdPlan } from '../../src/screens/planning/HandPrdPlan'
import { EditOrder, SaleOrderDetail } from '../../src/screens/planning/orders'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn, writes } from '../backend'

const navigator = { navigate: jest.fn(), goBack: jest.fn() }
const toast = jest.fn()
beforeAll(() => {
  signIn()
  setTopLevelNavigator(navigator)
  setToastDisplay(toast)
})

test('a cancelled order loses its plan, and only then', async () => {
  // Read anew at each request, so setting it to 200 later lets the second attempt succeed on the
  // same rendered screen.
  let code = 500
  backend(() => ({ code, dataSource: [{ id: 7, status: 0 }] }))
  await render(
    <>
      <SaleOrderDetail params={{ id: 7, orderNb: 'XS-7', status: 0 }} />
      <OverlayHost />
    </>,
  )
  const cancel = async () => {
    await fireEvent.press(screen.getByText('取消订单'))
    await fireEvent.press(screen.getByText('确定'))
  }
  const calls = () => writes().map(({ method, url }) => `${method} ${url}`)
  await cancel()
  await waitFor(() => expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^操作失败/), expect.anything()))
  // The refused change of the order has to end the sequence: no deletion follows and the screen
  // stays open, so the planner can try again.
  expect(calls()).toEqual(['PUT /sale/saleOrder'])
  expect(navigator.goBack).not.toHaveBeenCalled()

  code = 200
  await cancel()
  await waitFor(() => expect(navigator.goBack).toHaveBeenCalled())
  expect(writes()[1].body).toEqual({ id: 7, status: 3 })
  // The refused first attempt is cut off. The order is changed before its rows are deleted, since
  // the other way round a refusal would leave an open order without its plan.
  expect(calls().slice(1)).toEqual([
    'PUT /sale/saleOrder',
    'DELETE /lg/lgMps2?ORDER_NB$eq=XS-7',
    'DELETE /lg/lgLfs?ORDER_NB$eq=XS-7',
  ])
})

test('a run is saved by hand only when its line has told the cycle time', async () => {
  let tell: (answer: object) => void
  // Stays pending until `tell` is called, so the test decides at which moment the cycle time
  // arrives.
  const product = new Promise<object>(resolve => (tell = resolve))
  const lines = [{ lineId: 22, lineName: '水泵总装线' }]
  // `prdProductLineInfo` has to be checked first, because /line/i matches that url too and would
  // answer with the list of lines.
  backend(({ method, url }) =>
    url.includes('prdProductLineInfo')
      ? product
      : url.includes('saleOrder')
        ? { code: 200, dataSource: [{ id: 7, orderVolume: 100, status: 0 }] }
        : { code: 200, dataSource: method === 'GET' && /line/i.test(url) ? lines : [] },
  )
  await render(
    <>
      <HandPrdPlan params={{ orderId: 7, orderNb: 'XS-7', materialNb: '10007', materialName: '水泵', volume: 100 }} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(screen.getByText('产线名称'))
  await fireEvent.press(await screen.findByText('水泵总装线'))
  await fireEvent.changeText(screen.getByLabelText(/排产数量/), '100')
  await fireEvent.press(screen.getByText('确定'))
  // The button was pressed while the cycle time was still pending. Now 100 pieces of 60 s give
  // 6000 s, which the screen shows as 1.67 hours.
  tell!({ code: 200, dataSource: [{ ct: 60 }] })
  await screen.findByText('1.67')
  // The early press must not be kept and carried out once the answer is there; saving takes
  // another press.
  expect(writes()).toEqual([])

  await waitFor(() => expect(screen.getByRole('button', { name: '确定' })).toBeEnabled())
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() =>
    expect(sent.find(({ method }) => method === 'POST')?.body).toMatchObject({ scheduleLength: 6000 }),
  )
})

test('who plans an order that a colleague has just planned is told so, and may replace that plan', async () => {
  // The keys are patterns tried in this order, and the first that matches the url wins. '[lL]ine'
  // stands last because it matches `prdProductLineInfo` as well. A url without a match gets an
  // empty list.
  const stored: Record<string, object[]> = {
    saleOrder: [{ id: 7, orderVolume: 100, status: 0 }],
    prdProductLineInfo: [{ ct: 60 }],
    '[lL]ine': [{ lineId: 22, lineName: '水泵总装线' }],
  }
  backend(({ method, url }) => {
    const [, dataSource = []] = Object.entries(stored).find(([path]) => url.match(path)) ?? []
    return { code: 200, ...(method === 'GET' && { dataSource }) }
  })
  await render(
    <>
      <HandPrdPlan params={{ orderId: 7, orderNb: 'XS-7', materialNb: '10007', materialName: '水泵', volume: 100 }} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(screen.getByText('产线名称'))
  await fireEvent.press(await screen.findByText('水泵总装线'))
  await fireEvent.changeText(screen.getByLabelText(/排产数量/), '100')
  const confirm = async () => {
    await waitFor(() => expect(screen.getByRole('button', { name: '确定' })).toBeEnabled())
    await fireEvent.press(screen.getByText('确定'))
  }
  const calls = () => writes().map(({ method, url }) => `${method} ${url}`)
  // The screen was opened while the order had status 0 and no plan; from here on the backend tells
  // of status 1 and a stored run.
  Object.assign(stored, { saleOrder: [{ id: 7, orderVolume: 100, status: 1 }], lgMps2: [{ id: 5 }] })
  await confirm()
  await waitFor(() =>
    expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^该订单或其计划已有变动/), expect.anything()),
  )
  // The first confirmation only reports the change. Replacing the plan takes a second one and a
  // yes to the question that follows.
  expect(calls()).toEqual([])

  await confirm()
  await screen.findByText(/将由新计划替代/)
  // The form's own button bears the same text, so the last match is taken, which is the one in the
  // dialog.
  await fireEvent.press(screen.getAllByText('确定').at(-1)!)
  await waitFor(() => expect(calls()).toContain('POST /lg/lgMps2/save'))
  // Both deletions precede the other writes, so rows of the old plan and the new one don't mix
  // under the same order number.
  expect(calls().slice(0, 2)).toEqual(['lgLfs', 'lgMps2'].map(path => `DELETE /lg/${path}?ORDER_NB$eq=XS-7`))
})

const customer = { customerName: '远帆客车', truckSlt: 840, minFixedSheepTime: 0, maxFixedSheepTime: 86_400 }
// Columns are volume, price, customer and expected message; without a message the order has to be
// posted. An empty price is accepted, a negative one is not.
test.each([
  ['', '1', customer, '请输入正确的订单数额'],
  ['-5', '1', customer, '请输入正确的订单数额'],
  ['10.5', '1', customer, '请输入正确的订单数额'],
  ['5', '-1', customer, '请输入正确的销售单价'],
  // the goods would leave at the moment at which they have to arrive
  ['5', '1', { ...customer, truckSlt: null }, '该客户没有公路运输的时长，请先在客户信息中填写'],
  ['5', '', customer, undefined],
])('an order of "%s" pieces for "%s" yuan', async (volume, price, params, fault) => {
  // The cases share this mock and three expect the same message, so an earlier call would let a
  // later case pass.
  toast.mockClear()
  backend(({ method, url }) => {
    const isProduct = url.includes('prdProductLineInfo')
    // The typed product number has to be found among the products, while other reads get an empty
    // list.
    return { code: 200, ...(method === 'GET' && { dataSource: isProduct ? [{ materialNb: '10007' }] : [] }) }
  })
  await render(<CreatOrder params={params} />)
  await fireEvent.changeText(screen.getByLabelText('输入订单编号'), 'XS-8')
  await fireEvent.changeText(screen.getByLabelText('输入产品编号'), '10007')
  await fireEvent.changeText(screen.getByLabelText('输入订单数额'), volume)
  await fireEvent.changeText(screen.getByLabelText('输入销售单价'), price)
  await fireEvent.press(screen.getByText('公路运输'))
  await fireEvent.press(screen.getByText('仅作保存'))
  const posts = () => sent.filter(({ method }) => method === 'POST')
  // Waiting for the toast comes first: an empty list of posts proves nothing before the screen has
  // reacted.
  if (fault) await waitFor(() => expect(toast).toHaveBeenCalledWith(fault, expect.anything()))
  else await waitFor(() => expect(posts()).toHaveLength(1))
  if (fault) expect(posts()).toEqual([])
})

test('a price is shown and typed in yuan, and stored in thousandths', async () => {
  const order = { id: 7, orderNb: 'XS-7', unitPrice: 312_500 }
  backend(() => ({ code: 200, dataSource: [order] }))
  await render(<EditOrder params={order} />)
  const price = screen.getByLabelText('采购单价：')
  // 312,500 thousandths are shown as 312.5, and the typed 310.25 goes back as 310,250. The body
  // holds the id and the changed price, not the untouched order number.
  expect(price).toHaveDisplayValue('312.5')
  await fireEvent.changeText(price, '310.25')
  await fireEvent.press(screen.getByText('保存'))
  await waitFor(() => expect(writes().map(({ body }) => body)).toEqual([{ id: 7, unitPrice: 310_250 }]))
})

test('a complaint names the account of whoever answers for it', async () => {
  // The row has two numbers, its own id 302 and the account's 1002. They differ so that the test
  // notices if the wrong one is sent as `responderId`.
  backend(({ method }) => ({
    code: 200,
    dataSource: method === 'GET' ? [{ id: 302, userId: 1002, realName: '李晓燕' }] : undefined,
  }))
  await render(
    <>
      <NewCusComplaint />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(screen.getAllByText('选择').at(-1)!)
  await fireEvent.changeText(screen.getByLabelText('科目名称关键字'), '晓')
  await fireEvent.press(screen.getByText('搜索'))
  await fireEvent.press(await screen.findByText('李晓燕'))
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() => expect(writes()).toMatchObject([{ body: { responder: '李晓燕', responderId: 1002, status: 0 } }]))
})

/*
 * Renders warehouse screens against a faked backend, presses their buttons by the text they show,
 * and compares the writes that went out, in order, with the expected ones. A test first installs
 * the answers, through store for fixed tables or through backend directly where the answer depends
 * on the request, then renders, presses and reads saved(). The backend and its list of writes are
 * shared by the whole file, so the answers have to be in place before a screen loads or a button
 * is pressed.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { CSDrawConfirm } from '../../src/screens/warehouse/CSDrawConfirm'
import { DepositConfirm, RMReturn } from '../../src/screens/warehouse/deliveries'
import { FPDetail, SPDetail } from '../../src/screens/warehouse/details'
import { InvDevReport } from '../../src/screens/warehouse/deviations'
import { CSRecieveConfirm, RecieveConfirm } from '../../src/screens/warehouse/receipts'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

beforeAll(signIn)

/** Answers reads by what their address contains, and refuses writes to one path. */
const store = (tables: Record<string, object[]>, refused = 'none') =>
  backend(({ method, url }) => {
    // The refusal goes by a part of the address, so refusing lgRmFlow leaves writes to purOrder
    // working. Reads are answered below either way.
    if (method !== 'GET') return { code: url.includes(refused) ? 500 : 200 }
    // The first table whose name occurs in the address wins, so the order of the keys matters if
    // one name contains another.
    const rows = Object.entries(tables).find(([name]) => url.includes(name))?.[1]
    // An empty list is truthy and gives a 200 without rows; only a table that was not passed gives
    // 404.
    return rows ? { code: 200, dataSource: rows } : { code: 404 }
  })
/**
 * Cuts the address up to and including the module segment, so that .../pur/purOrder is compared as
 * purOrder.
 */
const saved = () => writes().map(({ url, body }) => [url.replace(/.*\/(lg|ma|pur)\//, ''), body])
/**
 * findByText waits for the text and throws if it never appears or appears twice, so each press
 * also checks what is on the screen.
 */
const press = async (text: string) => fireEvent.press(await screen.findByText(text))

// A price of 4.25 on the order must reach the stock as 4250. Without an order the price is null
// and the goods are still stored.
test.each([
  ['at the price of their order', [{ id: 1, purOrderNb: 'CG-1', purAmount: 90, unitPrice: 4.25, status: 0 }], 4250],
  ['also when the backend no longer knows that', [], null],
])('goods reach the stock, %s', async (_, purOrder, unitPrice) => {
  store({ purOrder, lgRmInventory: [{ id: 3, locationNb: 'A-1', materialNb: 'M', currentInventory: 5 }] })
  await render(<DepositConfirm params={{ id: 7, orderNb: 'CG-1', materialNb: 'M', recievedAmount: 40, status: 1 }} />)
  await screen.findByText('A-1')
  await press('确认完成')
  // toMatchObject allows extra fields in a body but not extra writes. With no order the spread
  // adds nothing, so exactly two are expected.
  expect(saved()).toMatchObject([
    ['lgRmFlow', { id: 7, status: 2 }],
    ['lgRmInventory/updateCurrInv', { id: 3, updateType: 1, updateAmount: 40, unitPrice }],
    ...purOrder.map(() => ['purOrder/returnAndDeposit', { depositAmount: 40 }]),
  ])
})

// A failed query differs from an empty answer: here the order may exist, so confirming must write
// nothing until the retry succeeds.
test('goods wait for their shelf while nobody can tell on which order they came', async () => {
  const place = { id: 3, locationNb: 'A-1', materialNb: 'M' }
  backend(({ url }) => (url.includes('purOrder') ? { code: 500 } : { code: 200, dataSource: [place] }))
  await render(<DepositConfirm params={{ id: 7, orderNb: 'CG-1', materialNb: 'M', recievedAmount: 40, status: 1 }} />)
  await screen.findByText('点此重试')
  await press('确认完成')
  expect(saved()).toEqual([])
})

test('an order changes once its delivery is stored', async () => {
  const order = { id: 1, purOrderNb: 'CG-1', purAmount: 600, status: 0, insExempted: 1, arriveDate: 0 }
  store({ purOrder: [order] }, 'lgRmFlow')
  await render(<RecieveConfirm params={{ purOrderNb: 'CG-1', deliveryAmount: 600 }} />)
  await press('确认无误')
  // The delivery is refused, so no purOrder write may follow it.
  expect(saved()).toMatchObject([['lgRmFlow', { recievedAmount: 600 }]])

  // The same screen stays mounted and only the answers change. The expectation below holds no
  // trace of the refused 600, so the list of writes has to begin anew here.
  store({ purOrder: [order] })
  await fireEvent.changeText(screen.getByLabelText('到货数量：'), '60')
  await press('确认无误')
  expect(saved()).toMatchObject([
    ['lgRmFlow', { recievedAmount: 60 }],
    ['purOrder', { id: 1, status: 3 }],
  ])
})

test('an order is complete once all has come, though the first delivery waits for its shelf', async () => {
  const order = { id: 1, purOrderNb: 'CG-1', purAmount: 99.9, status: 3, insExempted: 1, arriveDate: 1 }
  const delivery = { orderNb: 'CG-1', status: 1 }
  const first = { ...delivery, id: 5, recievedAmount: 33.3 }
  const sent = { ...delivery, id: 6, recievedAmount: 66.6 }
  const returned = { ...delivery, id: 4, recievedAmount: 99.9, status: 5 }
  backend(({ method, url }) => {
    if (method !== 'GET') return { code: 200, savedId: 6 }
    // The new delivery is listed only after a write, as it would be in a real store.
    const deliveries = [returned, first, ...(writes().length ? [sent] : [])]
    return { code: 200, dataSource: url.includes('purOrder') ? [order] : url.includes('lgRmFlow') ? deliveries : [] }
  })
  await render(<RecieveConfirm params={{ purOrderNb: 'CG-1', deliveryAmount: 66.6 }} />)
  // The returned 99.9 must not count as received. Waiting for this text also makes sure the
  // earlier 33.3 is known before confirming: 33.3 + 66.6 reaches 99.9, and the order goes from 3
  // to 6.
  await screen.findByText('33.3 / 99.9')
  await press('确认无误')
  expect(saved()).toMatchObject([
    ['lgRmFlow', { recievedAmount: 66.6, isOntime: 0 }],
    ['purOrder', { id: 1, status: 6 }],
  ])
})

test('more than was ordered is asked about, also when it is the first delivery', async () => {
  store({ purOrder: [{ id: 1, purOrderNb: 'CG-1', purAmount: 100, status: 0, insExempted: 1 }] })
  await render(
    <>
      <RecieveConfirm params={{ purOrderNb: 'CG-1', deliveryAmount: 1000 }} />
      <OverlayHost />
    </>,
  )
  await press('确认无误')
  await screen.findByText('订单共 100，此前已到货 0，本次再收 1000。是否继续？')
  await press('取消')
  expect(saved()).toEqual([])
})

test.each([
  [CSRecieveConfirm, 'lgRmInventory', '属于原材料，请到原材料仓收货'],
  [RecieveConfirm, 'maSparepart', '属于易耗品，请到易耗品仓收货'],
])('goods are received only where they have their place', async (Confirm, places, hint) => {
  // The material has its place only in the other store's table; the screen's own table answers
  // 404.
  store({ purOrder: [{ id: 1, purOrderNb: 'CG-1', materialNb: 'M', purAmount: 9 }], [places]: [{ materialNb: 'M' }] })
  await render(<Confirm params={{ purOrderNb: 'CG-1', deliveryAmount: 9 }} />)
  await press(hint)
  expect(saved()).toEqual([])
})

test('an order is open again once most of it has gone back', async () => {
  const bad = { id: 4, orderNb: 'CG-1', recievedAmount: 60, status: 4 }
  backend(({ method, url }) => {
    if (method !== 'GET') return { code: 200 }
    if (url.includes('purOrder'))
      return { code: 200, dataSource: [{ id: 1, purOrderNb: 'CG-1', purAmount: 100, status: 5 }] }
    // The page lists only the bad delivery, while the full list also has the good 40. Answers do
    // not change after a write, so the bad 60 is still in it and must be left out: 40 of 100
    // remain and the order reopens as 3. Counting all 100 would leave it closed.
    const records = url.includes('/page') ? [bad] : [bad, { ...bad, id: 5, recievedAmount: 40, status: 2 }]
    return url.includes('/page')
      ? { code: 200, page: { records, current: 1, pages: 1 } }
      : { code: 200, dataSource: records }
  })
  await render(
    <>
      <RMReturn />
      <OverlayHost />
    </>,
  )
  await press('退货')
  await press('已完成')
  expect(saved()).toEqual([
    ['lgRmFlow', { id: 4, status: 5 }],
    ['purOrder/returnAndDeposit', { PUR_ORDER_NB$eq: 'CG-1', updateType: 'return', returnAmount: 60 }],
    ['purOrder', { id: 1, status: 3 }],
  ])
})

const issued = ['lgCsFlow', { id: 5, status: 9 }]
const drawn = ['maSparepart', { updateType: 0, updateAmount: 7 }]
// The application is marked as issued before the stock is touched. If that is refused, nothing is
// drawn; if the stock is refused, the application goes back to 6 and loses its code.
test.each([
  ['a colleague has issued it already', 'lgCsFlow', [issued]],
  [
    'a colleague has taken the last ones',
    'maSparepart',
    [issued, drawn, ['lgCsFlow', { status: 6, randomCode: null }]],
  ],
])('consumables are taken out once for an application: %s', async (_, refused, sent) => {
  const application = { id: 5, status: 6, materialNb: 'M', materialName: '手套', amount: 7, realName: '李' }
  const shelf = { id: 1, materialNb: 'M', locationNb: 'E-1', currentInventory: 9 }
  backend(({ method, url, body }) => {
    if (method === 'GET') return { code: 200, dataSource: [url.includes('maSparepart') ? shelf : application] }
    const isBack = (body as { status?: number }).status === 6
    return url.includes(refused) && !isBack ? { code: 400, msg: '库存不足' } : { code: 200 }
  })
  await render(
    <>
      <CSDrawConfirm params={application} />
      <OverlayHost />
    </>,
  )
  await press('同意出货')
  const said: string[] = []
  // Collects the messages from here on, which must happen before the press that causes the
  // refusal.
  setToastDisplay(text => said.push(text))
  await press('出货')
  await waitFor(() => expect(said.join()).toContain('库存不足'))
  expect(saved()).toMatchObject(sent)
})

test.each([
  ['finished', 'lgFpInventory', FPDetail],
  ['semi-finished', 'lgSpInventory', SPDetail],
])(
  'a line brings a piece while %s goods are counted, and the count goes by the new figure',
  async (_, books, Detail) => {
    const place = { id: 1, locationNb: 'C-1', materialNb: '10001', currentInventory: 37 }
    store({ [books]: [place] })
    await render(
      <>
        <Detail params={place} />
        <OverlayHost />
      </>,
    )
    // The screen still shows 37 when the count begins. The first confirmation only brings up 38
    // and saves nothing; the second is made against 38 and is recorded without a deviation.
    store({ [books]: [{ ...place, currentInventory: 38 }] })
    await press('盘点')
    await press('一致')
    await screen.findByText('38')
    expect(saved()).toEqual([])
    await press('盘点')
    await press('一致')
    expect(saved()).toMatchObject([['lgInvDeviationRecord', { systemAmount: 38, checkedAmount: 38, status: 0 }]])
  },
)

test('a deviation report that is sent again keeps what it says', async () => {
  const report = { id: 1, status: 2, reason: '漏扫', action: '补扫', preventMeasure: null }
  store({ lgInvDeviationRecord: [report] })
  await render(<InvDevReport params={report} />)
  await press('恢复正常')
  await press('提交报告')
  // toEqual compares the whole body, so the empty preventMeasure has to stay null and the status
  // 2.
  expect(saved()).toEqual([['lgInvDeviationRecord', report]])
})

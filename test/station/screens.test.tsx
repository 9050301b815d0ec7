/*
 * Drives the station screens against a backend that answers from small tables, then checks the
 * bodies they send, their order and what the worker is told. Session, toast display and navigator
 * are set up once for all tests. Planting again replaces the answers and starts a new record of
 * writes, so a test can change the plant halfway and count from zero. What is loaded on a train
 * outlives the screen that loaded it, which is why the tests about trains use different train
 * numbers.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { DefectReport } from '../../src/screens/station/defects/DefectReport'
import { load } from '../../src/screens/station/freight'
import { NewDefect } from '../../src/screens/station/NewDefect'
import { Production } from '../../src/screens/station/Production'
import { Feed, Pick } from '../../src/screens/station/trains'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn, writes } from '../backend'

const toasts: string[] = []
beforeAll(() => {
  signIn()
  setToastDisplay(text => void toasts.push(text))
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
  dispatch({ type: 'login/save', payload: { userId: 1 } })
  // NewDefect gets neither a line number nor a station in its params; the lineId 22 and
  // stationName that its bodies must carry come from here.
  dispatch({ type: 'workScan/save', payload: { lineId: 22, opStation: '壳体上线', isHead: 1, workFlag: 1 } })
})
// Emptied in place, because the toast callback keeps pushing into this same array.
beforeEach(() => (toasts.length = 0))

const press = (text: string) => fireEvent.press(screen.getByText(text))

/** Answers reads by what their address contains. */
const plant = (tables: Record<string, object[]>, write: (url: string) => unknown = () => ({ code: 200 })) =>
  backend(({ method, url }) => {
    // Whatever write returns is the whole answer. A function that returns nothing therefore stands
    // for an answer that never arrived.
    if (method !== 'GET') return write(url)
    // The first table whose name occurs in the address wins, so the order of the keys counts when
    // two names fit. An address that fits none gets an empty list, not an error.
    const rows = Object.entries(tables).find(([name]) => url.includes(name))?.[1] ?? []
    return { code: 200, dataSource: rows }
  })

test('a defect says what its form shows, also after another source was chosen', async () => {
  const part = { id: 1, childName: '水泵壳体', childNb: 'A', lfSiteSn: 7, childBomCost: 12.5 }
  plant({ prdBom: [part], qaInspectType: [{ id: 1, insType: '外观' }], employee: [{ realName: '李晓燕' }] })
  await render(
    <NewDefect params={{ id: 5, materialNb: 'P', materialName: '水泵', lineName: '总装线', isFg: 1, invId: 6 }} />,
  )
  await press('原材料')
  await fireEvent.press(await screen.findByText('水泵壳体'))
  // The source is pressed again although it is already chosen. This must not drop the part, since
  // the first body still names 水泵壳体 with its cost of 12.5.
  await press('原材料')
  await press('外观')
  await press('确定')
  const place = {
    mpsId: 5,
    reporter: '李晓燕',
    lineId: 22,
    lineName: '总装线',
    stationName: '壳体上线',
    isFg: 1,
    invId: 6,
  }
  const defect = { ...place, defectAmount: 1, defectType: '外观' }
  const bought = { defectCat: 1, materialName: '水泵壳体', materialNb: 'A', lfSiteSn: 7, bomCost: 12.5 }
  expect(writes()[0].body).toEqual({ ...defect, ...bought })
  // A half-finished piece is named after the product, 水泵 plus 半成品, and takes the product's number
  // P. Site and cost of the part chosen before must go out as null, not linger.
  await press('本工序半成品')
  await press('确定')
  const made = { defectCat: 2, materialName: '水泵半成品', materialNb: 'P', lfSiteSn: null, bomCost: null }
  expect(writes()[1].body).toEqual({ ...defect, ...made })
  // Going back to raw material does not bring the earlier part back: name and number are null
  // until one is picked again.
  await press('原材料')
  await press('确定')
  expect(writes()[2].body).toMatchObject({ defectCat: 1, materialName: null, materialNb: null })
})

test('a report closes its defect first, and what breaks off after that is finished by the next press', async () => {
  let isBroken = true
  const prdBom = [{ id: 1, childNb: 'A', childName: '壳体', childAmount: 2, lfSiteSn: 7 }]
  // Only the write to qaScrap fails while isBroken holds. The flag is read at each write, so
  // clearing it later repairs the backend without planting again, and the record of writes goes
  // on.
  plant({ qaLdr: [{ id: 9, status: 0 }], prdBom }, url => ({ code: isBroken && url.includes('qaScrap') ? 500 : 200 }))
  const defect = { id: 9, mpsId: 5, lineId: 22, defectCat: 2, materialNb: 'P', isFg: 1, invId: 6 }
  await render(
    <>
      <DefectReport params={defect} />
      <OverlayHost />
    </>,
  )
  // The part has a childAmount of 2, so a typed 5 must leave 2 in the field.
  await fireEvent.changeText(await screen.findByLabelText('壳体数量'), '5')
  expect(screen.getByLabelText('壳体数量')).toHaveProp('value', '2')
  await press('壳体')
  await press('报废拆解')
  await press('确定')
  expect(toasts).toEqual(['报废记录尚未记入'])
  const used = [{ materialNb: 'A', updateAmount: 2, lfSiteSn: 7 }]
  const scrap = { lineId: 22, jsonString: expect.stringContaining('"scrapAmount":2') }
  // The order matters: the defect is closed first, then the finished piece is taken back with -1,
  // then the parts are booked, and the scrap record comes last. The fourth entry is the one that
  // was refused.
  expect(writes().map(({ body }) => body)).toEqual([
    { id: 9, status: 1, dealResult: 2, defectDisc: null },
    { id: 5, updateAmount: -1, isFg: 1, invId: 6 },
    { mpsId: 5, jsonString: JSON.stringify(used) },
    scrap,
  ])
  isBroken = false
  await press('确定')
  // The first four writes are those of the first press. The second press may add only the scrap
  // record; repeating the others would take back a second piece and book the parts twice.
  expect(writes().slice(4)).toMatchObject([{ body: scrap }])
  expect(await screen.findByLabelText('二维码')).toBeOnTheScreen()
})

test('a defect whose plan was cancelled is reported all the same', async () => {
  // A 404 from the plan means that there is nothing left to correct, so the report has to go on.
  // Compare the 500 in the test before, which stops it.
  plant({ qaLdr: [{ id: 9, status: 0 }] }, url => ({ code: url.includes('lgMps2') ? 404 : 200 }))
  await render(
    <>
      <DefectReport params={{ id: 9, mpsId: 5, lineId: 22, defectCat: 2, materialNb: 'P', status: 0 }} />
      <OverlayHost />
    </>,
  )
  await press('报废拆解')
  await press('确定')
  expect(await screen.findByLabelText('二维码')).toBeOnTheScreen()
  // Just the last segment of each address is compared. It shows that the steps after the missing
  // plan were still sent, in the usual order.
  expect(writes().map(({ url }) => url.split('/').at(-1))).toEqual(['qaLdr', 'finishedAmount', 'consume', 'qaScrap'])
  expect(toasts).toEqual([])
})

test('nothing is booked of a defect that a colleague has handled meanwhile', async () => {
  // The stored row says status 1 while the params below still say 0. The screen has to go by what
  // it reads when the button is pressed.
  plant({ qaLdr: [{ id: 9, status: 1 }] })
  await render(<DefectReport params={{ id: 9, mpsId: 5, lineId: 22, defectCat: 2, materialNb: 'P', status: 0 }} />)
  await press('确定')
  expect(toasts.at(-1)).toBe('已由他人处理，请返回后重新打开')
  expect(writes()).toEqual([])
})

// The same plan of 10 pieces in three states: 3 made with instructions, all 10 made, and 3 made
// without instructions. Only the first may count a tap.
test.each([
  { finishedAmount: 3, wi: [{ id: 1, ct: 40 }], shown: '开始', counts: true },
  { finishedAmount: 10, wi: [{ id: 1, ct: 40 }], shown: '点击上方“蓝色按钮”刷新数据', counts: false },
  { finishedAmount: 3, wi: [], shown: '缺少该产品的作业指导书', counts: false },
])(
  'with $finishedAmount of 10 pieces and the instructions $wi a tap counts: $counts',
  async ({ shown, counts, ...has }) => {
    const plan = { id: 5, materialNb: 'P', scheduleAmount: 10, isFg: 1 }
    plant({
      lgMps2: [{ ...plan, finishedAmount: has.finishedAmount }],
      prdWi: has.wi,
      prdProductLineInfo: [{ id: 1, fstWipRatio: 1 }],
      lgFpInventory: [{ id: 6 }],
    })
    const { unmount } = await render(<Production params={plan} />)
    // The expected text is also what gets tapped. In the two refused cases the tap lands on the
    // message and must book nothing.
    await fireEvent.press(await screen.findByText(shown))
    expect(screen.queryByText(/循环倒计时/) !== null).toBe(counts)
    // One tap books one piece. Its invId 6 is the id of the row served for lgFpInventory, as the
    // plan itself carries none.
    expect(writes().map(({ body }) => body)).toEqual(counts ? [{ id: 5, updateAmount: 1, isFg: 1, invId: 6 }] : [])
    await unmount()
  },
)

test.each([
  ['moved', { status: 3 }, '该计划的剩余数量已转移'],
  ['cancelled', undefined, '该计划已取消'],
])('no piece is made of a rest that was %s since the last one', async (_, change, shown) => {
  const run = { id: 5, materialNb: 'P', scheduleAmount: 10, finishedAmount: 3, isFg: 1 }
  const setUp = { prdWi: [{ id: 1, ct: 40 }], prdProductLineInfo: [{ id: 1, fstWipRatio: 1 }] }
  plant({ lgMps2: [run], ...setUp })
  const { unmount } = await render(<Production params={run} />)
  await screen.findByText('开始')
  // The screen has already read the plan as open. Now the row has another status or, where change
  // is undefined, is gone, so the tap must look at the plan again before it counts.
  plant({ lgMps2: change ? [{ ...run, ...change }] : [], ...setUp })
  await press('开始')
  expect(await screen.findByText(shown)).toBeOnTheScreen()
  expect(writes()).toEqual([])
  await unmount()
})

test('a driver who scans the train again finds on it what was loaded, whatever is needed by now', async () => {
  const task = { id: 3, isFrom: 'lrs', lpSiteSn: 1, lfSiteSn: 7, materialNb: 'A', materialName: '壳体' }
  const other = { ...task, isFrom: 'lfs', materialName: '螺钉', amount: 9 }
  // Both tasks have id 3 and differ in isFrom, so the id alone does not tell them apart. The stock
  // of 100 is enough for the 40 that are drawn.
  plant({ shiftPlan: [{ ...task, amount: 40 }, other], lgRmInventory: [{ currentInventory: 100 }] })
  const { unmount } = await render(<Pick params={{ trainNb: '2' }} />)
  await fireEvent.press((await screen.findAllByText('出库'))[0])
  expect(writes().map(({ body }) => body)).toMatchObject([{ materialNb: 'A', updateType: 0, updateAmount: 40 }])
  await unmount()

  // The need has risen from 40 to 55 meanwhile. The train must still show the 40 that were put on
  // it, and pressing the button again must not draw anything more.
  plant({ shiftPlan: [{ ...task, amount: 55 }, other] })
  await render(<Pick params={{ trainNb: '2' }} />)
  expect(await screen.findByText('9 Pcs')).toBeOnTheScreen()
  expect(screen.getByText('40 Pcs')).toBeOnTheScreen()
  await fireEvent.press(screen.getAllByText('出库')[0])
  expect(writes()).toEqual([])
})

test('what was being loaded when the app was closed is on the train once the list no longer has it', async () => {
  const [drawn, other] = [21, 22].map(id => ({ id, isFrom: 'lfs', lfSiteSn: 7, materialNb: 'C', amount: id }) as const)
  const round = { trainNb: '6', scheduleDay: '2027-01-04' }
  // The promise never settles, like a booking cut off by closing the app. Awaiting load here would
  // hang the test.
  for (const task of [drawn!, other!]) void load(round, task, () => new Promise(() => {}))
  // Task 21 has left the list, which is taken as proof that its booking went through. Task 22 is
  // still listed, so it remains to be loaded and its button stays usable.
  plant({ shiftPlan: [other!] })
  await render(<Pick params={{ trainNb: '6' }} />)
  expect(await screen.findByText('21 Pcs')).toBeOnTheScreen()
  const isDisabled = (button: (typeof buttons)[number]) => !!button.props.accessibilityState.disabled
  const buttons = screen.getAllByRole('button', { name: '出库' })
  expect(buttons.map(isDisabled)).toEqual([false, true])
})

test('a part made here is on the train also when the answer got lost', async () => {
  const stock = { materialNb: 'M', currentInventory: 38 }
  const task = { id: 5, isFrom: 'lfs', lfSiteSn: 7, materialNb: 'M', amount: 7 }
  // The booking takes effect, 38 becoming 31, but nothing is answered. Later reads serve the same
  // stock object, so the lowered stock is the trace from which the second press can tell that it
  // needs no second write.
  plant({ shiftPlan: [task], lgSpInventory: [stock] }, () => {
    stock.currentInventory -= 7
  })
  await render(<Pick params={{ trainNb: '4' }} />)
  await press('出库')
  await press('出库')
  expect(writes()).toHaveLength(1)
})

test('a delivery that was cancelled under way holds up nobody', async () => {
  const task = { id: 11, isFrom: 'lfs', lfSiteSn: 7, materialNb: 'B', materialName: '螺钉', amount: 9 } as const
  await load({ trainNb: '5', scheduleDay: '2027-01-04' }, task, async () => ({ code: 200 }))
  // A 500 leaves open whether the delivery was booked, so the driver is kept at station 7.
  plant({ lgLfs: [task] }, () => ({ code: 500 }))
  await render(
    <>
      <Feed params={{ feedData: [task, { ...task, id: 12, lfSiteSn: 8 }] }} />
      <OverlayHost />
    </>,
  )
  await press('完成')
  await press('下一步')
  expect(screen.getByText('7# 站')).toBeOnTheScreen()
  // A 404 says that the delivery no longer exists. After the driver has confirmed this, the next
  // step leads on to station 8.
  plant({}, () => ({ code: 404 }))
  await press('完成')
  await fireEvent.press(await screen.findByText('确定'))
  await press('下一步')
  expect(screen.getByText('8# 站')).toBeOnTheScreen()
})

test('a round brings what was open on the day on which it began', async () => {
  // One minute before eight on 5 January still belongs to the 4th. The three functions left real
  // let promises and rendering proceed while the clock stands still.
  jest.useFakeTimers({ now: new Date(2027, 0, 5, 7, 59), doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] })
  const task = { isFrom: 'lfs', lfSiteSn: 7, materialNb: 'B', amount: 9 }
  plant({ shiftPlan: [11, 12].map(id => ({ ...task, id })), lgRmInventory: [{ currentInventory: 100 }] })
  await render(<Pick params={{ trainNb: '3' }} />)
  await fireEvent.press((await screen.findAllByText('出库'))[0])
  // The clock passes eight between the two loads. The second one must still ask for the day on
  // which the round began.
  jest.setSystemTime(new Date(2027, 0, 5, 8, 1))
  await fireEvent.press(screen.getAllByText('出库')[1])
  expect(writes()).toHaveLength(2)
  // Collects the day from the addresses of reads and writes alike. Comparing sets ignores repeats,
  // yet fails if another day turns up or if none was sent at all.
  const days = sent.flatMap(({ url }) => /scheduleDay=([\d-]+)/.exec(url)?.[1] ?? [])
  expect(new Set(days)).toEqual(new Set(['2027-01-04']))
  jest.useRealTimers()
})

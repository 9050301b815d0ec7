/*
 * Scrolls, filters, refreshes and hides paged lists and compares the requests they send. The
 * backend function serves pages cut from `stock` and waits for `connection` first, so a test can
 * hold an answer back by replacing that promise. Requests collect in `sent`, which starts afresh
 * when a test installs a backend; `asked` reduces them to page and material. The filter fields and
 * their buttons appear in the overlay host, which is why the lists with a filter are rendered
 * together with one.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AppState, Text, type AppStateStatus } from 'react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { PagedList, TextRow, useFilter } from '../../src/components/kit'
import { ScreenIsShown } from '../../src/components/screenContext'
import { refresh } from '../../src/services/events'
import { backend, sent, signIn } from '../backend'
import { scrollAround } from '../scroll'

beforeAll(signIn)

const queryOf = ({ url }: { url: string }) => {
  const query = new URLSearchParams(url.split('?')[1])
  return {
    page: Number(query.get('current_page')),
    size: Number(query.get('size_page')),
    material: query.get('MATERIAL_NB$eq'),
  }
}

/** The pages that were asked for; a single row is asked for only to see whether rows have moved. */
const asked = () =>
  sent
    .map(queryOf)
    .filter(({ size }) => size > 1)
    .map(({ size: _, ...page }) => page)

/**
 * Whoever replaces this with a pending promise must also resolve it, because it is not reset
 * between tests and later answers wait for the same variable.
 */
let connection = Promise.resolve()
let stock: number[]
// Built anew for each test, since one of them changes an entry.
beforeEach(() => (stock = Array.from({ length: 60 }, (_, index) => index + 1)))

/** Locations from A-1, page by page. */
const pages = async (request: { url: string }) => {
  await connection
  const { page, size } = queryOf(request)
  // With 4 rows to a page, page 2 is slice(4, 8), which gives A-5 to A-8. The material is not
  // looked at here, so a filtered list shows the same rows and only its requests tell the filter.
  const records = stock.slice((page - 1) * size, page * size).map(id => ({ id, locationNb: `A-${id}` }))
  return { code: 200, page: { records, current: page, pages: Math.ceil(stock.length / size) } }
}

function Locations() {
  const filter = useFilter('fgInventory')
  return (
    <>
      <PagedList
        of="fgInventory"
        rowHeight={400}
        found={count => `${count}个库位`}
        reloadOn="refreshFpWh"
        filter={filter}
        filterRows={<TextRow label="物料" {...filter.text('MATERIAL_NB$eq')} />}
      >
        {location => <Text>{location.locationNb}</Text>}
      </PagedList>
      <OverlayHost />
    </>
  )
}

/**
 * Opens the filter, types and applies it; closing the panel without 确定 would leave the list as it
 * was.
 */
const search = async (material: string) => {
  await fireEvent.press(screen.getByLabelText('筛选'))
  await fireEvent.changeText(screen.getByLabelText('物料'), material)
  await fireEvent.press(screen.getByText('确定'))
}
/**
 * An offset of 900 and a visible height of 600 add up to the content height of 1500, so the end is
 * reached exactly. The first row must still read A-1, because it is used to find the list.
 */
const toTheEnd = () =>
  scrollAround(screen.getByText('A-1'), {
    contentOffset: { y: 900 },
    contentSize: { height: 1500 },
    layoutMeasurement: { height: 600 },
  })

describe('a paged list', () => {
  test('repeats the filter of its first page, and drops it with a refresh or once its field is emptied', async () => {
    backend(pages)
    await render(<Locations />)
    await screen.findByText('A-1')

    await search('10001')
    await fireEvent.press(screen.getByLabelText('筛选'))
    // This text is closed away without being applied, so page 2 must still ask for 10001.
    await fireEvent.changeText(screen.getByLabelText('物料'), 'typed, not applied')
    await fireEvent.press(screen.getByLabelText('关闭'))
    let answer = () => {}
    // Holds the answer for page 2 back while the list is scrolled to its end a second time.
    connection = new Promise(resolve => (answer = resolve))
    await toTheEnd()
    // whoever goes on scrolling does not ask for the same page again
    await toTheEnd()
    answer()
    // Two pages of 4 rows each have been loaded.
    await screen.findByText('8个库位')
    await act(async () => refresh('refreshFpWh'))
    await toTheEnd()
    await fireEvent.press(screen.getByLabelText('筛选'))
    expect(screen.getByLabelText('物料')).toHaveDisplayValue('')
    await fireEvent.changeText(screen.getByLabelText('物料'), '10002')
    await fireEvent.press(screen.getByText('确定'))
    // An emptied field must leave its condition out of the query, which reads as null here, and
    // not ask for an empty material.
    await search('')

    // The fourth request comes from the refresh and has lost the filter; the fifth shows that the
    // following page does without it as well.
    expect(asked()).toEqual([
      { page: 1, material: null },
      { page: 1, material: '10001' },
      { page: 2, material: '10001' },
      { page: 1, material: null },
      { page: 2, material: null },
      { page: 1, material: '10002' },
      { page: 1, material: null },
    ])
  })

  test('keeps what is on the screen when the connection breaks, and goes on', async () => {
    backend(pages)
    await render(<Locations />)
    await screen.findByText('A-1')
    await search('10001')
    backend(() => Promise.reject(new Error('no network')))
    await toTheEnd()
    await screen.findByText('加载失败，请检查网络')
    expect(screen.getByText('A-1')).toBeTruthy()
    backend(pages)
    await fireEvent.press(screen.getByText('点此重试'))
    await screen.findByText('8个库位')
    expect(screen.getByText('A-1')).toBeTruthy()
    expect(screen.queryByText('加载失败，请检查网络')).toBeNull()
    // Installing the backend again has emptied the log, so it holds nothing but the retry. That
    // asks for the failed page 2 with its filter and does not start over at page 1.
    expect(asked()).toEqual([{ page: 2, material: '10001' }])
  })

  test('loads the figures about its rows whenever it loads these again', async () => {
    backend(pages)
    const load = jest.fn()
    const summary = { busy: false, failed: false, load }
    const list = (isShown: boolean) => (
      <ScreenIsShown value={isShown}>
        <PagedList of="fgInventory" rowHeight={400} reloadOn="refreshFpWh" reloadOnReturn summary={summary}>
          {location => <Text>{location.locationNb}</Text>}
        </PagedList>
      </ScreenIsShown>
    )
    const { rerender } = await render(list(true))
    await screen.findByText('A-1')
    // The first load of the rows leaves the figures alone; the list asks for them only when it
    // loads again.
    expect(load).not.toHaveBeenCalled()
    await act(async () => refresh('refreshFpWh'))
    await rerender(list(false))
    await rerender(list(true))
    await screen.findByText('A-1')
    // One call belongs to the refresh event and one to the return to the screen.
    expect(load).toHaveBeenCalledTimes(2)
  })

  test('asks once for all rows that are shown when one of them has changed, and goes on behind them', async () => {
    backend(pages)
    await render(<Locations />)
    await screen.findByText('A-1')
    await toTheEnd()
    await screen.findByText('8个库位')
    await act(async () => refresh('refreshFpWh'))
    await act(async () => refresh('refreshFpWh'))
    await toTheEnd()
    // The size depends on the height of rows and screen, so the first request serves as the
    // measure for the others.
    const [size] = sent.map(request => queryOf(request).size)
    // After two pages, a refresh asks for page 1 at double size and so gets all shown rows in one
    // answer. Scrolling then has to go on with page 3 at the normal size; page 2 would bring rows
    // that are already there.
    expect(sent.map(queryOf).filter(query => query.size > 1)).toMatchObject([
      { page: 1, size },
      { page: 2, size },
      { page: 1, size: 2 * size },
      { page: 1, size: 2 * size },
      { page: 3, size },
    ])
  })

  test('goes on when its end was reached while its rows were loaded again', async () => {
    backend(pages)
    await render(<Locations />)
    await screen.findByText('A-1')
    let answer = () => {}
    connection = new Promise(resolve => (answer = resolve))
    await act(async () => refresh('refreshFpWh'))
    // The end is reached while the reload is still waiting. No further scroll event follows, so
    // the list itself has to remember that page 2 is wanted.
    await toTheEnd()
    answer()
    await screen.findByText('8个库位')
    expect(asked().map(({ page }) => page)).toEqual([1, 1, 2])
  })
})

test('a list loads again when the phone comes out of the pocket, and nothing of its user is lost', async () => {
  const states: ((state: AppStateStatus) => void)[] = []
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    states.push(listener as (typeof states)[0])
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
  // Tells all collected listeners first that the app went to the background and then that it is
  // active again.
  const sleep = () =>
    act(async () => (['background', 'active'] as const).forEach(state => states.forEach(tell => tell(state))))
  backend(pages)
  await render(<Locations />)
  await screen.findByText('A-1')
  await toTheEnd()
  await screen.findByText('8个库位')
  await fireEvent.press(screen.getByLabelText('筛选'))
  await fireEvent.changeText(screen.getByLabelText('物料'), '10001')
  await fireEvent.press(screen.getByLabelText('关闭'))

  // Changes the first row behind the list's back, so that A-99 on the screen proves a reload.
  stock[0] = 99
  await sleep()
  await screen.findByText('A-99')
  // Both pages are still there after the reload, not just the first.
  expect(screen.getByText('8个库位')).toBeTruthy()
  await search('10001')
  await sleep()
  // Unlike a refresh event, coming back to the app keeps the applied filter.
  expect(asked().at(-1)).toEqual({ page: 1, material: '10001' })
  // a phone that has just come out often has no network yet
  backend(() => Promise.reject(new Error('no network')))
  await sleep()
  // One attempt was made and failed without a message: the rows stay, as does the filter.
  expect(sent).toHaveLength(1)
  expect(screen.queryByText('加载失败，请检查网络')).toBeNull()
  expect(screen.getByText('A-99')).toBeTruthy()
  await fireEvent.press(screen.getByLabelText('筛选'))
  expect(screen.getByLabelText('物料')).toHaveDisplayValue('10001')
})

test('a list to which a save leads back loads once', async () => {
  backend(pages)
  const at = (isShown: boolean) => (
    <ScreenIsShown value={isShown}>
      <PagedList of="rmInventory" rowHeight={300} reloadOn="refreshRmWh" reloadOnReturn>
        {row => <Text>{row.locationNb}</Text>}
      </PagedList>
    </ScreenIsShown>
  )
  const { rerender } = await render(at(true))
  await rerender(at(false))
  expect(sent).toHaveLength(1)
  refresh('refreshRmWh')
  await rerender(at(true))
  // The refresh event and the return both call for a reload, but together they may cause only one
  // request.
  expect(sent).toHaveLength(2)
  await rerender(at(false))
  await rerender(at(true))
  // A return without any event before it still loads once.
  expect(sent).toHaveLength(3)
})

test('a filter asks for no number that is none', async () => {
  backend(pages)
  function Rooms() {
    const filter = useFilter('meetingRoom')
    return (
      <>
        <PagedList
          of="meetingRoom"
          rowHeight={80}
          filter={filter}
          filterRows={<TextRow label="座位" numeric {...filter.text('SEATS$ge')} />}
        >
          {room => <Text>{`A-${room.id}`}</Text>}
        </PagedList>
        <OverlayHost />
      </>
    )
  }
  await render(<Rooms />)
  await screen.findByText('A-1')
  await fireEvent.press(screen.getByLabelText('筛选'))
  await fireEvent.changeText(screen.getByLabelText('座位'), '十')
  await fireEvent.press(screen.getByText('确定'))
  // Nothing but the first load has been sent. The panel also stays open, so the field can be
  // corrected without opening it again.
  expect(sent).toHaveLength(1)
  await fireEvent.changeText(screen.getByLabelText('座位'), '１０')
  await fireEvent.press(screen.getByText('确定'))
  // The full-width digits reach the query as plain ones.
  expect(sent[1].url).toContain('SEATS$ge=10')
})

/*
 * Plays through what happens to a paged list when the stored rows change, or the backend fails,
 * between two requests. A list is started by fetch, continued by fetchNext or load, and looked at
 * through read. The plant answers by position, so a change in `stored` shifts rows across the
 * borders of pages. In the end the list must still show each stored row once.
 */
import { ownRows } from '../../src/models/ownRows'

interface Row {
  id: number
}

/** A plant with ten records, in pages of three; `query` counts what it was asked. */
const plant = () => {
  // `most` limits the rows of one answer, whatever size was asked for.
  const stored = { ids: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10], isDown: false, most: Infinity }
  const query = jest.fn(async (filter?: { size_page?: number; current_page?: number }) => {
    if (stored.isDown) return undefined
    const { size_page = stored.ids.length, current_page: current = 1 } = filter ?? {}
    const size = Math.min(size_page, stored.most)
    // Page 2 of size 3 starts at position 3 and gives 4, 5 and 6. Once row 2 is gone the same
    // question gives 5, 6 and 7, and a list that merely adds pages would miss row 4.
    const records: Row[] = stored.ids.slice((current - 1) * size, current * size).map(id => ({ id }))
    return { code: 200, page: { records, current, pages: Math.ceil(stored.ids.length / size) } }
  })
  const list = ownRows(query)
  const shown = () => list.read().rows.map(({ id }) => id)
  const toTheEnd = async () => {
    // Stopping at a failure as well keeps this from asking forever while the plant is down.
    while (!list.read().nomore && !list.read().failed) await list.fetchNext()
  }
  return { stored, query, list, shown, toTheEnd }
}

test.each<[string, (ids: number[]) => number[]]>([
  ['removes a row', ids => ids.filter(id => id !== 2)],
  ['removes more than a page', ids => ids.slice(5)],
  ['adds rows on top', ids => [12, 11, ...ids]],
  ['adds more than a page on top', ids => [14, 13, 12, 11, ...ids]],
  ['deals with the first of a queue while another one joins it', ids => [...ids.slice(1), 11]],
  ['lets a row move up', ids => [9, ...ids.filter(id => id !== 9)]],
  ['lets a row move down', ids => [...ids.filter(id => id !== 1), 1]],
])('no row is left out or shown twice when a colleague %s between two pages', async (_, change) => {
  // The change comes after one, two or three pages, since the rows it shifts may be loaded already
  // or still to come.
  for (const pagesBefore of [1, 2, 3]) {
    const { stored, list, shown, toTheEnd } = plant()
    await list.fetch({}, { size: 3 })
    while (list.read().pages < pagesBefore) await list.fetchNext()
    stored.ids = change(stored.ids)
    await toTheEnd()
    // Sets leave the order aside, because a row that moved may stand in another place than the
    // stored one. They also hide repetitions, which the length then finds.
    expect(new Set(shown())).toEqual(new Set(stored.ids))
    expect(shown()).toHaveLength(stored.ids.length)
  }
})

test('a row that goes while its page is under way draws none out of sight', async () => {
  const { stored, query, list, shown, toTheEnd } = plant()
  await list.fetch({}, { size: 3 })
  const answer = query.getMockImplementation()!
  // Removes the first row after the request was made but before it is answered. The list could not
  // know of this when it asked, and the answer is already shifted by one.
  query.mockImplementationOnce(filter => {
    stored.ids = stored.ids.slice(1)
    return answer(filter)
  })
  await toTheEnd()
  expect(shown()).toEqual(stored.ids)
})

test('a backend that gives only so many rows at once gives them all in the end', async () => {
  const { stored, list, shown, toTheEnd } = plant()
  // A request for more than five rows gets five, so the list cannot work out its next position
  // from the size it asked for.
  stored.most = 5
  await list.fetch({}, { size: 3, pages: 2 })
  await toTheEnd()
  expect(shown()).toEqual(stored.ids)
})

test('without an answer the rows stay, and another try goes on where it stopped', async () => {
  const { stored, list, shown, toTheEnd } = plant()
  void list.fetch({}, { size: 3 })
  // The fetch is not awaited; loaded waits for it and gives the rows, or undefined when it failed.
  expect(await list.loaded()).toHaveLength(3)
  stored.isDown = true
  void list.fetchNext()
  expect(await list.loaded()).toBeUndefined()
  expect([list.read().failed, shown()]).toEqual([true, [1, 2, 3]])
  stored.isDown = false
  // Goes on with the page that failed instead of starting again: 4 to 6 join the rows that stayed.
  await list.load()
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6])
  await toTheEnd()
  expect(shown()).toEqual(stored.ids)
})

test('a refusal ends a list with its reason, a fault tells nothing of its rows, and a late answer to another question changes nothing', async () => {
  // Does nothing until a slow question arrives and puts its own resolver here, so that the test
  // decides when that one is answered.
  let late = () => {}
  const list = ownRows(async (filter?: { of: string }) => {
    if (filter?.of === 'slow') await new Promise<void>(resolve => (late = resolve))
    if (filter?.of === 'all') return { code: 200, dataSource: [{ id: 1 }] }
    return filter?.of === 'none' ? { code: 404, msg: '没有记录' } : { code: 500, msg: '后台出错' }
  })
  const slow = list.fetch({ of: 'slow' })
  await list.fetch({ of: 'none' })
  // The slow question would end in the fault below. If its answer still counted, the reason and
  // `failed` would change.
  late()
  await slow
  expect(list.read()).toMatchObject({ rows: [], reason: '没有记录', failed: false, busy: false, nomore: true })
  await list.fetch({ of: 'all' })
  await list.fetch({ of: 'fault' })
  // Unlike the refusal with 404, a 500 does not say that there are no rows, so those of the
  // question before stay.
  expect(list.read()).toMatchObject({ rows: [{ id: 1 }], reason: '后台出错', failed: true, busy: false })
  const other = list.fetch({ of: 'slow' })
  // Clearing also makes the request under way an old one, whose answer may not bring back a
  // reason.
  list.clear()
  late()
  await other
  expect(list.read()).toMatchObject({ rows: [], reason: undefined, busy: false })
})

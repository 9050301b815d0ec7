import assert from 'node:assert/strict'
import test from 'node:test'
import { start } from './backend.ts'

const noon = (day: number) => new Date(2027, 0, day, 12).getTime()
const midnightInUtcText = new Date(2027, 0, 4).toISOString()

const backend = await start(db => {
  db.table('/pur/purOrder').insertAll([
    { id: 1, purOrderNb: 'PO-1', supplierName: '华东钢材', purAmount: 5, status: 0, arriveDate: noon(1) },
    {
      id: 2,
      purOrderNb: 'PO-2',
      supplierName: '长江塑胶',
      purAmount: 10,
      status: 1,
      arriveDate: '2027-01-02 12:00:00',
    },
    { id: 3, purOrderNb: 'XO-3', supplierName: '华东钢材', purAmount: 9, status: 1, arriveDate: '2027-01-03' },
    { id: 4, purOrderNb: 'XO-4', supplierName: 'null', purAmount: 100, status: 2, arriveDate: midnightInUtcText },
    { id: 5, purOrderNb: 'xo-5', supplierName: '', purAmount: 7, status: 2 },
  ])
  db.table('/lg/lgFpInventory').insertAll([
    { id: 1, currentInventory: 9, maxInventory: 10 },
    { id: 2, currentInventory: 11, maxInventory: 10 },
  ])
  db.table('/hr/hrPayLeave').insert({ id: 1, realName: '李晓燕' })
})

const ids = async (query: string, path = '/pur/purOrder') => {
  const { dataSource, msg } = await backend.call('GET', `${path}?${query}`)
  assert.ok(dataSource, `${query}: ${msg}`)
  return dataSource.map(row => row.id).join(' ')
}

const conditions: [query: string, ids: string][] = [
  ['', '1 2 3 4 5'],
  ['ID$eq=3', '3'],
  ['status=1', '2 3'],
  ['STATUS$ne=1', '1 4 5'],
  // as a number: as text "10" would come before "9"
  ['PUR_AMOUNT$gt=9', '2 4'],
  ['PUR_AMOUNT$ge=9&PUR_AMOUNT$lt=100', '2 3'],
  ['PUR_AMOUNT$le=9', '1 3 5'],
  ['STATUS$in=0%2C2', '1 4 5'],
  ['SUPPLIER_NAME$like=%E4%B8%9C%E9%92%A2', '1 3'],
  ['PUR_ORDER_NB$likeRight=XO', '3 4 5'],
  // an empty search field
  ['SUPPLIER_NAME$like=', '1 2 3 4 5'],
  ['SUPPLIER_NAME$isNotNUll=true', '1 2 3 4'],
  ['purordernb$eq=PO-2', '2'],
  // an unset choice: it finds nothing, not even the text itself
  ['SUPPLIER_NAME$eq=null', ''],
  ['STATUS$ne=null', ''],
  ['STATUS$in=null', ''],
  ['STATUS$in=', ''],
]

const dates: [query: string, ids: string][] = [
  ['ARRIVE_DATE$eq=2027-01-01', '1'],
  ['ARRIVE_DATE$eq=2027-01-04', '4'],
  ['ARRIVE_DATE$le=2027-01-02', '1 2'],
  ['ARRIVE_DATE$gt=2027-01-02', '3 4'],
  ['ARRIVE_DATE$lt=2027-01-02 12:00:00', '1'],
  ['ARRIVE_DATE$ge=2027-01-02 12:00:00', '2 3 4'],
  [`ARRIVE_DATE$eq=${noon(2)}`, '2'],
  [`ARRIVE_DATE$ge=${encodeURIComponent(new Date(noon(3)).toISOString())}`, '4'],
  [`ARRIVE_DATE$ge=${encodeURIComponent('2027-01-01T00:00:00+14:00')}&ARRIVE_DATE$le=2027-01-01`, '1'],
]

const orders: [query: string, ids: string][] = [
  ['PUR_AMOUNT$orderBy=ASC', '1 5 3 2 4'],
  ['STATUS$orderBy=DESC&PUR_AMOUNT$orderBy=ASC', '5 4 3 2 1'],
  ['PUR_AMOUNT$orderby=DESC&last$last=limit 1', '4'],
  ['ARRIVE_DATE$orderBY=DESC', '4 3 2 1 5'],
]

const inOrder = (list: string) => list.split(' ').toSorted().join(' ')

for (const [name, cases] of Object.entries({ conditions, dates }))
  test(name, async () => {
    for (const [query, expected] of cases) assert.equal(inOrder(await ids(query)), expected, query)
  })

test('orders', async () => {
  for (const [query, expected] of orders) assert.equal(await ids(query), expected, query)
})

test('a condition of its own and a column with another name', async () => {
  const query = `sql$apply=${encodeURIComponent('CURRENT_INVENTORY>MAX_INVENTORY')}`
  assert.equal(await ids(query, '/lg/lgFpInventory'), '2')
  assert.equal(await ids(`EMPLOYEE_NAME$eq=${encodeURIComponent('李晓燕')}`, '/hr/hrPayLeave'), '1')
})

test('pages', async () => {
  const page = async (query: string) => {
    const { records, current, pages } = (await backend.call('GET', `/pur/purOrder/page?${query}`)).page
    return [records.map(row => row.id).join(' '), current, pages]
  }
  assert.deepEqual(await page('PUR_AMOUNT$orderBy=DESC&current_page=1&size_page=2'), ['4 2', 1, 3])
  assert.deepEqual(await page('PUR_AMOUNT$orderBy=DESC&current_page=3&size_page=2'), ['1', 3, 3])
  // a list that ends on its first page, so that nobody asks for more
  assert.deepEqual(await page('ID$eq=9&current_page=1&size_page=2'), ['', 1, 1])
})

test('queries that are refused', async () => {
  const injected = encodeURIComponent('1=1; DROP TABLE pur_order')
  const refused = [
    'COLOUR$eq=1',
    'STATUS$eq=open',
    'STATUS$almost=1',
    'STATUS$toString=1',
    'sql$apply=toString',
    'ARRIVE_DATE$ge=2027-02-30',
    'STATUS$orderBy=UP',
    'last$last=limit 3',
    'current_page=0&size_page=10',
    `sql$apply=${injected}`,
    `sql$select=${injected}`,
    'sql$groupBy=STATUS',
  ]
  for (const query of refused) {
    const { code, msg } = await backend.call('GET', `/pur/purOrder?${query}`)
    assert.equal(code, 400, query)
    assert.match(msg, /\p{Script=Han}/u)
  }
})

test('the work of a query grows with its rows, not with their square', async () => {
  const path =
    '/pur/purOrder/page?ARRIVE_DATE$ge=2027-01-02&ARRIVE_DATE$orderBy=DESC&PUR_AMOUNT$orderBy=ASC&size_page=20'
  const plant = async (rows: number) => {
    const { call } = await start(db => {
      const table = db.table('/pur/purOrder')
      for (let i = 0; i < rows; i++) table.insert({ purAmount: i % 97, arriveDate: `2027-01-${(i % 28) + 1} 08:00:00` })
    })
    /** The processor's time for as many rows in each case: on a busy machine the clock tells of others. */
    return async () => {
      const before = process.cpuUsage()
      for (let read = 0; read < 20_000; read += rows) await call('GET', path)
      const { user, system } = process.cpuUsage(before)
      return user + system
    }
  }
  const [small, large] = [await plant(200), await plant(20_000)]
  const ratios: number[] = []
  for (let i = 0; i < 5; i++) ratios.push((await large()) / (await small()))
  assert.ok(Math.min(...ratios) < 2, `${ratios}`)
})

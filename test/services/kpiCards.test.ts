import { queryPart1Kpi, queryPart2Kpi, type KpiPeriod } from '../../src/services/kpiCards'
import { backend, sent, signIn } from '../backend'

beforeAll(() => {
  jest.useFakeTimers({ now: new Date(2026, 4, 31, 12), doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] })
  signIn()
})

const points = [{ xValue: '05', yValue: 7 }]
const series = { code: 200, dataSource: points, average: 6 }
const requests = () => sent.map(({ url }) => decodeURIComponent(url))

test('a card holds the year with its months', async () => {
  backend(({ url }) => (url.startsWith('/kpi/kpiYear') ? { code: 200, dataSource: [{ yValue: 84 }] } : series))
  const card = { title: '报废率', footLabel: '月均' }
  expect(await queryPart1Kpi('报废率', 0)).toEqual({ ...card, footValue: 6, dataSource: points, total: 84 })
  const query = 'KPI_NAME$eq=报废率&ORG_ID$eq=0&YEAR$eq=2026'
  expect(requests()).toEqual([`/kpi/kpiMonth?${query}`, `/kpi/kpiYear?${query}`])
  backend(() => ({ code: 500 }))
  expect(await queryPart1Kpi('报废率', 0)).toEqual(card)
})

test.each<[KpiPeriod, string]>([
  ['年', 'kpiYear?KPI_NAME$eq=报废率&ORG_ID$eq=3'],
  ['月', 'kpiMonth?KPI_NAME$eq=报废率&ORG_ID$eq=3&YEAR$eq=2026'],
  ['周', 'kpiWeek?KPI_NAME$eq=报废率&ORG_ID$eq=3&YEAR$eq=2026'],
  ['日', 'kpiDay?KPI_NAME$eq=报废率&ORG_ID$eq=3&day$ge=2026-05-01&day$lt=2026-05-31'],
])('a trend by %s holds its figures and the target of the year', async (period, request) => {
  backend(({ url }) => (url.startsWith('/kpi/kpiTargetOrg') ? { code: 200, dataSource: [{ targetValue: 5 }] } : series))
  expect(await queryPart2Kpi('报废率', 3, period)).toEqual({
    title: '报废率',
    chartData: { dataSource: points, average: 6, yTarget: 5 },
  })
  const target = '/kpi/kpiTargetOrg?TARGET_NAME$eq=报废率&ORG_ID$eq=3&YEAR$eq=2026'
  expect(requests()).toEqual([`/kpi/${request}`, target])
})

test('a trend without figures keeps its target, one without a target its figures', async () => {
  backend(({ url }) =>
    url.startsWith('/kpi/kpiTargetOrg') ? { code: 200, dataSource: [{ targetValue: 5 }] } : { code: 500 },
  )
  expect(await queryPart2Kpi('报废率', 3, '月')).toEqual({ title: '报废率', chartData: { dataSource: [], yTarget: 5 } })
  backend(({ url }) => (url.startsWith('/kpi/kpiTargetOrg') ? { code: 200, dataSource: [] } : series))
  expect(await queryPart2Kpi('报废率', 3, '月')).toEqual({
    title: '报废率',
    chartData: { dataSource: points, average: 6 },
  })
})

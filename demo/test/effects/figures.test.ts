import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const dateText = (daysAgo: number) => {
  const now = new Date()
  const date = new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}

test('figures come as points with their average and agree with the records', async () => {
  const { get } = await openPlant().as('manager')
  const [from, to] = [dateText(30), dateText(0)]
  for (const [orgId, line] of [
    [0, ''],
    [22, '&LINE_ID$eq=22'],
  ]) {
    const name = `KPI_NAME$eq=累计停机时长&ORG_ID$eq=${orgId}`
    const { dataSource: points, average } = await get(`/kpi/kpiDay?${name}&day$ge=${from}&day$lt=${to}`)
    assert.equal(points.length, 30)
    assert.deepEqual(Object.keys(points[0]), ['xValue', 'yValue'])
    const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
    const stopped = sum(points.map((point: { yValue: number }) => point.yValue))
    assert(Math.abs(average - stopped / 30) < 0.01)
    const calls = (await get(`/andon/andon?START_TIME$ge=${from}&START_TIME$lt=${to}${line}`)).dataSource
    assert(calls.length > 0)
    assert.equal(stopped, sum(calls.map((call: { durance: number | null }) => call.durance ?? 0)))
  }
  const { page } = await get('/kpi/kpiDay/page?size_page=5&current_page=1')
  assert(page.records[0].kpiName)
})

import type { Id } from '../../../src/records/fields.ts'
import type { Db, Seed } from '../../db.ts'
import { clock, day, dice } from '../time.ts'
import { figures, tenThousand } from './figures.ts'
import type { Figure, Line } from './figures.ts'
import { materials, motors, pumps } from './goods.ts'
import { departments, lines, plantId } from './organisation.ts'

/** What lies in the stores, in 10,000 yuan. */
const worth = (db: Db) => {
  const costs = new Map([...materials, ...motors].map(({ nb, cost }) => [nb, cost]))
  for (const { nb, price } of pumps) costs.set(nb, price * 0.7)
  const of = (store: '/lg/lgFpInventory' | '/lg/lgSpInventory' | '/lg/lgRmInventory') =>
    db.table(store).rows.reduce((sum, row) => sum + row.currentInventory! * costs.get(row.materialNb!)!, 0) /
    tenThousand
  const [finished, half, raw] = [of('/lg/lgFpInventory'), of('/lg/lgSpInventory'), of('/lg/lgRmInventory')]
  return { 成品库存金额: finished, 半成品库存金额: half, 原料库存金额: raw, 库存金额: finished + half + raw + 9.6 }
}

/** The week's number: the first week is the one with the year's first Thursday. */
const weekOf = (date: Date) => {
  const thursday = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 3 - ((date.getDay() + 6) % 7))
  const first = new Date(thursday.getFullYear(), 0, 1)
  return Math.floor(Math.round((thursday.getTime() - first.getTime()) / day) / 7) + 1
}

/** Every figure that a dashboard can show, by day, week, month and year, with the targets. */
export const kpis: Seed = db => {
  const { midnight } = clock(Date.now())
  const { between } = dice(61)
  const today = new Date(midnight(0))
  const year = today.getFullYear()
  const firstDay = new Date(year, today.getMonth() - 11, 1)
  const calendar = Array.from({ length: Math.round((midnight(0) - firstDay.getTime()) / day) + 1 }, (_, place) => {
    const date = new Date(firstDay.getFullYear(), firstDay.getMonth(), 1 + place)
    return { date, start: date.getTime() }
  })
  const levels: Record<string, number> = worth(db)

  const series = (name: string, figure: Figure, line?: Line) => {
    const usual = (levels[name] ?? figure.usual) * (line && figure.kind === 'count' ? 0.5 : 1)
    const known = new Map<number, number>()
    let since = Infinity
    for (const [when, amount] of figure.facts?.(db, line) ?? []) {
      const start = new Date(when as number).setHours(0, 0, 0, 0)
      known.set(start, (known.get(start) ?? 0) + amount)
      since = Math.min(since, start)
    }
    // levels wander slowly, counts differ from day to day
    let drift = 0
    return calendar.map(({ date, start }) => {
      if (start >= since) return { date, value: known.get(start) ?? 0 }
      const stray = figure.stray ?? 0.3
      drift = drift * 0.85 + between(-stray, stray) * 0.5
      const value = usual * (1 + (figure.kind === 'level' ? drift : between(-stray, stray)))
      if (figure.whole) return { date, value: Math.floor(value + between(0, 1)) }
      return { date, value: figure.share ? Math.min(value, 100) : value }
    })
  }

  const report = (kpiName: string, { kind, whole }: Figure, orgIds: Id[], days: ReturnType<typeof series>) => {
    const round = (value: number) => (whole ? Math.round(value) : Math.round(value * 100) / 100)
    const over = (some: typeof days) => {
      const total = some.reduce((sum, { value }) => sum + value, 0)
      return kind === 'count' ? total : total / some.length
    }
    // The reports of a year reach back twelve months, so that it does not begin with empty charts
    const periods = {
      '/kpi/kpiWeek': Map.groupBy(days.slice(-50 * 7), ({ date }) => `${weekOf(date)}周`),
      '/kpi/kpiMonth': Map.groupBy(days, ({ date }) => `${date.getMonth() + 1}月`),
      '/kpi/kpiYear': new Map([['近12月', days]]),
    }
    for (const orgId of orgIds) {
      db.table('/kpi/kpiDay').insertAll(
        // the app never asks for more than a month
        days.slice(-60).map(({ date, value }) => ({
          kpiName,
          orgId,
          year: date.getFullYear(),
          day: date.getTime(),
          xValue: `${date.getMonth() + 1}-${date.getDate()}`,
          yValue: round(value),
        })),
      )
      db.table('/kpi/kpiYear').insertAll(
        [0.78, 0.85, 0.92, 0.97].map((part, place) => {
          const past = year - 4 + place
          return { kpiName, orgId, year: past, xValue: String(past), yValue: round(over(days) * part) }
        }),
      )
      for (const [path, groups] of Object.entries(periods) as [keyof typeof periods, Map<string, typeof days>][])
        db.table(path).insertAll(
          [...groups].map(([xValue, some]) => ({ kpiName, orgId, year, xValue, yValue: round(over(some)) })),
        )
    }
  }

  const aim = (targetName: string, orgId: Id, targetValue: number) =>
    db.table('/kpi/kpiTargetOrg').insert({ orgId, year, kpiType: '年度', targetName, targetValue })

  for (const [name, figure] of Object.entries(figures)) {
    // the board of the raw-material store asks by the plant's own id
    const orgIds = [0, departments[figure.by].id, ...(name === '库存准确率' ? [plantId] : [])]
    report(name, figure, orgIds, series(name, figure))
    orgIds.forEach(orgId => aim(name, orgId, figure.target))
    if (!figure.lines) continue
    for (const line of Object.values(lines)) {
      report(name, figure, [line.id], series(name, figure, line))
      aim(name, line.id, figure.kind === 'count' ? figure.target / 2 : figure.target)
    }
  }
}

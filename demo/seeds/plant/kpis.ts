import { sameId, total, type Id } from '../../../src/records/fields.ts'
import type { Db, Seed } from '../../db.ts'
import { toTime } from '../../values.ts'
import { clock, day, dice } from '../time.ts'
import { figures, within } from './figures.ts'
import type { Figure, Line } from './figures.ts'
import { pumps } from './goods.ts'
import { pump } from './madeToOrder.ts'
import { departments, lines, plantId } from './organisation.ts'

/** What lies in the stores and what is still to be paid, in yuan. */
const worth = (db: Db, line?: Line): Partial<Record<string, number>> => {
  const costs = new Map(db.table('/prd/prdBom').rows.map(({ childNb, childBomCost }) => [childNb, childBomCost]))
  for (const { nb, price } of [...pumps, pump]) costs.set(nb, price * 0.7)
  const of = (store: '/lg/lgFpInventory' | '/lg/lgSpInventory' | '/lg/lgRmInventory') =>
    total(db.table(store).where(within(line)), row => row.currentInventory! * (costs.get(row.materialNb) ?? 0))
  const [finished, half, raw] = [of('/lg/lgFpInventory'), of('/lg/lgSpInventory'), of('/lg/lgRmInventory')]
  const sold = db.table('/sale/saleOrder').where(order => !order.paymentStatus && order.status !== 3)
  const bought = db.table('/pur/purOrder').where(order => !order.paymentStatus)
  return {
    成品库存金额: finished,
    半成品库存金额: half,
    原料库存金额: raw,
    库存金额: finished + half + raw + figures.备件库存金额!.usual,
    应收账款: total(sold, order => order.orderVolume! * order.unitPrice!) / 1000,
    应付账款: total(bought, order => order.purAmount! * order.unitPrice!),
  }
}

/** The week's number: the first week is the one with the year's first Thursday. */
const weekOf = (date: Date) => {
  const thursday = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 3 - ((date.getDay() + 6) % 7))
  const first = new Date(thursday.getFullYear(), 0, 1)
  return Math.floor(Math.round((thursday.getTime() - first.getTime()) / day) / 7) + 1
}

/** Every figure that a dashboard can show, by day, week, month and year, worked out when it is asked for. */
export const kpis: Seed = db => {
  const planted = new Map([undefined, ...Object.values(lines)].map(line => [line, worth(db, line)]))

  /** What a day's balance was when it was last asked for. */
  const balances = new Map<string, number>()

  const series = (name: string, figure: Figure, line?: Line) => {
    const { midnight } = clock(Date.now())
    const { between } = dice(
      [...name].reduce((seed, letter) => 31 * seed + letter.charCodeAt(0), Number(line?.id ?? 0)),
    )
    const usual = (planted.get(line)![name] ?? figure.usual) * (line && figure.kind === 'count' ? 0.5 : 1)
    const known = new Map<number, number>()
    const worthNow = figure.kind === 'balance' ? worth(db, line)[name] : undefined
    let since = Infinity
    for (const [when, amount] of figure.facts?.(db, line) ?? []) {
      const start = new Date(toTime(when)).setHours(0, 0, 0, 0)
      // nobody knows yet when it was, or what it costs
      if (Number.isNaN(start + amount)) continue
      known.set(start, (known.get(start) ?? 0) + amount)
      since = Math.min(since, start)
    }
    const today = new Date(midnight(0))
    const firstDay = new Date(today.getFullYear(), today.getMonth() - 11, 1)
    // the dice begin long before, and on the same day whatever the date: what was stays as it was
    const begin = new Date(2020, 0, 1)
    // levels wander slowly, counts differ from day to day
    let drift = 0
    const days = Array.from({ length: Math.round((midnight(0) - begin.getTime()) / day) + 1 }, (_, place) => {
      const date = new Date(2020, 0, 1 + place)
      const start = date.getTime()
      if (start >= since) return { date, value: known.get(start) ?? 0 }
      const stray = figure.stray ?? 0.3
      drift = drift * 0.85 + between(-stray, stray) * 0.5
      const balance = `${name} ${line?.id} ${start}`
      if (worthNow !== undefined && start === midnight(0)) balances.set(balance, worthNow)
      if (balances.has(balance)) return { date, value: balances.get(balance)! }
      const value = usual * (1 + (figure.kind === 'count' ? between(-stray, stray) : drift))
      if (figure.whole) return { date, value: Math.floor(value + between(0, 1)) }
      return { date, value: Math.min(value, figure.most ?? value) }
    })
    return days.filter(({ date }) => date >= firstDay)
  }

  const report = (kpiName: string, { kind, whole, most }: Figure, orgId: Id, days: ReturnType<typeof series>) => {
    const parts = whole ? 1 : most === 1 ? 10_000 : 100
    const round = (value: number) => Math.round(value * parts) / parts
    const over = (some: typeof days) => {
      if (kind === 'balance') return some.at(-1)!.value
      const sum = total(some, ({ value }) => value)
      return kind === 'count' ? sum : sum / some.length
    }
    const year = new Date().getFullYear()
    const points = (groups: Map<string, typeof days>) =>
      [...groups].map(([xValue, some]) => ({ kpiName, orgId, year, xValue, yValue: round(over(some)) }))
    // The reports of a year reach back twelve months, so that it does not begin with empty charts
    return {
      '/kpi/kpiDay': () =>
        days.map(({ date, value }) => ({
          kpiName,
          orgId,
          year: date.getFullYear(),
          day: date.getTime(),
          xValue: `${date.getMonth() + 1}-${date.getDate()}`,
          yValue: round(value),
        })),
      '/kpi/kpiWeek': () => points(Map.groupBy(days.slice(-50 * 7), ({ date }) => `${weekOf(date)}周`)),
      '/kpi/kpiMonth': () => points(Map.groupBy(days, ({ date }) => `${date.getMonth() + 1}月`)),
      '/kpi/kpiYear': () => [
        ...[0.78, 0.85, 0.92, 0.97].map((part, place) => {
          const past = year - 4 + place
          return { kpiName, orgId, year: past, xValue: String(past), yValue: round(over(days) * part) }
        }),
        ...points(new Map([['近12月', days]])),
      ],
    }
  }

  /** Who has a figure: the plant, the department that answers for it and, for some, the lines. */
  const owners = (name: string, { by, lines: ofLines }: Figure): { orgId: Id; line?: Line }[] => [
    { orgId: 0 },
    { orgId: departments[by].id },
    // the board of the raw-material store asks by the plant's own id
    ...(name === '库存准确率' ? [{ orgId: plantId }] : []),
    ...(ofLines ? Object.values(lines).map(line => ({ orgId: line.id, line })) : []),
  ]

  db.figures = (path, kpiName, asked) =>
    Object.entries(figures)
      .filter(([name]) => !kpiName || name === kpiName)
      .flatMap(([name, figure]) =>
        owners(name, figure)
          .filter(({ orgId }) => asked === undefined || sameId(orgId, asked))
          .flatMap(({ orgId, line }) => report(name, figure, orgId, series(name, figure, line))[path]()),
      )

  const thisYear = new Date().getFullYear()
  for (const [targetName, figure] of Object.entries(figures))
    for (const { orgId, line } of owners(targetName, figure)) {
      const targetValue = line && figure.kind === 'count' ? figure.target / 2 : figure.target
      const target = { orgId, kpiType: '年度', targetName, targetValue }
      // a plant that runs over New Year has targets then, too
      db.table('/kpi/kpiTargetOrg').insertAll([thisYear, thisYear + 1].map(year => ({ ...target, year })))
    }
}

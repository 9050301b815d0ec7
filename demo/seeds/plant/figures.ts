import { sameId, type Id } from '../../../src/records/fields.ts'
import type { Db } from '../../db.ts'
import { toTime } from '../../values.ts'
import type { lines } from './organisation.ts'
import type { Department } from './organisation.ts'

export type Line = (typeof lines)[keyof typeof lines]
/** What happened, when and how much of it. */
type Facts = (db: Db, line?: Line) => [when: unknown, amount: number][]

export interface Figure {
  /** Counts are added up over a week, month or year, levels are averaged, and of balances the last one stands. */
  kind: 'count' | 'level' | 'balance'
  /** The department that answers for it. */
  by: Department
  /** A day's value. */
  usual: number
  /** What a count shall come to in the year, and where a level shall stand. */
  target: number
  /** By how much days differ, as a share. */
  stray?: number
  /** What the plant's own records say; before the first of them the usual values stand. */
  facts?: Facts
  /** Pieces, people or events, which only come whole. */
  whole?: true
  /** There is no more than this: 1 for shares. */
  most?: number
  /** Lines have the figure as well. */
  lines?: true
}

export const within = (line: Line | undefined) => (row: { lineId?: Id | null }) => !line || sameId(row.lineId, line.id)

const stops: Facts = (db, line) =>
  db
    .table('/andon/andon')
    .where(within(line))
    .map(call => [call.startTime, call.durance ?? 0])
const scrapped: Facts = (db, line) =>
  db
    .table('/qa/qaScrap')
    .where(within(line))
    .map(row => [row.gmtCreat, row.scrapCash! * 10])
const sold: Facts = db =>
  db
    .table('/sale/saleOrder')
    .where(order => order.status !== 3)
    .map(order => [order.gmtCreat, (order.orderVolume! * order.unitPrice!) / 1000])
const bought: Facts = db =>
  db.table('/pur/purOrder').rows.map(order => [order.gmtCreat, order.purAmount! * order.unitPrice!])
const complaints =
  (kinds: number[]): Facts =>
  db =>
    db
      .table('/sale/saleCustomerComplaint')
      .where(row => kinds.includes(row.ccType!))
      .map(row => [row.gmtCreat, 1])
const proposals: Facts = db => db.table('/kaizen/discovery').rows.map(finding => [finding.submitDate, 1])
const late: Facts = db =>
  db
    .table('/hr/hrPunchRecord')
    .rows.map(punch => [punch.punchDate, (punch.punchIn === -1 ? 1 : 0) + (punch.punchOut === -1 ? 1 : 0)])
/** What comes early is not on time either. */
const delays: Facts = db => {
  const due = new Map(db.table('/pur/purOrder').rows.map(order => [order.purOrderNb, toTime(order.arriveDate)]))
  return db
    .table('/lg/lgRmFlow')
    .rows.map(({ gmtCreat, isOntime, orderNb }) => [gmtCreat, !isOntime && gmtCreat > due.get(orderNb)! ? 1 : 0])
}
const returns: Facts = db =>
  db
    .table('/lg/lgRmFlow')
    .where({ status: 5 })
    .map(delivery => [delivery.gmtModified, 1])
const finished: Facts = db =>
  db
    .table('/kaizen/kaizen')
    .where({ status: 3 })
    .map(project => [project.gmtModified, 1])

/** Money is in yuan, times in minutes or hours, shares are of 1, as targets are typed. */
export const figures: Record<string, Figure> = {
  总销售额: { kind: 'count', by: 'sales', usual: 0, target: 18_000_000, facts: sold },
  销售收入: { kind: 'count', by: 'sales', usual: 0, target: 18_000_000, facts: sold },
  应收账款: { kind: 'balance', by: 'finance', usual: 0, target: 5_500_000, stray: 0.06 },
  应付账款: { kind: 'balance', by: 'finance', usual: 0, target: 1_200_000, stray: 0.07 },
  采购支出: { kind: 'count', by: 'purchasing', usual: 10_000, target: 3_000_000, facts: bought },
  工资支出: { kind: 'count', by: 'people', usual: 13_500, target: 4_500_000, stray: 0.04 },
  制造成本变动值: { kind: 'level', by: 'finance', usual: 24_000, target: 20_000, stray: 0.4, lines: true },
  库存金额: { kind: 'balance', by: 'logistics', usual: 0, target: 950_000, stray: 0.08 },
  原料库存金额: { kind: 'balance', by: 'logistics', usual: 0, target: 360_000, stray: 0.1 },
  半成品库存金额: { kind: 'balance', by: 'logistics', usual: 0, target: 80_000, stray: 0.12, lines: true },
  成品库存金额: { kind: 'balance', by: 'logistics', usual: 0, target: 380_000, stray: 0.12 },
  备件库存金额: { kind: 'balance', by: 'maintenance', usual: 96_000, target: 100_000, stray: 0.06 },
  库存准确率: { kind: 'level', most: 1, by: 'logistics', usual: 0.976, target: 0.99, stray: 0.012 },
  库存水平: { kind: 'level', most: 1, by: 'logistics', usual: 0.71, target: 0.7, stray: 0.08 },
  设备综合效率: { kind: 'level', most: 1, by: 'production', usual: 0.825, target: 0.85, stray: 0.06, lines: true },
  累计停机时长: { kind: 'count', by: 'maintenance', usual: 9, target: 3_000, facts: stops, lines: true },
  人均小时产出: { kind: 'level', by: 'production', usual: 9.2, target: 9.5, stray: 0.08, lines: true },
  加班时长: { kind: 'count', by: 'production', usual: 22, target: 7_000, stray: 0.5, lines: true },
  次品率: { kind: 'level', most: 1, by: 'quality', usual: 0.013, target: 0.01, stray: 0.45, lines: true },
  报废率: { kind: 'level', most: 1, by: 'quality', usual: 0.0042, target: 0.004, stray: 0.5, lines: true },
  报废金额: { kind: 'count', by: 'quality', usual: 13, target: 4_000, facts: scrapped, lines: true },
  质量投诉次数: { kind: 'count', whole: true, by: 'quality', usual: 0, target: 0, facts: complaints([1, 2]) },
  交付投诉次数: { kind: 'count', whole: true, by: 'sales', usual: 0, target: 0, facts: complaints([3, 4]) },
  原料交付延迟次数: { kind: 'count', whole: true, by: 'purchasing', usual: 0.1, target: 0, facts: delays },
  原料平均交付周期: { kind: 'level', by: 'purchasing', usual: 7.4, target: 7, stray: 0.12 },
  原料退货次数: { kind: 'count', whole: true, by: 'purchasing', usual: 0.3, target: 0, stray: 1, facts: returns },
  改善提案数: { kind: 'count', whole: true, by: 'engineering', usual: 0, target: 100, facts: proposals },
  改善建议提案数: { kind: 'count', whole: true, by: 'engineering', usual: 0, target: 100, facts: proposals },
  改善项目完成数: { kind: 'count', whole: true, by: 'engineering', usual: 0, target: 4, facts: finished },
  改善收益: { kind: 'count', by: 'engineering', usual: 1_800, target: 650_000, stray: 0.5 },
  高效会议综合得分: { kind: 'level', most: 100, by: 'people', usual: 86, target: 90, stray: 0.05 },
  任务按时完成率: { kind: 'level', most: 1, by: 'engineering', usual: 0.88, target: 0.95, stray: 0.06 },
  出勤迟到早退人次: { kind: 'count', whole: true, by: 'people', usual: 1.5, target: 400, stray: 0.6, facts: late },
  员工能力提升达成率: { kind: 'level', most: 1, by: 'people', usual: 0.76, target: 0.8, stray: 0.05 },
}

import { toTime } from './values.ts'

type Row = Readonly<Record<string, unknown>>
type Cell = (row: Row) => unknown

export interface Select {
  path: string
  /** The texts as the app sends them. They are only ever compared, never run. */
  select: string
  groupBy: string | undefined
  columns: Record<string, unknown>
  run: (rows: readonly Row[]) => Row[]
}

const month =
  (field: string): Cell =>
  row =>
    String(new Date(toTime(row[field])).getMonth() + 1).padStart(2, '0')

/** One answered row for each different group; `sum` adds up a figure of the group's rows. */
const grouped =
  (labels: Record<string, string | Cell>, sum?: { as: string; of: string | Cell; per?: number }): Select['run'] =>
  rows => {
    const read = (row: Row, cell: string | Cell) => (typeof cell === 'string' ? row[cell] : cell(row)) ?? null
    const groups = new Map<string, Record<string, unknown>>()
    for (const row of rows) {
      const group = Object.fromEntries(Object.entries(labels).map(([alias, cell]) => [alias, read(row, cell)]))
      const key = JSON.stringify(group)
      const found = groups.get(key) ?? groups.set(key, sum ? { ...group, [sum.as]: 0 } : group).get(key)!
      if (sum) found[sum.as] = Number(found[sum.as]) + Number(read(row, sum.of) ?? 0) / (sum.per ?? 1)
    }
    return [...groups.values()]
  }

const row = (
  path: string,
  select: string,
  groupBy: string | undefined,
  labels: Record<string, string | Cell>,
  sum?: { as: string; of: string | Cell; per?: number },
): Select => ({
  path,
  select,
  groupBy,
  columns: { ...labels, ...(sum && { [sum.as]: true }) },
  run: grouped(labels, sum),
})

const monthOfCreation = "DATE_FORMAT(GMT_CREAT,'%m') as xValue"
const byMonth = { xValue: month('gmtCreat') }

/** The only statistics that the backend computes on request. */
export const aggregates: Select[] = [
  row(
    '/qa/qaLdr/map',
    'SUM(IFNULL(DEFECT_AMOUNT,0)) as value,DEFECT_TYPE as label',
    'DEFECT_TYPE',
    { label: 'defectType' },
    { as: 'value', of: 'defectAmount' },
  ),
  row(
    '/qa/qaLdr/map',
    'SUM(IFNULL(DEFECT_AMOUNT,0)) as value,DEFECT_DISC as label',
    'DEFECT_DISC',
    { label: 'defectDisc' },
    { as: 'value', of: 'defectAmount' },
  ),
  row('/qa/qaScrap/map', `SUM(IFNULL(SCRAP_CASH,0))/1000 as yValue,${monthOfCreation}`, 'xValue', byMonth, {
    as: 'yValue',
    of: 'scrapCash',
    per: 1000,
  }),
]

/** The only further conditions on rows. */
export const conditions: Record<string, (row: Row) => boolean> = {
  'CURRENT_INVENTORY>MAX_INVENTORY': row => Number(row.currentInventory) > Number(row.maxInventory),
}

import { exact, total } from '../src/records/fields.ts'
import type { RecordAt, Row } from './db.ts'
import type { Path } from './tables.ts'
import { toTime } from './values.ts'

type Cell<R> = keyof R | ((row: R) => unknown)

interface Statistic<R> {
  /** The texts as the app sends them. They are compared and never run. */
  select: string
  groupBy?: string
  /** What the rows of one answered row have in common, by its name in the answer. */
  labels: Record<string, Cell<R>>
  /** The figure made of them: a sum, divided by `per`, or how many different values there are. */
  figure?: { name: string; per?: number } & ({ sum: Cell<R> } | { different: Cell<R> })
}

export type Aggregate = Statistic<Row> & { path: string }

const under = <P extends Path, End extends '' | '/map'>(path: P, end: End, statistics: Statistic<RecordAt<P>>[]) =>
  statistics.map(statistic => ({ ...statistic, path: path + end }) as unknown as Aggregate)

const monthOf = (time: unknown) => String(new Date(toTime(time)).getMonth() + 1).padStart(2, '0')
const createdIn = { xValue: (row: { gmtCreat?: unknown }) => monthOf(row.gmtCreat) }

/** Every statistic that the backend computes on request. */
export const aggregates: Aggregate[] = [
  ...under('/qa/qaLdr', '/map', [
    {
      select: 'SUM(IFNULL(DEFECT_AMOUNT,0)) as value,DEFECT_TYPE as label',
      groupBy: 'DEFECT_TYPE',
      labels: { label: 'defectType' },
      figure: { name: 'value', sum: 'defectAmount' },
    },
    {
      select: 'SUM(IFNULL(DEFECT_AMOUNT,0)) as value,DEFECT_DISC as label',
      groupBy: 'DEFECT_DISC',
      labels: { label: 'defectDisc' },
      figure: { name: 'value', sum: 'defectAmount' },
    },
  ]),
  ...under('/qa/qaScrap', '/map', [
    {
      select: "SUM(IFNULL(SCRAP_CASH,0))/1000 as yValue,DATE_FORMAT(GMT_CREAT,'%m') as xValue",
      groupBy: 'xValue',
      labels: createdIn,
      figure: { name: 'yValue', sum: 'scrapCash', per: 1000 },
    },
    {
      select: "SUM(IFNULL(SCRAP_AMOUNT,0)) AS 'value', MATERIAL_NAME AS 'label'",
      groupBy: 'MATERIAL_NAME',
      labels: { label: 'materialName' },
      figure: { name: 'value', sum: 'scrapAmount' },
    },
  ]),
  ...under('/sale/saleOrder', '/map', [
    {
      select: "SUM(IFNULL(ORDER_VOLUME,0)) AS 'value', MATERIAL_NAME AS 'label'",
      groupBy: 'MATERIAL_NAME',
      labels: { label: 'materialName' },
      figure: { name: 'value', sum: 'orderVolume' },
    },
    {
      select: "SUM(IFNULL(ORDER_VOLUME,0)) AS yValue,DATE_FORMAT(GMT_CREAT,'%m') as xValue",
      groupBy: 'xValue',
      labels: createdIn,
      figure: { name: 'yValue', sum: 'orderVolume' },
    },
  ]),
  ...under('/andon/andon', '/map', [
    {
      select: "SUM(IFNULL(DURANCE,0)) AS 'value', BREAKDOWN_CATEGORY AS 'label'",
      groupBy: 'BREAKDOWN_CATEGORY',
      labels: { label: 'breakdownCategory' },
      figure: { name: 'value', sum: 'durance' },
    },
  ]),
  ...under('/andon/andonDetail', '/map', [
    {
      select: "SUM(ifnull(DURANCE,0)) AS yValue,DATE_FORMAT(GMT_CREAT,'%m') as xValue",
      groupBy: 'xValue',
      labels: createdIn,
      figure: { name: 'yValue', sum: 'durance' },
    },
    {
      select: 'SUM(ifnull(DURANCE,0)) AS value,BREAKDOWN_PART AS label',
      groupBy: 'BREAKDOWN_PART',
      labels: { label: 'breakdownPart' },
      figure: { name: 'value', sum: 'durance' },
    },
  ]),
  ...under('/lg/lgCsFlow', '/map', [
    {
      select: "SUM(IFNULL(AMOUNT,0)) AS yValue,DATE_FORMAT(GMT_CREAT,'%m') as xValue",
      groupBy: 'xValue',
      labels: createdIn,
      figure: { name: 'yValue', sum: 'amount' },
    },
  ]),
  ...under('/kaizen/kaizenMeeting', '/map', [
    {
      select:
        'SUM(IFNULL(TIMESTAMPDIFF(MINUTE,MEETING_START,MEETING_END),0))/14400 AS yValue,' +
        "DATE_FORMAT(MEETING_START,'%m') as xValue",
      groupBy: 'xValue',
      labels: { xValue: meeting => monthOf(meeting.meetingStart) },
      figure: {
        name: 'yValue',
        sum: meeting => Math.floor((toTime(meeting.meetingEnd) - toTime(meeting.meetingStart)) / 60_000) || 0,
        per: 14400,
      },
    },
  ]),
  ...under('/hr/orgTeam', '', [
    {
      select: 'DISTINCT ORG_ID as orgId, ORG_NAME as orgName, TEAM_NAME as teamName',
      groupBy: 'ORG_ID, ORG_NAME, TEAM_NAME',
      labels: { orgId: 'orgId', orgName: 'orgName', teamName: 'teamName' },
    },
  ]),
  ...under('/hr/hrKpiSchedule', '', [
    {
      select: 'DISTINCT KPI_YEAR AS kpiYear, KPI_TYPE AS kpiType',
      labels: { kpiYear: 'kpiYear', kpiType: 'kpiType' },
    },
  ]),
  ...under('/kpi/kpiAssRes', '', [
    {
      select: 'DISTINCT KPI_YEAR AS kpiYear, KPI_TYPE AS kpiType',
      labels: { kpiYear: 'kpiYear', kpiType: 'kpiType' },
    },
  ]),
  ...under('/kpi/kpiEmployee', '/map', [
    {
      select: 'COUNT(DISTINCT USER_ID) AS totalAmount, DEPARTMENT_NAME AS departmentName',
      groupBy: 'DEPARTMENT_NAME',
      labels: { departmentName: 'departmentName' },
      figure: { name: 'totalAmount', different: 'userId' },
    },
  ]),
  ...under('/hr/hrPositionCompetencyMap', '/map', [
    { select: 'DISTINCT POSITION_CAT AS positonCat', labels: { positonCat: 'positionCat' } },
    { select: 'DISTINCT POSITION_CAT as positionCat', labels: { positionCat: 'positionCat' } },
    { select: 'DISTINCT POSITION_TITLE AS positionTitle', labels: { positionTitle: 'positionTitle' } },
    { select: 'DISTINCT SUBJECT AS subject', labels: { subject: 'subject' } },
  ]),
  ...under('/hr/hrLeaveApplicationRecord', '/map', [
    {
      select: 'SUM(ABSENSE_LENGTH) AS usedLength, ABSENSE_TYPE AS absenseType',
      groupBy: 'ABSENSE_TYPE',
      labels: { absenseType: 'absenseType' },
      figure: { name: 'usedLength', sum: 'absenseLength' },
    },
  ]),
]

/** One answered row for each different set of labels, in the order in which they first occur. */
export const aggregate = (rows: readonly Row[], { labels, figure }: Aggregate): Record<string, unknown>[] => {
  const read = (row: Row, cell: Cell<Row>) => (typeof cell === 'function' ? cell(row) : row[cell]) ?? null
  const groups = new Map<string, { group: object; members: Row[] }>()
  for (const row of rows) {
    const group = Object.fromEntries(Object.entries(labels).map(([name, cell]) => [name, read(row, cell)]))
    const key = JSON.stringify(group)
    const known = groups.get(key)
    if (known) known.members.push(row)
    else groups.set(key, { group, members: [row] })
  }
  const amount = (members: Row[]) => {
    if (!figure) return undefined
    const { name, per = 1 } = figure
    if ('different' in figure) return { [name]: new Set(members.map(row => read(row, figure.different))).size }
    return { [name]: exact(total(members, row => read(row, figure.sum)) / per) }
  }
  return [...groups.values()].map(({ group, members }) => ({ ...group, ...amount(members) }))
}

/** The only further conditions on rows. */
export const conditions: Record<string, (row: Row) => boolean> = {
  'CURRENT_INVENTORY>MAX_INVENTORY': row => Number(row.currentInventory) > Number(row.maxInventory),
}

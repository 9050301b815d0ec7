import { readJson } from './body.ts'
import type { Db, RecordAt } from './db.ts'
import type { Answer } from './effect.ts'
import { needs } from './needs.ts'
import { Refusal } from './refusal.ts'
import type { Path } from './tables.ts'

interface Batch {
  into: Path
  /** The body's field that holds the JSON text of a list. */
  field: string
  row: (element: never) => object
  /** Some forms have nothing to send and count on success all the same. */
  mayBeEmpty: boolean
}

const batch = <P extends Path, E = RecordAt<P>>(
  into: P,
  field: string,
  row: (element: E) => RecordAt<P> = element => element as RecordAt<P>,
  { mayBeEmpty = false } = {},
): Batch => ({ into, field, row, mayBeEmpty })

interface Person {
  employeeId?: string | number
  employeeName?: string
}

/** Requests that store several rows at once: one for each element, with the body's other fields in all of them. */
const batches: Record<string, Batch> = {
  'POST /andon/andonResponder': batch('/andon/andonResponder', 'stationArr', (stationName: string) => ({
    stationName,
  })),
  'POST /hr/orgTeam': batch('/hr/orgTeam', 'teamArr'),
  'POST /prd/prdBom': batch('/prd/prdBom', 'bomData'),
  'POST /prd/prdWi': batch('/prd/prdWi', 'wiData'),
  'POST /prd/prdStartCheck': batch('/prd/prdStartCheck', 'scData'),
  'POST /ma/maEquipment': batch('/ma/maEquipment', 'equArr'),
  'POST /ma/maEquPart': batch('/ma/maEquPart', 'partArr'),
  'POST /qa/qaInspectInfo': batch('/qa/qaInspectInfo', 'insArr'),
  'POST /qa/qaScrap': batch('/qa/qaScrap', 'jsonString', row => row, { mayBeEmpty: true }),
  'POST /lg/lgLfs/batch': batch('/lg/lgLfs', 'lfsData', row => row, { mayBeEmpty: true }),
  'POST /pur/purDemand/batch': batch('/pur/purDemand', 'purData', row => ({ status: 0, ...row }), { mayBeEmpty: true }),
  'POST /kaizen/kaizenRatingSheet': batch('/kaizen/kaizenRatingSheet', 'optionArr'),
  'POST /kaizen/kaizenMeetingRatingSheet': batch('/kaizen/kaizenMeetingRatingSheet', 'optionArr'),
  'POST /kaizen/kaizenTeam/batch': batch('/kaizen/kaizenTeam', 'invitees', (employee: RecordAt<'/hr/employee'>) => ({
    memberId: employee.userId,
    memberName: employee.realName,
    memberDepartment: employee.departmentName,
    positionTitle: employee.positionTitle,
  })),
  'POST /kaizen/kaizenTask/map': batch('/kaizen/kaizenTask', 'owners', (owner: Person & RecordAt<'/hr/employee'>) => ({
    ownerId: owner.employeeId ?? owner.userId,
    owner: owner.employeeName ?? owner.realName,
    taskStatus: 0,
    taskProgress: 0,
  })),
  'POST /kaizen/kaizenMeetingRecord/map': batch(
    '/kaizen/kaizenMeetingRecord',
    'invitees',
    (invitee: Person) => ({
      inviteeId: invitee.employeeId,
      inviteeName: invitee.employeeName,
      isAccept: 1,
      isRead: 0,
    }),
    { mayBeEmpty: true },
  ),
}

const parsed = (text: unknown): unknown => {
  try {
    return readJson(String(text))
  } catch {
    return undefined
  }
}

/** Stores the rows of a batch; answers nothing when the request is not one. */
export const storeBatch = (db: Db, operation: string, body: Record<string, unknown>): Answer | undefined => {
  const found = Object.hasOwn(batches, operation) ? batches[operation]! : undefined
  if (!found || !(found.field in body)) return undefined
  const { [found.field]: list, id: _, ...head } = body
  const elements = parsed(list)
  if (!Array.isArray(elements) || elements.includes(null)) throw new Refusal(`字段 ${found.field} 不是列表`)
  if (!elements.length && !found.mayBeEmpty) throw new Refusal('至少需要一条记录')
  const table = db.table(found.into)
  const rows = elements.map(element => found.row(element as never) as RecordAt<Path>)
  // a block that was added to the form and left empty is no record
  const needed = Object.keys(needs[found.into] ?? {})
  const filled = rows.filter(row => {
    const own = needed.filter(field => field in row)
    return !own.length || own.some(field => row[field as never])
  })
  const ids = (filled.length ? filled : rows).map(
    ({ id: _id, gmtCreat: _creat, gmtModified: _modified, ...row }) => table.insert({ ...row, ...head }).id,
  )
  return { code: 200, rows: ids.length, savedId: ids[0] }
}

import { readRecord, readRows, unchanged } from '../../models'
import { labelOf, type Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import {
  openCompetencyStatuses,
  type CompetencyDemand,
  type EmployeeCompetency,
  type PromotionApplication,
} from '../../records/talent'
import { succeeded, type Answer } from '../../services/api'
import { toDate } from '../../services/dates'
import { outdated } from '../../services/decisions'
import { putEmployee } from '../../services/operations/people'
import { putCompetencyDemand, putEmployeeCompetency, putPromotionApplication } from '../../services/operations/talent'

const approved = 1
const rejected = 2

interface Decided {
  id?: Id | null
  status?: number | null
}
export const isPending = ({ status }: Decided) => Number(status) === 0
export const isApproved = ({ status }: Decided) => Number(status) === approved
export const isOpenCompetency = ({ status }: Decided) => labelOf(openCompetencyStatuses, status) !== ''

/** Decides on what still waits for it. Where the decision stands already, only what follows from it may be missing. */
const decide = async (
  of: 'employeeCompetency' | 'promotionApplication',
  shown: Decided,
  status: number,
  send: (decision: { id?: Id | null; status: number }) => Promise<Answer | undefined>,
): Promise<Answer | undefined> => {
  const now: Decided | undefined = await readRecord(of, shown)
  if (!now) return undefined
  if (Number(now.status) === status) return { code: 200 }
  const isOpen = of === 'employeeCompetency' ? isOpenCompetency : isPending
  return isOpen(now) ? send({ id: shown.id, status }) : outdated
}

export const rejectDemand = ({ id, status }: CompetencyDemand) =>
  putCompetencyDemand({ id, status: rejected }, { status })

export const rejectPromotion = ({ id, status }: PromotionApplication) =>
  putPromotionApplication({ id, status: rejected }, { status })

type Dated = Pick<EmployeeRecord, 'gmtModified'>
/** Whether one record was changed after the other one; nothing where the backend does not tell. */
export const isNewer = (one: Dated, other: Dated) =>
  one.gmtModified && other.gmtModified ? toDate(one.gmtModified) > toDate(other.gmtModified) : undefined

export const isPromoted = (file: EmployeeRecord, { targetPositionCat, targetLevel }: PromotionApplication) =>
  file.positionCat === targetPositionCat && Number(file.positionLevel) === Number(targetLevel)

/**
 * Approves the application and then rewrites the position in the applicant's file, which is still as it was `shown`.
 * Where this stops in between, the next try writes the file alone, on whichever phone, unless that was changed since.
 */
export const promote = async (
  application: PromotionApplication,
  shown?: EmployeeRecord,
): Promise<Answer | string | undefined> => {
  const { employeeId, targetPositionCat: positionCat, targetLevel: positionLevel } = application
  const [now, files, requirements] = await Promise.all([
    readRecord('promotionApplication', application),
    readRows('employee', { USER_ID$eq: employeeId }),
    readRows('positionCompetency', { POSITION_CAT$eq: positionCat, POSITION_LEVEL$eq: positionLevel }),
  ])
  if (!now || !files || !requirements) return undefined
  const [file] = files
  const [requirement] = requirements
  if (!file) return '没有找到申请人的人事档案，不能通过'
  if (!requirement) return '目标岗位还没有任职资格要求，不能通过'
  if (isApproved(now) && isNewer(file, now)) return isPromoted(file, application) ? { code: 200 } : outdated
  const before = shown ?? file
  const isSame = unchanged('employee', { ID$eq: file.id }, [before], 'positionCat', 'positionLevel')
  const answer = await decide('promotionApplication', application, approved, decision =>
    putPromotionApplication(decision, isSame),
  )
  if (!succeeded(answer)) return answer
  const promotion = { id: file.id, positionCat, positionLevel, positionTitle: requirement.positionTitle }
  return putEmployee(promotion, { positionCat: before.positionCat, positionLevel: before.positionLevel })
}

/**
 * Passes or fails a competency, and with it the demand that it answers. The demand comes first: as long as the
 * competency is open, another try puts both right.
 */
export const judge = (competency: EmployeeCompetency, isPassed: boolean) =>
  decide('employeeCompetency', competency, isPassed ? 3 : 0, async decision => {
    const { competencyDemandId: id } = competency
    const demands = await readRows('competencyDemand', { ID$eq: id })
    if (!demands) return undefined
    const status = demands.at(0)?.status
    // what somebody has shown he can do is not undone by a further claim
    const isMet = Number(status) === 3
    const answer =
      id && !isMet ? await putCompetencyDemand({ id, status: isPassed ? 3 : 4 }, { status }) : { code: 200 }
    return succeeded(answer) ? putEmployeeCompetency(decision) : answer
  })

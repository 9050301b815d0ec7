import { bookInTurn, figure, type Booking } from '../../components/bookings'
import { readRows } from '../../models'
import { labelOf } from '../../records/fields'
import {
  openCompetencyStatuses,
  type CompetencyDemand,
  type EmployeeCompetency,
  type PromotionApplication,
} from '../../records/talent'
import { succeeded, type Answer } from '../../services/api'
import { putEmployee } from '../../services/operations/people'
import { putCompetencyDemand, putEmployeeCompetency, putPromotionApplication } from '../../services/operations/talent'

const approved = 1
const rejected = 2

/** Decides on what still waits for it: whoever comes second is told so. */
const decide = (
  of: 'competencyDemand' | 'promotionApplication',
  { id }: CompetencyDemand | PromotionApplication,
  status: number,
): Booking => {
  const put = of === 'competencyDemand' ? putCompetencyDemand : putPromotionApplication
  return {
    send: () => put({ id, status }),
    read: figure(of, { ID$eq: id }, ([now]) => Number(now?.status ?? -1)),
    from: 0,
    by: status,
  }
}

export const rejectDemand = (demand: CompetencyDemand) =>
  bookInTurn('demandRejection', demand, [decide('competencyDemand', demand, rejected)])

export const rejectPromotion = (application: PromotionApplication) =>
  bookInTurn('promotionRejection', application, [decide('promotionApplication', application, rejected)])

/** Applications that were approved while the applicant's file may not say so yet. */
export const promotions = 'promotion'

/** Approves the application and then rewrites the position in the applicant's file. */
export const promote = async (application: PromotionApplication): Promise<Answer | string | undefined> => {
  const { employeeId, targetPositionCat: positionCat, targetLevel: positionLevel } = application
  const [files, requirements] = await Promise.all([
    readRows('employee', { USER_ID$eq: employeeId }),
    readRows('positionCompetency', { POSITION_CAT$eq: positionCat, POSITION_LEVEL$eq: positionLevel }),
  ])
  if (!files || !requirements) return undefined
  const [file] = files
  const [requirement] = requirements
  if (!file) return '没有找到申请人的人事档案，不能通过'
  if (!requirement) return '目标岗位还没有任职资格要求，不能通过'
  const { positionTitle } = requirement
  return bookInTurn(promotions, application, [
    decide('promotionApplication', application, approved),
    {
      send: () => putEmployee({ id: file.id, positionCat, positionLevel, positionTitle }),
      read: figure('employee', { ID$eq: file.id }, ([now]) =>
        Number(now?.positionCat === positionCat && Number(now?.positionLevel) === Number(positionLevel)),
      ),
      by: 1,
    },
  ])
}

export const isOpenCompetency = ({ status }: EmployeeCompetency) => labelOf(openCompetencyStatuses, status) !== ''

/**
 * Passes or fails a competency, and with it the demand that it answers. The demand comes first: as long as the
 * competency is open, another try puts both right.
 */
export const judge = async (competency: EmployeeCompetency, isPassed: boolean): Promise<Answer | undefined> => {
  const { id, competencyDemandId } = competency
  const status = isPassed ? 3 : 0
  const now = (await readRows('employeeCompetency', { ID$eq: id }))?.at(0)
  if (!now) return undefined
  // the answer to an earlier press got lost
  if (Number(now.status) === status) return { code: 200 }
  if (!isOpenCompetency(now)) return { code: 409, msg: '已由他人处理，请刷新' }
  if (competencyDemandId) {
    const answer = await putCompetencyDemand({ id: competencyDemandId, status: isPassed ? 3 : 4 })
    if (!succeeded(answer)) return answer
  }
  return putEmployeeCompetency({ id, status })
}

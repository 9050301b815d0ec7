/*
 * Carries out decisions on promotions and competencies, each as one act of several steps. Both
 * functions first read the rows they depend on and return undefined, with nothing written, if a
 * read yields no array. The application or claim is the first step and its earlier status goes
 * along to act; writes to another table are tied by onlyIf to a condition on the row concerned.
 */
import { act, onlyIf, step, still } from '../../components/kit'
import { isStill, readRows } from '../../models'
import type { EmployeeRecord } from '../../records/people'
import type { EmployeeCompetency, PromotionApplication } from '../../records/talent'
import { putEmployee } from '../../services/operations/people'
import { putCompetencyDemand, putEmployeeCompetency, putPromotionApplication } from '../../services/operations/talent'

/** Approves an application and gives the applicant the position, unless his file tells another than `shown` by then. */
export const promote = async (application: PromotionApplication, shown?: EmployeeRecord) => {
  const {
    id,
    status,
    employeeId,
    employeeName,
    targetPositionCat: positionCat,
    targetLevel: positionLevel,
  } = application
  const [files, requirements] = await Promise.all([
    readRows('employee', { USER_ID$eq: employeeId }),
    readRows('positionCompetency', { POSITION_CAT$eq: positionCat, POSITION_LEVEL$eq: positionLevel }),
  ])
  if (!files || !requirements) return undefined
  const [file] = files
  const [requirement] = requirements
  // An empty array is an answer, so the user gets a reason here, unlike after a failed read.
  if (!file) return '没有找到申请人的人事档案，不能通过'
  if (!requirement) return '目标岗位还没有任职资格要求，不能通过'
  // What was on screen wins over what was just read: if it showed level 2 and the file now says 3,
  // `seen` still expects 2.
  const before = shown ?? file
  const { positionTitle } = requirement
  const seen = still('employee', { ID$eq: file.id }, [before], 'positionCat', 'positionLevel')
  return act(
    `${employeeName} 晋升 ${positionCat}${positionLevel}级`,
    [
      step(putPromotionApplication, { id, status: 1 }),
      ...onlyIf(seen, step(putEmployee, { id: file.id, positionCat, positionLevel, positionTitle })),
    ],
    { status },
    () => isStill(seen),
  )
}

/** Passes or fails a competency, and with it the demand that it answers. */
export const judge = async (competency: EmployeeCompetency, isPassed: boolean) => {
  const { id, status, employeeName, subject, competencyDemandId } = competency
  const demands = await readRows('competencyDemand', { ID$eq: competencyDemandId })
  if (!demands) return undefined
  // what somebody has shown he can do is not undone by a further claim
  const open = demands.filter(demand => Number(demand.status) !== 3)
  // A pass writes 3 to claim and demand alike; a failure writes 0 to the claim but 4 to the
  // demand.
  return act(
    `${employeeName} ${subject} ${isPassed ? '通过' : '不通过'}`,
    [
      step(putEmployeeCompetency, { id, status: isPassed ? 3 : 0 }),
      ...open.flatMap(demand =>
        onlyIf(
          still('competencyDemand', { ID$eq: demand.id }, [demand], 'status'),
          step(putCompetencyDemand, { id: demand.id, status: isPassed ? 3 : 4 }),
        ),
      ),
    ],
    { status },
  )
}

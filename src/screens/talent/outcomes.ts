import { act, onlyIf, step, still } from '../../components/kit'
import { isStill, readRows, unchanged } from '../../models'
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
  if (!file) return '没有找到申请人的人事档案，不能通过'
  if (!requirement) return '目标岗位还没有任职资格要求，不能通过'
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

/** Passes or fails a competency. The demand that it answers comes first, and may be refused. */
export const assess = async ({ id, status, competencyDemandId }: EmployeeCompetency, isPassed: boolean) => {
  if (competencyDemandId) {
    const isOpen = unchanged('employeeCompetency', { ID$eq: id }, [{ id, status }], 'status')
    const answer = await putCompetencyDemand({ id: competencyDemandId, status: isPassed ? 3 : 4 }, isOpen)
    // nothing was heard: both wait for another press
    if (answer?.code === undefined) return answer
  }
  return putEmployeeCompetency({ id, status: isPassed ? 3 : 0 }, { status })
}

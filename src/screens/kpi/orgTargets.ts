import { step } from '../../components/kit'
import { readRows } from '../../models'
import { numberOf, sameId, type Draft, type Id } from '../../records/fields'
import { shareKpis, type OrgTarget } from '../../records/kpi'
import {
  deleteKpiTargetOrg,
  putKpiTargetOrg,
  queryKpiEmployee,
  queryKpiTargetOrg,
  updateKpiTargetOrg,
} from '../../services/operations/kpi'

type Key = Pick<OrgTarget, 'orgId' | 'year' | 'kpiType' | 'targetName'>
type Target = Key & Pick<Draft<OrgTarget>, 'targetValue'>

const nameOf = ({ year = null, kpiType = null, targetName = null }: Key) => ({
  YEAR$eq: year,
  KPI_TYPE$eq: kpiType,
  TARGET_NAME$eq: targetName,
})

/** An organisation has one target for each year, type and name. */
const storing = async (target: Target) => {
  const known = await readRows(queryKpiTargetOrg, { ORG_ID$eq: target.orgId, ...nameOf(target) })
  return known && [step(known.length ? updateKpiTargetOrg : putKpiTargetOrg, target)]
}

/** What gives an organisation a target, or why it cannot have it; nothing when no answer came. */
export const keepOrgTarget = async (target: Target) => {
  if (target.orgId === undefined) return undefined
  if (!target.orgId) return '没有所属组织，无法设为组织目标'
  const { targetName, targetValue } = target
  if (!targetName) return '请填写指标名称'
  // charts draw it
  if (targetValue && numberOf(targetValue) === undefined) return '组织目标请填写数字'
  if (shareKpis.includes(targetName) && Number(targetValue) > 1) return '比率请填写小数，例如85%填写0.85'
  return storing(target)
}

/** The targets of people of the same organisation that stand for the same one of it. */
const sharedTargets = async (key: Key) => {
  const shared = await readRows(queryKpiEmployee, { ...nameOf(key), IS_SET_ORG_KPI$eq: 1 })
  if (!shared?.length) return shared
  const members = await readRows('employee', {
    ORG_ID$eq: key.orgId,
    USER_ID$in: shared.flatMap(({ userId }) => userId ?? []),
  })
  return members && shared.filter(target => members.some(({ userId }) => sameId(userId, target.userId)))
}

/** Takes the organisation's target away with that of its head, unless it was set twice: it belongs to the other then. */
export const dropOrgTarget = async (key: Key, own: Id | null | undefined) => {
  if (key.orgId === undefined) return undefined
  // who has left every organisation has nothing there to take away
  if (key.orgId === null) return []
  const shared = await sharedTargets(key)
  if (!shared) return undefined
  const other = shared.find(({ id }) => !sameId(id, own))
  return other
    ? storing({ ...key, targetValue: other.targetValue })
    : [step(deleteKpiTargetOrg, { ORG_ID$eq: key.orgId, ...nameOf(key) })]
}

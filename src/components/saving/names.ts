import { formatClock, formatDate, formatDateClock } from '../../services/dates'
import { entityOf } from '../../services/decisions'
import type { Act } from './journal'

/** What a request adds to or changes, where somebody has to know that it is still missing. */
const kinds: Readonly<Record<string, string>> = {
  '/andon/andon': '按灯记录',
  '/andon/andonDetail': '按灯明细',
  '/hr/employee': '员工档案',
  '/hr/hrCompetencyDemand': '能力需求',
  '/hr/hrCompetencyEvidence': '能力证明',
  '/hr/hrEmployeeCompetency': '能力记录',
  '/hr/hrPromotionApplication': '晋升申请',
  '/hr/hrTrainingProgram': '培训计划',
  '/kaizen/kaizen': '改善项目',
  '/kaizen/kaizenCents': '积分',
  '/kaizen/kaizenCentsFlow': '积分记录',
  '/kaizen/kaizenDetail': '项目资料',
  '/kaizen/kaizenMeeting': '会议',
  '/kaizen/kaizenMeetingRecord': '会议邀请',
  '/kaizen/kaizenTeam': '项目成员',
  '/kpi/kpiAssRes': '考核结果',
  '/kpi/kpiEmployee': '绩效指标',
  '/kpi/kpiTargetOrg': '组织指标',
  '/lg/lgCsFlow': '耗材记录',
  '/lg/lgFpInventory': '库存',
  '/lg/lgLfs': '配料计划',
  '/lg/lgMps2': '生产计划',
  '/lg/lgRmFlow': '来料记录',
  '/lg/lgRmInventory': '库存',
  '/lg/lgSpInventory': '库存',
  '/lg/lgTjFlow': '借用记录',
  '/lg/lgTjInventory': '工具库位',
  '/ma/maSparepart': '库存',
  '/prd/prdLineRmStock': '线边库存',
  '/prd/prdShiftArrangement': '排班',
  '/prd/prdShiftOperator': '排班人员',
  '/pur/purDemand': '采购需求',
  '/pur/purOrder': '采购订单',
  '/qa/qaLdr': '缺陷记录',
  '/qa/qaScrap': '报废记录',
  '/rbac/user': '账户',
  '/rbac/userRole': '账户角色',
  '/sale/saleOrder': '销售订单',
}

/** What of an act is still to be done: "生产计划尚未删除，库存尚未记入". */
export const restOf = ({ steps, saved }: Act) => {
  const rest = steps.slice(saved.length)
  const namesOf = (some: typeof rest) => [...new Set(some.map(({ path }) => kinds[entityOf(path)] ?? '其余内容'))]
  const removed = namesOf(rest.filter(({ method }) => method === 'DELETE'))
  const stored = namesOf(rest.filter(({ method }) => method !== 'DELETE'))
  return [
    ...(removed.length ? [`${removed.join('、')}尚未删除`] : []),
    ...(stored.length ? [`${stored.join('、')}尚未记入`] : []),
  ].join('，')
}

/** By this its user knows it later on: of some equal ones each has its time. */
export const titleOf = ({ name, since }: Act) =>
  `${name || '内容'} ${formatDate(since) === formatDate(Date.now()) ? formatClock(since) : formatDateClock(since)}`

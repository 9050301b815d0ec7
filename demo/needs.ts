import type { RecordAt } from './db.ts'
import type { Path } from './tables.ts'

type Needs = { [P in Path]?: { [F in keyof RecordAt<P>]?: string } }

const place = { locationNb: '库位代号' }

/**
 * What a record can't be without, as forms call it. The phone sends whatever was typed, and a record without a name
 * would stand as a blank in every choice.
 */
export const needs: Needs = {
  '/rbac/role': { roleName: '角色名称' },
  '/orgM/org': { orgName: '组织名称' },
  '/andon/andonCategory': { andonCatName: '按灯类别' },
  '/andon/andonResponder': { stationName: '工位名称', responder: '响应人' },
  '/kaizen/discovery': { auditDepartmentId: '审批部门', title: '改善标题' },
  '/kaizen/kaizenCat': { catName: '类别名称' },
  '/kaizen/kaizenRatingSheet': { subject: '题目', options: '选项' },
  '/kaizen/kaizenMeetingRatingSheet': { options: '选项描述' },
  '/kaizen/kaizenMeetingRoom': { cname: '会议室名称' },
  '/ma/maEquipment': { equipmentName: '设备名称' },
  '/ma/maSystem': { systemName: '系统名称' },
  '/ma/maEquPart': { partName: '部件名称' },
  '/ma/maSparepart': place,
  '/ma/maEcList': { checkPoint: '检查点位' },
  '/sale/saleCustomer': { customerName: '客户名称' },
  '/sale/saleCustomerComplaint': { customerName: '客户名称', ccTitle: '客诉标题' },
  '/prd/prdProductLineInfo': { lineId: '产线', materialNb: '产品编号' },
  '/prd/prdLineStation': { opName: '工位名称' },
  '/prd/prdBom': { parentNb: '产品编号', childName: '子件名称' },
  '/prd/prdWrt': { lineId: '产线' },
  '/prd/prdWi': { materialNb: '产品编号', opStation: '工位名称' },
  '/prd/prdStartCheck': { checkPoint: '检查项目' },
  '/prd/prdLineRmStock': { lineId: '产线', materialNb: '物料编号' },
  '/lg/lgFpInventory': place,
  '/lg/lgSpInventory': place,
  '/lg/lgRbInventory': place,
  '/lg/lgRmInventory': place,
  '/lg/lgTjInventory': place,
  '/pur/purQcccd': { materialNb: '物料编号' },
  '/pur/purSupplierInfo': { supplierName: '供应商全称' },
  '/qa/qaSurfaceFlaw': { flawName: '缺陷名称' },
  '/qa/qaInspectInfo': { insName: '检验项目' },
  '/qa/qaInspectType': { insType: '类别名称' },
  '/hr/employee': { realName: '真实姓名' },
  '/hr/orgTeam': { orgName: '组织单元', teamName: '班组代号' },
  '/hr/hrCurriculumPool': { courseTitle: '课程名称' },
  '/hr/hrSalwel': { employeeId: '员工姓名' },
  '/hr/hrEmployeeCompetency': { subject: '科目', competencyLevel: '目标' },
  '/hr/hrPositionCompetencyMap': { positionCat: '岗位类别', subject: '考察科目' },
  '/hr/hrCompetencyDemand': { employeeId: '姓名', demandSubject: '科目', demandLevel: '目标' },
  '/hr/hrPromotionApplication': {
    targetPositionCat: '申请岗位类别',
    targetLevel: '申请目标等级',
    competencyBriefIntroduction: '胜任力自述',
  },
  '/hr/hrComments': { comments: '评论' },
  '/hr/hrWageUnitPrice': { productId: '部件名称', opName: '工位名称' },
  '/hr/hrGeoRule': { geoLocation: '打卡地点' },
  '/hr/hrYcq': { year: '年份', month: '月份', attendanceDays: '出勤天数', holidays: '假期天数' },
  '/hr/hrPayLeave': { userId: '员工姓名' },
  '/hr/hrLeaveApplicationRecord': { absenseType: '假期类型', absenseLength: '请假时长' },
  '/kpi/kpiEmployee': { targetName: '指标名称' },
}

/**
 * Everything else that is counted or measured begins at nothing. A late punch is marked by −1, who comes more often than
 * planned has the opposite of a deduction, and scrap that was booked twice is taken back.
 */
export const signed = [
  'status',
  'punchIn',
  'punchOut',
  'attendanceDeduct',
  'scrapAmount',
  'scrapCash',
  'geoLatitude',
  'geoLongitude',
  'targetValue',
  'yValue',
]

/** From nothing to all, as forms call them. */
export const shares: Record<string, string> = {
  judgerScoreWeight: '评委打分权重',
  percentOfJudgerScoredToCollect: '最低评委参评率',
  deductCents: '扣分',
  meetingScore: '会议得分',
}

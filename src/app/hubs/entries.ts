import type { Feature } from '../../components/FeatureCell'
import type { RouteName, Routes } from '../../services/navigation'

/** A route that opens without parameters. */
type OpenRoute = { [N in RouteName]: undefined extends Routes[N] ? N : never }[RouteName]

export interface Section {
  title: string
  entries: (Feature & { route: OpenRoute })[]
}

/** What people do every day. */
export const work: Section[] = [
  {
    title: '持续改善',
    entries: [
      { title: '我的任务', route: 'MyTask', glyph: 'list' },
      { title: '我的改善', route: 'MyKaizen', glyph: 'bonfire' },
      { title: '我的发现', route: 'MyFinding', glyph: 'eye' },
      { title: '核查批复', route: 'Check', glyph: 'note' },
      { title: '我的积分', route: 'MyCents', glyph: 'flower' },
    ],
  },
  {
    title: '准时交付',
    entries: [
      { title: '订单管理', route: 'OrderMgn', glyph: 'wine', badge: '$' },
      { title: '排班管理', route: 'WorkArrange', glyph: 'journal', mark: 'walker' },
      { title: '生产计划', route: 'PrdPlan', glyph: 'albums', badge: 'P' },
      { title: '发货计划', route: 'TransPlan', glyph: 'ship' },
      { title: '设备保养', route: 'EquipmentCare', glyph: 'wrench' },
      { title: '采购管理', route: 'PurMgn', glyph: 'cart' },
    ],
  },
  {
    title: '物料管理',
    entries: [
      { title: '制成品仓', route: 'FPMgn', glyph: 'cube', badge: 'FP' },
      { title: '半成品仓', route: 'SPMgn', glyph: 'cube', badge: 'SP' },
      { title: '原材料仓', route: 'RMMgn', glyph: 'cube', badge: 'RM' },
      { title: '退回品仓', route: 'RBMgn', glyph: 'cube', badge: 'RB' },
      { title: '线边超市', route: 'LmMgn', glyph: 'cube', badge: 'LM' },
      { title: '易耗品仓', route: 'CSMgn', glyph: 'cube', badge: 'CS' },
      { title: '工装夹具', route: 'TJMgn', glyph: 'cube', badge: 'TJ' },
    ],
  },
  {
    title: '缺陷管理',
    entries: [
      { title: '在线返工', route: 'DefectDeal', glyph: 'hammer' },
      { title: '来料检验', route: 'IIS', glyph: 'magnifier', badge: 'IIS' },
      { title: '在线抽检', route: 'RDC', glyph: 'shapes', badge: 'RC' },
      { title: '缺陷识别', route: 'SurfaceFlaw', glyph: 'glasses', badge: 'FLAW' },
      { title: '缺陷统计', route: 'DefectStat', glyph: 'pie', badge: 'NG' },
    ],
  },
  {
    title: '员工赋能',
    entries: [
      { title: '才智规划', route: 'CompetencyDemand', glyph: 'ribbon' },
      { title: '提升计划', route: 'TrainingPlan', glyph: 'rocket' },
      { title: '导师平台', route: 'InstructorPlatform', glyph: 'easel' },
      { title: '能力考评', route: 'CompetencyAssessment', glyph: 'briefcase', mark: 'star' },
      { title: '晋升管理', route: 'PromotionMgn', glyph: 'medal' },
      { title: '薪酬管理', route: 'SalWelMgn', glyph: 'banknote' },
      { title: '我的绩效', route: 'KpiStage', glyph: 'bars' },
    ],
  },
  {
    title: '高效会议',
    entries: [
      { title: '我的会议', route: 'MyMeeting', glyph: 'monitor', mark: 'person' },
      { title: '预定会议室', route: 'NewMeeting', glyph: 'monitor', mark: 'menu' },
      { title: '会议室设置', route: 'MeetingRoom', glyph: 'monitor', mark: 'pencil' },
    ],
  },
  {
    title: '其他',
    entries: [
      { title: '客诉管理', route: 'CustomerComplaint', glyph: 'chat', mark: 'inward' },
      { title: '应收应付', route: 'RecPay', glyph: 'coin' },
    ],
  },
]

/** What the plant is described by. */
export const basicData: Section[] = [
  {
    title: '人事数据',
    entries: [
      { title: '组织结构', route: 'OrgMgn', glyph: 'building', mark: 'network' },
      { title: '账户管理', route: 'AccountMgn', glyph: 'building', mark: 'person' },
      { title: '人事档案', route: 'EmployeeMgn', glyph: 'building', mark: 'badge' },
      { title: '权限管理', route: 'RbacMgn', glyph: 'building', mark: 'key' },
      { title: '绩效管理', route: 'KpiMgn', glyph: 'building', mark: 'smile' },
      { title: '考勤管理', route: 'AttendanceMgn', glyph: 'building', mark: 'moon' },
      { title: '任职资格', route: 'PositionCompetency', glyph: 'building', mark: 'medal' },
      { title: '积分规则', route: 'CentsRule', glyph: 'building', mark: 'percent' },
      { title: '导师制度', route: 'TutorPolicy', glyph: 'building', mark: 'teacher' },
      { title: '会议评估表', route: 'Kmrs', glyph: 'building', mark: 'scores' },
    ],
  },
  {
    title: '生产数据',
    entries: [
      { title: '按灯类别', route: 'AndonCat', glyph: 'folder', mark: 'siren' },
      { title: '按灯响应', route: 'AndonRes', glyph: 'folder', mark: 'bell' },
      { title: '改善类别', route: 'KaizenCat', glyph: 'folder', mark: 'rocket' },
      { title: '改善评估表', route: 'KaizenRatingSheet', glyph: 'folder', mark: 'scores' },
      { title: '作业指导', route: 'WorkInstruction', glyph: 'folder', mark: 'gantt' },
      { title: '生产班制', route: 'PrdShift', glyph: 'folder', mark: 'sun' },
      { title: '出勤班组', route: 'PrdTeam', glyph: 'folder', mark: 'people' },
      { title: '启动首检', route: 'StartCheck', glyph: 'folder', mark: 'pointer' },
      { title: '产线工位', route: 'LineStation', glyph: 'folder', mark: 'barrier' },
      { title: '工位二维码', route: 'GenQRCodeLineStation', glyph: 'code', mark: 'pencil' },
    ],
  },
  {
    title: '工艺数据',
    entries: [
      { title: '产线能力', route: 'ProductLineInfo', glyph: 'server', badge: 'Ab' },
      { title: '生产BOM', route: 'PrdBom', glyph: 'server', badge: 'Bom' },
    ],
  },
  {
    title: '物流数据',
    entries: [
      { title: '原材料库', route: 'RmWh', glyph: 'house', badge: 'RM' },
      { title: '制成品库', route: 'FpWh', glyph: 'house', badge: 'FP' },
      { title: '半成品库', route: 'SpWh', glyph: 'house', badge: 'SP' },
      { title: '退回品库', route: 'RbWh', glyph: 'house', badge: 'RB' },
      { title: '易耗品库', route: 'CsWh', glyph: 'house', badge: 'CS' },
      { title: '工装夹具', route: 'TjWh', glyph: 'house', badge: 'TJ' },
      { title: '线边超市', route: 'LmWh', glyph: 'house', badge: 'LM' },
      { title: '配送二维码', route: 'TrainQRCode', glyph: 'code', mark: 'pencil' },
    ],
  },
  {
    title: '维修数据',
    entries: [
      { title: '设备台账', route: 'EquList', glyph: 'book', badge: 'Equ' },
      { title: '设备系统', route: 'EquSys', glyph: 'book', badge: 'Sys' },
      { title: '设备组件', route: 'EquPart', glyph: 'book', badge: 'Part' },
    ],
  },
  {
    title: '质量数据',
    entries: [
      { title: '检验项目', route: 'InsList', glyph: 'quality', badge: 'Ins' },
      { title: '检验类别', route: 'InsType', glyph: 'quality', badge: 'Cat' },
    ],
  },
]

/*
 * Builds the table that maps a model's name to its state, reducers and effects, and that the store
 * takes in whole once a name outside its first models, or the full state, is asked for. An action
 * such as `lfs/fetch` is split at the slash: the first part picks the entry here, the second its
 * reducer or effect. Effects call a backend operation and hand its answer to `save` of the same
 * model. Entries made by `list` and `lookup` also carry `query` and `view`, which let rows be read
 * without naming the slice's fields; the handwritten `lfs` and `menuPool` have neither.
 */
import type { Code } from '../records/codes'
import type { Id } from '../records/fields'
import type { RatingQuestion } from '../records/kaizen'
import type { MenuPoolGroup } from '../records/people'
import type { FeedingPlanRow } from '../records/planning'
import type { PurchaseOrder } from '../records/purchasing'
import { type ListAnswer, succeeded } from '../services/api'
import * as andon from '../services/operations/andon'
import * as attendance from '../services/operations/attendance'
import * as equipment from '../services/operations/equipment'
import * as kaizen from '../services/operations/kaizen'
import * as kpi from '../services/operations/kpi'
import * as meetings from '../services/operations/meetings'
import * as people from '../services/operations/people'
import * as planning from '../services/operations/planning'
import * as production from '../services/operations/production'
import * as purchasing from '../services/operations/purchasing'
import * as quality from '../services/operations/quality'
import * as talent from '../services/operations/talent'
import * as warehouse from '../services/operations/warehouse'
import type { Put } from './container'
import { list, lookup, values } from './templates'
import { user } from './user'

/** The whole sheet comes as one row for each question with its answers, a page of it as the backend's rows. */
const querySheet = async (filter?: Parameters<typeof kaizen.queryKaizenRatingSheet>[0]) => {
  // The filter goes to the backend untouched. The declared type serves both shapes of a row, the
  // flat one with `options` and `weight` that arrives here and the grouped one with `data` that
  // leaves, so the model built on this query has a single row type.
  const answer: ListAnswer<RatingQuestion> | undefined = await kaizen.queryKaizenRatingSheet(filter)
  // No answer, a refusal and an answer that holds a `page` pass through unchanged, so that `save`
  // of the list can still tell them apart. An empty `dataSource` is not caught here: an empty
  // array is truthy, runs through the loop without a step and comes out empty again.
  if (!answer?.dataSource) return answer
  // A map keeps its keys in the order in which they were first set, so the questions come out in
  // the order of their first rows, even when the rows of one question do not stand together. Rows
  // without a subject share the key `undefined` and become one question.
  const questions = new Map<unknown, RatingQuestion>()
  // Only these three fields survive the grouping. Whoever needs another field of the flat rows on
  // a screen has to carry it over here, either to the question or to its answers.
  for (const { subject, options, weight } of answer.dataSource) {
    // The first row of a subject finds nothing in the map and starts with an empty list; later
    // rows find the answers gathered so far.
    const answers = questions.get(subject)?.data ?? []
    // Setting a known key again replaces its value but not its place. Rows (A, x, 1), (B, y, 2),
    // (A, z, 3) give A with the answers x/1 and z/3, then B with y/2. The answers are copied into
    // a new array, so the backend's rows are not altered.
    questions.set(subject, { subject, data: [...answers, { options, weight }] })
  }
  // The other fields of the answer are kept, because `succeeded` judges this object again before
  // the list takes its rows. `readRows` and `useOwnList` reach this function through `query` of
  // the model as well, so their callers get grouped questions too, not flat rows.
  return { ...answer, dataSource: [...questions.values()] }
}

/** Raises the stock of one location of the consumables store, as `rmInventory/put` does for raw material. */
const depositConsumables = (stock: { id?: Id | null; updateAmount?: number | string }) =>
  equipment.depositSpare({ spareId: stock.id, drawAmount: stock.updateAmount })

/** One order, looked up by its number; its bookings leave it on the screen. */
const foundOrder = list(
  'onePurOrderData',
  purchasing.queryPurOrder,
  { put: purchasing.putPurOrder, rod: purchasing.rodPurOrder },
  { quiet: true, start: {} },
)

/**
 * Every model of the store, in the order in which they are registered. Their names, those of their rows and
 * those of their flags stay as test/fixtures/catalogue.json lists them, misspelt ones too.
 *
 * A new list needs none: it takes its operation itself, as in `<PagedList of={queryVisitor} …>`.
 */
export const models = {
  login: user.login,
  andonCat: list('andonCatData', andon.queryAndonCat),
  andonDetail: list('andonDetaildata', andon.queryAndonDetail, { update: andon.putAndonDetail }, { drops: ['update'] }),
  andonG: list('andonGdata', andon.queryAndon, { put: andon.putAndon }),
  andonF: list('andonFdata', andon.queryAndon),
  andonH: list('andonHdata', andon.queryAndon),
  andonResp: list('andonRespData', andon.queryAndonResp, { put: andon.putAndonResp }),
  org: list('orgData', people.queryOrg),
  kaizen: list('kaizenData', kaizen.queryKaizen, { put: kaizen.putKaizen }, { nomore: 'nomreKaizen' }),
  project: list('projectData', kaizen.queryProject, { put: kaizen.putProject }),
  meeting: list('meetingData', meetings.queryMeeting),
  kaizenMeeting: list(
    'kaizenMeetingData',
    meetings.queryKaizenMeeting,
    { put: meetings.putKaizenMeeting },
    { ofMeetings: true },
  ),
  task: list('taskData', kaizen.queryTask, { put: kaizen.putTask }),
  discovery: list('discoveryData', kaizen.queryDiscovery, { put: kaizen.putDiscovery }),
  score: list('scoreData', kaizen.queryScore, { put: kaizen.putScore }),
  team: list('teamData', kaizen.queryTeam, { delete: kaizen.deleteTeam, put: kaizen.putTeam }),
  kaizenRatingSheet: list('kaizenRatingSheetData', querySheet, { put: kaizen.putKaizenRatingSheet }),
  rankdiscover: list('rankdiscoverdata', kaizen.queryRank),
  rankkaizen: list('rankkaizendata', kaizen.queryRank, {}, { quiet: true }),
  myKaizen: list('myKaizenData', kaizen.queryKaizen, { put: kaizen.putKaizen }),
  andonM: list('andonMdata', andon.queryAndon),
  andonO: list('andonOdata', andon.queryAndon),
  equipment: list('equipmentData', equipment.queryEquipment),
  system: list('systemData', equipment.querySystem, { put: equipment.putSystem }),
  parts: list('partsData', equipment.queryParts),
  spare: list('spareData', equipment.querySpare, {
    draw: equipment.drawSpare,
    deposit: equipment.depositSpare,
    put: depositConsumables,
  }),
  user: list('userData', people.queryUser, {}, { start: { loading: false, nomore: true } }),
  taskKpi: list('taskKpiData', kaizen.queryTaskKpi, {}, { quiet: true, pagesReplace: true }),
  discoveryKpi: list('discoveryKpiData', kaizen.queryDiscoveryKpi, {}, { pagesReplace: true }),
  department: list('departmentData', people.queryDepartment),
  myKaizenKpi: list('myKaizenKpiData', kaizen.queryMyKaizenKpi, {}, { start: { loading: false }, pagesReplace: true }),
  region: list('regionData', people.queryRegion, {}, { quiet: true, pagesReplace: true }),
  kaizenCat: list('kaizenCatData', kaizen.queryKaizenCat),
  meetingRoom: list('meetingRoomData', meetings.queryMeetingRoom, {
    put: meetings.putMeetingRoom,
    delete: meetings.deleteMeetingRoom,
  }),
  meetingRecord: list('meetingRecordData', meetings.queryMeetingRecord, {
    put: meetings.putMeetingRecord,
    delete: meetings.deleteMeetingRecord,
  }),
  employee: list('employeeData', people.queryEmployee),
  cents: list('centsData', kaizen.queryCents, { put: kaizen.putCents }, { drops: ['put'] }),
  customer: list('customerData', planning.queryCustomer, { put: planning.putCustomer }),
  wrt: list('wrtData', production.queryWrt, { put: production.putWrt }),
  mps: list(
    'mpsData',
    planning.queryMps,
    { queryLength: planning.queryMpsLength, put: planning.putMps },
    { drops: ['put'] },
  ),
  lfs: {
    state: { lfsData: [] as FeedingPlanRow[] | ListAnswer<FeedingPlanRow> | undefined, loading: false },
    reducers: {
      // Stores the answer itself and not its rows, unlike the models made by `list`. A reader of
      // `lfsData` therefore meets three shapes: an empty array before the first fetch and after
      // `clear`, the whole answer after a fetch, and `undefined` when no answer came. The old
      // state is not needed, as both fields of the slice are set anew.
      save: (_: object, lfsData: ListAnswer<FeedingPlanRow> | undefined) => ({ lfsData, loading: false }),
      // Spreads the old slice, so what was fetched before stays visible while the new request
      // runs.
      startLoading: (old: object) => ({ ...old, loading: true }),
      // Goes back to the same values as the starting state, but as a new object, so screens that
      // read the slice are drawn again even if it was empty already.
      clear: () => ({ lfsData: [], loading: false }),
    },
    effects: {
      // The filter is required by its type only as far as `queryLfs` requires it. The promise of
      // the dispatched action ends after `save` has run, so a caller that awaits `lfs/fetch` can
      // read the new `lfsData` from the state right away.
      fetch: async (filter: Parameters<typeof planning.queryLfs>[0], put: Put) => {
        // A reducer reached through `put` runs at once, before `put` returns, so `loading` is
        // already true and the listeners have been told when the request goes out.
        put('startLoading')
        // The answer is awaited first and then handed over whatever it is; `undefined` is saved as
        // well, which ends `loading` also when nothing came back.
        put('save', await planning.queryLfs(filter))
      },
      // The answer is thrown away and no reducer runs, so the slice stays as it is and no screen
      // is drawn again. To show the added record, `lfs/fetch` has to be dispatched after this
      // promise has ended.
      add: async (record: Parameters<typeof planning.putLfs>[0]) => void (await planning.putLfs(record)),
    },
  },
  pbom: list('pbomData', production.queryPbom, { put: production.putPbom }),
  order: list('orderData', planning.queryOrder, { put: planning.putOrder }),
  meetingKpi: list('meetingKpiData', meetings.queryMeetingKpi),
  meetingRoomReserve: list('meetingRoomReserveData', meetings.queryMeetingRoomReserve),
  meetingRatingSheet: list('meetingRatingSheetData', meetings.queryMeetingRatingSheet, {
    put: meetings.putMeetingRatingSheet,
    delete: meetings.deleteMeetingRatingSheet,
  }),
  centsRule: list('centsRuleData', kaizen.queryCentsRule, { put: kaizen.putCentsRule }),
  judger: list('judgerData', people.queryJudger),
  oneKaizen: list('oneKaizenData', kaizen.queryKaizen, { put: kaizen.putKaizen }, { pagesReplace: true }),
  centsFlow: list('centsFlowData', kaizen.queryCentsFlow, { put: kaizen.putCentsFlow }, { drops: ['put'] }),
  kaizenMeetingPerformance: list(
    'kaizenMeetingPerformanceData',
    meetings.queryKaizenMeetingPerformance,
    {},
    { ofMeetings: true },
  ),
  myInfo: user.myInfo,
  inspectType: list('inspectTypeData', quality.queryInspectType, { put: quality.putInspectType }),
  inspectInfo: list('inspectInfoData', quality.queryInspectInfo, { put: quality.putInspectInfo }),
  iir: list('iirData', quality.queryIir, { put: quality.putIir }),
  ldr: list('ldrData', quality.queryLdr, { put: quality.putLdr }),
  rcr: list('rcrData', quality.queryRcr, { put: quality.putRcr }),
  purOrder: list(
    'purOrderData',
    purchasing.queryPurOrder,
    { put: purchasing.putPurOrder },
    { nomore: 'nomrePurOrder' },
  ),
  qcccd: list('qcccdData', purchasing.queryQcccd, { put: purchasing.putQcccd }),
  supplier: list(
    'supplierData',
    purchasing.querySupplier,
    { put: purchasing.putSupplier },
    { start: { nomore: true, currentPage: 1 } },
  ),
  fgFlow: list('fgFlowData', warehouse.queryFgFlow, { put: warehouse.putFgFlow }),
  fgInventory: list('fgInventoryData', warehouse.queryFgInventory, { put: warehouse.updateFpCurrInv }),
  rbFlow: list('rbFlowData', warehouse.queryRbFlow, { put: warehouse.putRbFlow }),
  rbInventory: list('rbInventoryData', warehouse.queryRbInventory, { put: warehouse.putRbInventory }),
  rmFlow: list('rmFlowData', warehouse.queryRmFlow, { put: warehouse.putRmFlow }),
  rmInventory: list('rmInventoryData', warehouse.queryRmInventory, { put: warehouse.updateRmCurrInv }),
  spFlow: list('spFlowData', warehouse.querySpFlow, { put: warehouse.putSpFlow }),
  spInventory: list('spInventoryData', warehouse.querySpInventory, { put: warehouse.putSpInventory }),
  onePurOrder: {
    ...foundOrder,
    reducers: {
      ...foundOrder.reducers,
      // Takes the place of the list's own `save`, and is reached by its effects too, since they
      // name the reducer only by its text. Answers of `put` and `rod` arrive here as well: a
      // successful one with just `savedId` 7 sets `id` to 7 and leaves the order alone. Any
      // unsuccessful answer empties the rows and sets `failed`, while the list's reducer would
      // count a refusal with a message as not failed and keep its text as `reason`.
      save: (old: typeof foundOrder.state, answer: ListAnswer<PurchaseOrder> | undefined) =>
        succeeded(answer) ? foundOrder.reducers.save(old, answer) : { ...old, onePurOrderData: [], failed: true },
      // Removes only the order. The list's own `clear` would also reset the flags, the page number
      // and the last `id`; here they stay as the last answer left them.
      clear: (old: typeof foundOrder.state) => ({ ...old, onePurOrderData: [] }),
    },
  },
  kpiRule: list('kpiRuleData', warehouse.queryKpiRule, { put: warehouse.putKpiRule }, { nomore: 'nomrekpiRule' }),
  invDev: list('invDevData', warehouse.queryInvDev, { put: warehouse.putInvDev }),
  topRepLt: lookup('topRepLtData', warehouse.queryTopRepLt, { nomore: true, currentPage: 1 }),
  topInvMoney: list(
    'topInvMoneyData',
    warehouse.queryTopInvMoney,
    {},
    { quiet: true, start: { nomore: true, currentPage: 1 }, pagesReplace: true },
  ),
  topInvDays: list(
    'topInvDaysData',
    warehouse.queryTopInvDays,
    {},
    { quiet: true, start: { nomore: true, currentPage: 1 }, pagesReplace: true },
  ),
  topNotd: lookup('topNotdData', warehouse.queryTopNotd, { nomore: true, currentPage: 1 }),
  productLineInfo: list(
    'productLineInfoData',
    production.queryProductLineInfo,
    { put: production.putProductLineInfo },
    { quiet: true, start: { animating: false } },
  ),
  // the names of the lines stand on many screens: one failed look-up must not take them away
  line: lookup('lineData', production.queryLine, undefined, { keepsRows: true }),
  comSts: lookup('comStsData', planning.queryComSts),
  comWeekArrange: lookup('comWeekArrangeData', planning.queryComWeekArrange),
  personalSts: lookup('personalStsData', planning.queryPersonalSts),
  personalWeekArrange: lookup('personalWeekArrangeData', planning.queryPersonalWeekArrange),
  shiftArrange: list(
    'shiftArrangeData',
    planning.queryShiftArrange,
    { put: planning.putShiftArrange, remove: planning.removeShiftArrange },
    { nomore: 'nomoreShiftArrange' },
  ),
  shiftOperator: list(
    'shiftOperatorData',
    planning.queryShiftOperator,
    { put: planning.putShiftOperator, remove: planning.removeShiftOperator },
    { nomore: 'nomoreShiftOperator' },
  ),
  arrangeOrg: lookup('arrangeOrgData', planning.queryArrangeOrg),
  arrangeTeam: lookup('arrangeTeamData', planning.queryArrangeTeam),
  csFlow: list('csFlowData', warehouse.queryCsFlow, { put: warehouse.putCsFlow }),
  csDeposit: list('csDepositData', warehouse.queryCsFlow, { put: warehouse.putCsFlow }),
  tjInventory: list('tjInventoryData', warehouse.queryTjInventory, {
    put: warehouse.putTjInventory,
    update: warehouse.updateTjInventory,
  }),
  tjFlow: list('tjFlowData', warehouse.queryTjFlow, { put: warehouse.putTjFlow }),
  freight: list('freightData', planning.queryFreight, { put: planning.putFreight }),
  ecPlan: list('ecPlanData', equipment.queryEcPlan, { put: equipment.putEcPlan }),
  ecList: list('ecListData', equipment.queryEcList, { put: equipment.putEcList }),
  shiftPrdPlan: list('shiftPrdPlanData', planning.queryShiftPrdPlan, { update: planning.updateShiftPrdPlan }),
  workScan: values<Code<'station'>>({
    lineId: undefined,
    opStation: undefined,
    isHead: undefined,
    workFlag: undefined,
  }),
  startCheck: list(
    'startCheckData',
    production.queryStartCheck,
    { put: production.putStartCheck },
    { quiet: true, start: { nomore: true, animating: false, currentPage: 1 } },
  ),
  wi: list('wiData', production.queryWi, { put: production.putWi }),
  scrap: list('scrapData', quality.queryScrap, { put: quality.putScrap }),
  surfaceFlaw: list('surfaceFlawData', quality.querySurfaceFlaw, { put: quality.putSurfaceFlaw }),
  defect: list('defectData', quality.queryDefectByMonth),
  defectGroupByDisc: list('defectGroupByDiscData', quality.queryDefectByGroup),
  defectGroupByType: list('defectGroupByTypeData', quality.queryDefectByGroup),
  monthScrapCash: list(
    'monthScrapCashData',
    quality.queryScrapMap,
    {},
    { quiet: true, start: { nomore: true, currentPage: 1 }, pagesReplace: true },
  ),
  competencyDemand: list('competencyDemandData', talent.queryCompetencyDemand, { put: talent.putCompetencyDemand }),
  employeeCompetency: list('employeeCompetencyData', talent.queryEmployeeCompetency, {
    put: talent.putEmployeeCompetency,
  }),
  curriculumPool: list('curriculumPoolData', talent.queryCurriculumPool, { put: talent.putCurriculumPool }),
  payrollRecords: list('payrollRecordsData', talent.queryPayrollRecords, { put: talent.putPayrollRecords }),
  plp: list('plpData', talent.queryPlp, { put: talent.putPlp }),
  positionCompetency: list('positionCompetencyData', talent.queryPositionCompetency, {
    put: talent.putPositionCompetency,
  }),
  salwel: list('salwelData', talent.querySalwel, { put: talent.putSalwel }),
  trainingPlan: list('trainingPlanData', talent.queryTrainingPlan, { put: talent.putTrainingPlan }),
  kpiDay: list('kpiDayData', kpi.queryKpiDay, { put: kpi.putKpiDay }, { nomore: 'nomreKpiDay' }),
  kpiMonth: list('kpiMonthData', kpi.queryKpiMonth, { put: kpi.putKpiMonth }, { nomore: 'nomreKpiMonth' }),
  kpiWeek: list('kpiWeekData', kpi.queryKpiWeek, { put: kpi.putKpiWeek }, { nomore: 'nomreKpiWeek' }),
  kpiYear: list('kpiYearData', kpi.queryKpiYear, { put: kpi.putKpiYear }, { nomore: 'nomreKpiYear' }),
  // The backend has no employee targets under this name yet
  kpiTargetEm: { ...list('kpiTargetEmData', async () => undefined, {}, { nomore: 'nomreKpiTargetEm' }), effects: {} },
  kpiTargetOrg: list(
    'kpiTargetOrgData',
    kpi.queryKpiTargetOrg,
    { put: kpi.putKpiTargetOrg },
    { nomore: 'nomreKpiTargetOrg' },
  ),
  comment: list('commentData', talent.queryComment, { put: talent.putComment }),
  promotionApplication: list(
    'promotionApplicationData',
    talent.queryPromotionApplication,
    { put: talent.putPromotionApplication },
    { quiet: true },
  ),
  performanceWage: list('performanceWageData', talent.queryPerformanceWage, { put: talent.putPerformanceWage }),
  punch: list('punchData', attendance.queryPunchRecord, { put: attendance.putPunchRecord }, { quiet: true }),
  menuPool: {
    state: { menuPoolData: [] as MenuPoolGroup[] },
    reducers: {
      // No effect of this model loads the groups, so they come from whoever dispatches
      // `menuPool/save`, with the finished array itself as payload and not a backend answer. The
      // new array replaces the former one; nothing is merged.
      save: (_: object, menuPoolData: MenuPoolGroup[]) => ({ menuPoolData }),
      // Gives a new empty array each time instead of the one from the starting state, so no two
      // slices share an array that could be changed in place.
      clear: () => ({ menuPoolData: [] }),
    },
    effects: {},
  },
  role: list('roleData', people.queryRole),
  lineStation: list('lineStationData', production.queryLineStation, { put: production.putLineStation }),
  lrs: list('lrsData', warehouse.queryLrs, { put: warehouse.putLrs }, { start: { animating: false } }),
  leaveRecord: list('leaveRecordData', attendance.queryLeaveApplicationRecord, {
    put: attendance.putLeaveApplicationRecord,
  }),
  tutorPolicy: list('tutorPolicyData', talent.queryTutorPolicy, { put: talent.putTutorPolicy }),
  kar: list('karData', kpi.queryKpiAssRes),
  payLeave: list('payLeaveData', attendance.queryPayLeave, { put: attendance.putPayLeave }),
  customerComplaint: list('customerComplaintData', planning.queryCustomerComplaint, {
    put: planning.putCustomerComplaint,
  }),
  token: user.token,
  device: user.device,
}

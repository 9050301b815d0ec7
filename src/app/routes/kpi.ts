import type { EmployeeTarget, KpiScheduleStage, Review } from '../../records/kpi'
import type { Subordinate } from '../../records/people'
import { screens, type RouteTable } from './route'

type Person = Pick<Subordinate, 'userId' | 'realName' | 'orgId' | 'positionTitle'>

declare module '../../services/navigation' {
  interface Routes {
    KpiStage: undefined
    PreSetKpiTarget: KpiScheduleStage
    NewKpiTarget: KpiScheduleStage
    EditSelfKpiTarget: EmployeeTarget
    ReviseKpiTarget: KpiScheduleStage
    SubKpiTargetList: Person & KpiScheduleStage
    NewSubKpiTarget: Person & KpiScheduleStage
    /** With the organisation of the person whose target it is. */
    EditSubKpiTarget: Pick<Person, 'orgId'> & EmployeeTarget
    ConfirmKpiTarget: KpiScheduleStage
    KpiSelfAss: KpiScheduleStage
    EditSelfAss: EmployeeTarget
    KpiAssRevise: KpiScheduleStage
    SubKpiAssList: Person & KpiScheduleStage
    EditKpiRevise: EmployeeTarget
    KpiAssConfirm: KpiScheduleStage
    MonitorKpiTarget: { kpiYear: number }
    KpiMgn: undefined
    KsDetail: Review
    /** Without parameters a new schedule is made. */
    PutKs: (Review & { ksData: KpiScheduleStage[] }) | undefined
    KarList: Review
  }
}

/** "2027年度目标预设", and before it the name of the person whom the screen is about. */
const titled =
  (what: string) =>
  ({ realName, kpiYear, kpiType }: Pick<Person, 'realName'> & Review) =>
    [realName, kpiYear, kpiType, what].join('')

export const kpi = {
  ...screens(() => import('../../screens/kpi/KpiStage'), { KpiStage: { title: '绩效节点', narrowBack: true } }),
  ...screens(() => import('../../screens/kpi/ownTargets'), {
    PreSetKpiTarget: { title: titled('目标预设') },
    NewKpiTarget: { title: '新增目标', narrowBack: true },
    EditSelfKpiTarget: { title: '编辑目标', narrowBack: true },
    ConfirmKpiTarget: { title: titled('目标确认') },
    MonitorKpiTarget: { title: titled('绩效目标') },
  }),
  ...screens(() => import('../../screens/kpi/staffTargets'), {
    ReviseKpiTarget: { title: titled('目标复核') },
    SubKpiTargetList: { title: titled('目标汇总'), narrowBack: true },
    NewSubKpiTarget: { title: '新建下属绩效目标', narrowBack: true },
    EditSubKpiTarget: { title: '编辑下属绩效目标', narrowBack: true },
  }),
  ...screens(() => import('../../screens/kpi/ownResults'), {
    KpiSelfAss: { title: titled('绩效自评') },
    EditSelfAss: { title: '编辑自评', narrowBack: true },
    KpiAssConfirm: { title: '结果确认' },
  }),
  ...screens(() => import('../../screens/kpi/staffResults'), {
    KpiAssRevise: { title: titled('绩效复评') },
    SubKpiAssList: { title: titled('绩效评价') },
    EditKpiRevise: { title: '修改绩效', narrowBack: true },
  }),
  ...screens(() => import('../../screens/kpi/management'), {
    KpiMgn: { title: '绩效管理', narrowBack: true },
    KarList: { title: titled('绩效评估结果') },
  }),
  ...screens(() => import('../../screens/kpi/schedule'), {
    KsDetail: { title: titled('绩效规划日程') },
    PutKs: { title: '编辑绩效规划日程' },
  }),
} satisfies RouteTable

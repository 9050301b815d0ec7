import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    KpiMgn: Unbuilt
    KpiStage: Unbuilt
    PreSetKpiTarget: { kpiYear: string | number; kpiType: string | number }
    ConfirmKpiTarget: { kpiYear: string | number; kpiType: string | number }
    NewKpiTarget: Unbuilt
    EditSelfKpiTarget: Unbuilt
    ReviseKpiTarget: { kpiYear: string | number; kpiType: string | number }
    SubKpiAssList: { realName: string | number; kpiYear: string | number; kpiType: string | number }
    EditKpiRevise: Unbuilt
    SubKpiTargetList: { realName: string | number; kpiYear: string | number; kpiType: string | number }
    NewSubKpiTarget: Unbuilt
    EditSubKpiTarget: Unbuilt
    MonitorKpiTarget: { kpiYear: string | number }
    KpiSelfAss: { kpiYear: string | number; kpiType: string | number }
    EditSelfAss: Unbuilt
    KpiAssRevise: { kpiYear: string | number; kpiType: string | number }
    KpiAssConfirm: Unbuilt
    KsDetail: { kpiYear: string | number; kpiType: string | number }
    KarList: { kpiYear: string | number; kpiType: string | number }
    PutKs: Unbuilt
  }
}

export const kpi = {
  KpiMgn: { title: '绩效管理', narrowBack: true },
  KpiStage: { title: '绩效节点', narrowBack: true },
  PreSetKpiTarget: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}目标预设` },
  ConfirmKpiTarget: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}目标确认` },
  NewKpiTarget: { title: '新增目标', narrowBack: true },
  EditSelfKpiTarget: { title: '编辑目标', narrowBack: true },
  ReviseKpiTarget: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}目标复核` },
  SubKpiAssList: { title: ({ realName, kpiYear, kpiType }) => `${realName}${kpiYear}${kpiType}绩效评价` },
  EditKpiRevise: { title: '修改绩效', narrowBack: true },
  SubKpiTargetList: {
    title: ({ realName, kpiYear, kpiType }) => `${realName}${kpiYear}${kpiType}目标汇总`,
    narrowBack: true,
  },
  NewSubKpiTarget: { title: '新建下属绩效目标', narrowBack: true },
  EditSubKpiTarget: { title: '编辑下属绩效目标', narrowBack: true },
  MonitorKpiTarget: { title: ({ kpiYear }) => `${kpiYear}绩效目标` },
  KpiSelfAss: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}绩效自评` },
  EditSelfAss: { title: '编辑自评', narrowBack: true },
  KpiAssRevise: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}绩效复评` },
  KpiAssConfirm: { title: '结果确认', narrowBack: true },
  KsDetail: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}绩效规划日程` },
  KarList: { title: ({ kpiYear, kpiType }) => `${kpiYear}${kpiType}绩效评估结果` },
  PutKs: { title: '编辑绩效规划日程' },
} satisfies RouteTable

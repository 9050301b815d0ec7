import type { Id } from '../../records/fields'
import type { IncomingInspectionRow, InspectionCategory, InspectionItem, SamplingRecord } from '../../records/quality'
import type { RmFlowRecord } from '../../records/warehouse'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    IIS: undefined
    IISdetail: RmFlowRecord
    /** Only the delivery's `id` counts: its code says no more. */
    IISreport: { id?: Id | null }
    PutIisReport: IncomingInspectionRow
    RDC: undefined
    RDCdetail: SamplingRecord
    NewRDC: undefined
    SurfaceFlaw: undefined
    NewSurfaceFlaw: undefined
    InsType: undefined
    PutInsType: InspectionCategory | undefined
    InsList: undefined
    InsListDetail: InspectionItem
    NewInsList: undefined
    PutInsList: InspectionItem
  }
}

export const quality = {
  ...screens(() => import('../../screens/quality/incoming'), {
    IIS: { title: '来料检验' },
    IISdetail: { title: '待检栏目详情' },
  }),
  ...screens(() => import('../../screens/quality/reports'), {
    IISreport: { title: '来料检验报告' },
    PutIisReport: { title: '编辑报告' },
  }),
  ...screens(() => import('../../screens/quality/samples'), {
    RDC: { title: '在线抽检', create: 'NewRDC' },
    RDCdetail: { title: '抽检详情' },
    NewRDC: { title: '新建抽检项' },
  }),
  ...screens(() => import('../../screens/quality/flaws'), {
    SurfaceFlaw: { title: '缺陷识别' },
    NewSurfaceFlaw: { title: '新建外观缺陷' },
  }),
  ...screens(() => import('../../screens/quality/categories'), {
    InsType: { title: '检验类别' },
    PutInsType: { title: '新建或编辑' },
  }),
  ...screens(() => import('../../screens/quality/items'), {
    InsList: { title: '检验项目管理' },
    InsListDetail: { title: '检验项目详情' },
    NewInsList: { title: '新增' },
    PutInsList: { title: '编辑' },
  }),
} satisfies RouteTable

import type {
  BomChildRow,
  LineShiftRecord,
  LineStationRecord,
  ProductLineRecord,
  StartCheckItem,
  TeamMemberRow,
  WorkInstructionRow,
} from '../../records/production'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkInstruction: undefined
    NewWi: undefined
    EditWi: WorkInstructionRow
    PrdShift: undefined
    PrdShiftDetail: LineShiftRecord
    PutPrdShift: LineShiftRecord | undefined
    PrdTeam: undefined
    PrdTeamDetail: TeamMemberRow
    PutPrdTeam: TeamMemberRow | undefined
    StartCheck: undefined
    StartCheckDetail: StartCheckItem
    NewStartCheck: undefined
    EditStartCheck: StartCheckItem
    LineStation: undefined
    PutLs: LineStationRecord | undefined
    PrdBom: undefined
    EditPrdBom: BomChildRow
    NewPrdBom: undefined
    PrdBomDetail: BomChildRow
    ProductLineInfo: undefined
    PliDetail: ProductLineRecord
    PutPli: ProductLineRecord | undefined
  }
}

export const production = {
  ...screens(() => import('../../screens/production/instructions'), {
    WorkInstruction: { title: '作业指导' },
    NewWi: { title: '新增' },
    EditWi: { title: '修改' },
  }),
  ...screens(() => import('../../screens/production/shifts'), {
    PrdShift: { title: '产线班制及作息' },
    PrdShiftDetail: { title: '产线班制及作息详情' },
    PutPrdShift: { title: '新增或修改' },
  }),
  ...screens(() => import('../../screens/production/teams'), {
    PrdTeam: { title: '班组管理' },
    PrdTeamDetail: {
      title: ({ orgName, teamName }) => [orgName, teamName && `${teamName}组详情`].filter(Boolean).join(' - '),
    },
    PutPrdTeam: { title: '新增小组成员' },
  }),
  ...screens(() => import('../../screens/production/startChecks'), {
    StartCheck: { title: '启动首检' },
    StartCheckDetail: { title: '首检详情' },
    NewStartCheck: { title: '批量新增' },
    EditStartCheck: { title: '修改' },
  }),
  ...screens(() => import('../../screens/production/stations'), {
    LineStation: { title: '产线工位' },
    PutLs: { title: '新增或修改' },
  }),
  ...screens(() => import('../../screens/production/bom'), {
    PrdBom: { title: '生产BOM' },
    EditPrdBom: { title: '修改BOM' },
    NewPrdBom: { title: '新增BOM' },
    PrdBomDetail: { title: 'BOM详情' },
  }),
  ...screens(() => import('../../screens/production/capabilities'), {
    ProductLineInfo: { title: '产线能力' },
    PliDetail: { title: '产能详情' },
    PutPli: { title: '增加或修改' },
  }),
} satisfies RouteTable

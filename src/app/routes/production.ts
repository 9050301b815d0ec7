import type {
  BomChildRow,
  Lined,
  LineShiftRecord,
  LineStationRecord,
  ProductLineRecord,
  StartCheckItem,
  TeamMemberRow,
  WorkInstructionRow,
} from '../../records/production'
import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkInstruction: undefined
    NewWi: undefined
    EditWi: Lined<WorkInstructionRow>
    PrdShift: undefined
    PrdShiftDetail: Lined<LineShiftRecord>
    PutPrdShift: Lined<LineShiftRecord> | undefined
    PrdTeam: undefined
    PrdTeamDetail: TeamMemberRow
    PutPrdTeam: TeamMemberRow | undefined
    StartCheck: undefined
    StartCheckDetail: Lined<StartCheckItem>
    NewStartCheck: undefined
    EditStartCheck: Lined<StartCheckItem>
    LineStation: undefined
    PutLs: LineStationRecord | undefined
    PrdBom: undefined
    EditPrdBom: Lined<BomChildRow>
    NewPrdBom: undefined
    PrdBomDetail: Lined<BomChildRow>
    ProductLineInfo: undefined
    PliDetail: ProductLineRecord & { consumerName?: string | null }
    PutPli: (ProductLineRecord & { consumerName?: string | null }) | undefined
  }
}

const instructions = () => import('../../screens/production/instructions')
const shifts = () => import('../../screens/production/shifts')
const teams = () => import('../../screens/production/teams')
const startChecks = () => import('../../screens/production/startChecks')
const stations = () => import('../../screens/production/stations')
const bom = () => import('../../screens/production/bom')
const capabilities = () => import('../../screens/production/capabilities')

export const production = {
  WorkInstruction: { title: '作业指导', screen: () => instructions().then(m => m.WorkInstruction) },
  NewWi: { title: '新增', screen: () => instructions().then(m => m.NewWi) },
  EditWi: { title: '修改', screen: () => instructions().then(m => m.EditWi) },
  PrdShift: { title: '产线班制及作息', screen: () => shifts().then(m => m.PrdShift) },
  PrdShiftDetail: { title: '产线班制及作息详情', screen: () => shifts().then(m => m.PrdShiftDetail) },
  PutPrdShift: { title: '新增或修改', screen: () => shifts().then(m => m.PutPrdShift) },
  PrdTeam: { title: '班组管理', screen: () => teams().then(m => m.PrdTeam) },
  PrdTeamDetail: {
    title: ({ orgName, teamName }) => `${orgName} - ${teamName}组详情`,
    screen: () => teams().then(m => m.PrdTeamDetail),
  },
  PutPrdTeam: { title: '新增小组成员', screen: () => teams().then(m => m.PutPrdTeam) },
  StartCheck: { title: '启动首检', screen: () => startChecks().then(m => m.StartCheck) },
  StartCheckDetail: { title: '首检详情', screen: () => startChecks().then(m => m.StartCheckDetail) },
  NewStartCheck: { title: '批量新增', screen: () => startChecks().then(m => m.NewStartCheck) },
  EditStartCheck: { title: '修改', screen: () => startChecks().then(m => m.EditStartCheck) },
  LineStation: { title: '产线工位', screen: () => stations().then(m => m.LineStation) },
  PutLs: { title: '新增或修改', screen: () => stations().then(m => m.PutLs) },
  PrdBom: { title: '生产BOM', screen: () => bom().then(m => m.PrdBom) },
  EditPrdBom: { title: '修改BOM', screen: () => bom().then(m => m.EditPrdBom) },
  NewPrdBom: { title: '新增BOM', screen: () => bom().then(m => m.NewPrdBom) },
  PrdBomDetail: { title: 'BOM详情', screen: () => bom().then(m => m.PrdBomDetail) },
  ProductLineInfo: { title: '产线能力', screen: () => capabilities().then(m => m.ProductLineInfo) },
  PliDetail: { title: '产能详情', screen: () => capabilities().then(m => m.PliDetail) },
  PutPli: { title: '增加或修改', screen: () => capabilities().then(m => m.PutPli) },
} satisfies RouteTable

import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkInstruction: Unbuilt
    NewWi: Unbuilt
    EditWi: Unbuilt
    PrdShift: Unbuilt
    PrdShiftDetail: Unbuilt
    PutPrdShift: Unbuilt
    PrdTeam: Unbuilt
    PrdTeamDetail: { orgName: string | number; teamName: string | number }
    PutPrdTeam: Unbuilt
    StartCheck: Unbuilt
    StartCheckDetail: Unbuilt
    NewStartCheck: Unbuilt
    EditStartCheck: Unbuilt
    LineStation: Unbuilt
    PutLs: Unbuilt
    PrdBom: Unbuilt
    EditPrdBom: Unbuilt
    NewPrdBom: Unbuilt
    PrdBomDetail: Unbuilt
    ProductLineInfo: Unbuilt
    PliDetail: Unbuilt
    PutPli: Unbuilt
  }
}

export const production = {
  WorkInstruction: { title: '作业指导' },
  NewWi: { title: '新增' },
  EditWi: { title: '修改' },
  PrdShift: { title: '产线班制及作息' },
  PrdShiftDetail: { title: '产线班制及作息详情' },
  PutPrdShift: { title: '新增或修改' },
  PrdTeam: { title: '班组管理' },
  PrdTeamDetail: { title: ({ orgName, teamName }) => `${orgName} - ${teamName}组详情` },
  PutPrdTeam: { title: '新增小组成员' },
  StartCheck: { title: '启动首检' },
  StartCheckDetail: { title: '首检详情' },
  NewStartCheck: { title: '批量新增' },
  EditStartCheck: { title: '修改' },
  LineStation: { title: '产线工位' },
  PutLs: { title: '新增或修改' },
  PrdBom: { title: '生产BOM' },
  EditPrdBom: { title: '修改BOM' },
  NewPrdBom: { title: '新增BOM' },
  PrdBomDetail: { title: 'BOM详情' },
  ProductLineInfo: { title: '产线能力' },
  PliDetail: { title: '产能详情' },
  PutPli: { title: '增加或修改' },
} satisfies RouteTable

import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    FpWh: Unbuilt
    FpWhDetail: Unbuilt
    PutFpWh: Unbuilt
    RmWh: Unbuilt
    RmWhDetail: Unbuilt
    PutRmWh: Unbuilt
    RbWh: Unbuilt
    RbWhDetail: Unbuilt
    PutRbWh: Unbuilt
    CsWh: Unbuilt
    CsWhDetail: Unbuilt
    PutCsWh: Unbuilt
    LmWh: Unbuilt
    LmWhDetail: Unbuilt
    PutLmWh: Unbuilt
    TjWh: Unbuilt
    TjWhDetail: Unbuilt
    PutTjWh: Unbuilt
    SpWh: Unbuilt
    SpWhDetail: Unbuilt
    PutSpWh: Unbuilt
  }
}

export const stockLocations = {
  FpWh: { title: '成品库位管理' },
  FpWhDetail: { title: '库位详情' },
  PutFpWh: { title: '增加或修改' },
  RmWh: { title: '原料库位管理' },
  RmWhDetail: { title: '库位详情' },
  PutRmWh: { title: '增加或修改' },
  RbWh: { title: '退回品库位管理' },
  RbWhDetail: { title: '库位详情' },
  PutRbWh: { title: '增加或修改' },
  CsWh: { title: '易耗品库位管理' },
  CsWhDetail: { title: '库位详情' },
  PutCsWh: { title: '增加或修改' },
  LmWh: { title: '线边库位管理' },
  LmWhDetail: { title: '库位详情' },
  PutLmWh: { title: '增加或修改' },
  TjWh: { title: '工装夹具库位管理' },
  TjWhDetail: { title: '库位详情' },
  PutTjWh: { title: '增加或修改' },
  SpWh: { title: '半成品库位管理' },
  SpWhDetail: { title: '库位详情' },
  PutSpWh: { title: '增加或修改' },
} satisfies RouteTable

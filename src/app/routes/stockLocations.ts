import type { SparePart } from '../../records/equipment'
import type { LineStock, StockLocation, ToolLocation } from '../../records/warehouse'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    FpWh: undefined
    FpWhDetail: StockLocation
    PutFpWh: StockLocation | undefined
    RmWh: undefined
    RmWhDetail: StockLocation
    PutRmWh: StockLocation | undefined
    RbWh: undefined
    RbWhDetail: StockLocation
    PutRbWh: StockLocation | undefined
    CsWh: undefined
    CsWhDetail: SparePart
    PutCsWh: SparePart | undefined
    LmWh: undefined
    LmWhDetail: LineStock
    PutLmWh: LineStock | undefined
    TjWh: undefined
    TjWhDetail: ToolLocation
    PutTjWh: ToolLocation | undefined
    SpWh: undefined
    SpWhDetail: StockLocation
    PutSpWh: StockLocation | undefined
  }
}

export const stockLocations = {
  ...screens(() => import('../../screens/stockLocations/lists'), {
    FpWh: { title: '成品库位管理' },
    RmWh: { title: '原料库位管理' },
    RbWh: { title: '退回品库位管理' },
    CsWh: { title: '易耗品库位管理' },
    LmWh: { title: '线边库位管理' },
    TjWh: { title: '工装夹具库位管理' },
    SpWh: { title: '半成品库位管理' },
  }),
  ...screens(() => import('../../screens/stockLocations/details'), {
    FpWhDetail: { title: '库位详情' },
    RmWhDetail: { title: '库位详情' },
    RbWhDetail: { title: '库位详情' },
    CsWhDetail: { title: '库位详情' },
    LmWhDetail: { title: '库位详情' },
    TjWhDetail: { title: '库位详情' },
    SpWhDetail: { title: '库位详情' },
  }),
  ...screens(() => import('../../screens/stockLocations/forms'), {
    PutFpWh: { title: '增加或修改' },
    PutRmWh: { title: '增加或修改' },
    PutRbWh: { title: '增加或修改' },
    PutCsWh: { title: '增加或修改' },
    PutLmWh: { title: '增加或修改' },
    PutTjWh: { title: '增加或修改' },
    PutSpWh: { title: '增加或修改' },
  }),
} satisfies RouteTable

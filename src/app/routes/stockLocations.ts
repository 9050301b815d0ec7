import type { SparePart } from '../../records/equipment'
import type { Lined } from '../../records/production'
import type { LineStock, StockLocation, ToolLocation } from '../../records/warehouse'
import type { RouteTable } from './route'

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
    LmWhDetail: Lined<LineStock>
    PutLmWh: Lined<LineStock> | undefined
    TjWh: undefined
    TjWhDetail: ToolLocation
    PutTjWh: ToolLocation | undefined
    SpWh: undefined
    SpWhDetail: StockLocation
    PutSpWh: StockLocation | undefined
  }
}

const lists = () => import('../../screens/stockLocations/lists')
const details = () => import('../../screens/stockLocations/details')
const forms = () => import('../../screens/stockLocations/forms')

export const stockLocations = {
  FpWh: { title: '成品库位管理', screen: () => lists().then(m => m.FpWh) },
  FpWhDetail: { title: '库位详情', screen: () => details().then(m => m.FpWhDetail) },
  PutFpWh: { title: '增加或修改', screen: () => forms().then(m => m.PutFpWh) },
  RmWh: { title: '原料库位管理', screen: () => lists().then(m => m.RmWh) },
  RmWhDetail: { title: '库位详情', screen: () => details().then(m => m.RmWhDetail) },
  PutRmWh: { title: '增加或修改', screen: () => forms().then(m => m.PutRmWh) },
  RbWh: { title: '退回品库位管理', screen: () => lists().then(m => m.RbWh) },
  RbWhDetail: { title: '库位详情', screen: () => details().then(m => m.RbWhDetail) },
  PutRbWh: { title: '增加或修改', screen: () => forms().then(m => m.PutRbWh) },
  CsWh: { title: '易耗品库位管理', screen: () => lists().then(m => m.CsWh) },
  CsWhDetail: { title: '库位详情', screen: () => details().then(m => m.CsWhDetail) },
  PutCsWh: { title: '增加或修改', screen: () => forms().then(m => m.PutCsWh) },
  LmWh: { title: '线边库位管理', screen: () => lists().then(m => m.LmWh) },
  LmWhDetail: { title: '库位详情', screen: () => details().then(m => m.LmWhDetail) },
  PutLmWh: { title: '增加或修改', screen: () => forms().then(m => m.PutLmWh) },
  TjWh: { title: '工装夹具库位管理', screen: () => lists().then(m => m.TjWh) },
  TjWhDetail: { title: '库位详情', screen: () => details().then(m => m.TjWhDetail) },
  PutTjWh: { title: '增加或修改', screen: () => forms().then(m => m.PutTjWh) },
  SpWh: { title: '半成品库位管理', screen: () => lists().then(m => m.SpWh) },
  SpWhDetail: { title: '库位详情', screen: () => details().then(m => m.SpWhDetail) },
  PutSpWh: { title: '增加或修改', screen: () => forms().then(m => m.PutSpWh) },
} satisfies RouteTable

import type { Code } from '../../records/codes'
import type { SparePart } from '../../records/equipment'
import type { Id } from '../../records/fields'
import type {
  ConsumablesMovement,
  LineStock,
  RmFlowRecord,
  StockDeviation,
  StockLocation,
  ToolLocation,
} from '../../records/warehouse'
import { screens, type RouteTable } from './route'

/** What the code on a shelf says. */
type Place = Code<'finishedGoods'> & { materialName?: string | null }
type Application = ConsumablesMovement & { realName?: string | null }

interface Delivery {
  purOrderNb?: string | null
  /** What should have come, or what was counted. */
  deliveryAmount?: number | string | null
}

interface ScannedTool {
  materialNb: string
  /** Of the loan by which somebody hands it on. */
  id?: Id
}

declare module '../../services/navigation' {
  interface Routes {
    FPMgn: undefined
    SPMgn: undefined
    RBMgn: undefined
    CSMgn: undefined
    LmMgn: undefined
    FPDetail: StockLocation
    SPDetail: StockLocation
    RBDetail: StockLocation
    CSDetail: SparePart
    LmDetail: LineStock
    FPDraw: undefined
    FPDrawConfirm: Place
    FPDeposit: undefined
    FPDepositConfirm: Place
    SPDeposit: undefined
    SPDepositConfirm: Place
    SPDraw: undefined
    SPDrawConfirm: Place
    RBDraw: undefined
    RBDrawConfrim: Place
    RBDeposit: undefined
    RBDepositConfirm: Place
    RMRecieve: undefined
    RecieveConfirm: Delivery
    CSRecieve: undefined
    CSRecieveConfirm: Delivery
    RMDeposit: undefined
    DepositConfirm: RmFlowRecord
    RMReturn: undefined
    CSReturn: undefined
    CSDepositConfirm: RmFlowRecord
    RMMgn: undefined
    RMCheck: undefined
    RMFlow: undefined
    InvDev: undefined
    InvDevReport: StockDeviation
    CSApply: SparePart
    DeDrFl: undefined
    CSDrawConfirm: Application
    TJMgn: undefined
    BorrowConfirm: ScannedTool
    TJReturn: undefined
    TJFlow: ToolLocation
  }
}

export const warehouse = {
  ...screens(() => import('../../screens/warehouse/stockLists'), {
    FPMgn: { title: '成品管理' },
    SPMgn: { title: '半成品管理' },
    RBMgn: { title: '退回品管理' },
    CSMgn: { title: '易耗品管理' },
    LmMgn: { title: '线边物料管理' },
  }),
  ...screens(() => import('../../screens/warehouse/details'), {
    FPDetail: { title: '成品详情' },
    SPDetail: { title: '半成品详情' },
    RBDetail: { title: '退回品详情' },
    CSDetail: { title: '易耗品详情' },
    LmDetail: { title: '线边物料详情' },
  }),
  ...screens(() => import('../../screens/warehouse/moves'), {
    FPDraw: { title: '成品出库' },
    FPDrawConfirm: { title: '成品出库确认' },
    FPDeposit: { title: '成品入库' },
    FPDepositConfirm: { title: '成品入库确认' },
    SPDeposit: { title: '半成品入库' },
    SPDepositConfirm: { title: '半成品入库确认' },
    SPDraw: { title: '半成品出库' },
    SPDrawConfirm: { title: '半成品出库确认' },
    RBDraw: { title: '退回品出库' },
    RBDrawConfrim: { title: '退回品出库确认' },
    RBDeposit: { title: '退回品入库' },
    RBDepositConfirm: { title: '退回品入库确认' },
  }),
  ...screens(() => import('../../screens/warehouse/receipts'), {
    RMRecieve: { title: '来料收货' },
    RecieveConfirm: { title: '收货确认' },
    CSRecieve: { title: '易耗品收货' },
    CSRecieveConfirm: { title: '易耗品收货确认' },
  }),
  ...screens(() => import('../../screens/warehouse/deliveries'), {
    RMDeposit: { title: '来料待入库' },
    DepositConfirm: { title: '来料入库确认' },
    RMReturn: { title: '来料退货' },
    CSReturn: { title: '易耗品退货' },
    CSDepositConfirm: { title: '易耗品入库确认' },
  }),
  ...screens(() => import('../../screens/warehouse/RMMgn'), { RMMgn: { title: '原料管理' } }),
  ...screens(() => import('../../screens/warehouse/rawMaterial'), {
    RMCheck: { title: '原料查询' },
    RMFlow: { title: '原材料流水记录' },
  }),
  ...screens(() => import('../../screens/warehouse/deviations'), {
    InvDev: { title: '盘点记录' },
    InvDevReport: { title: '盘点异常处理' },
  }),
  ...screens(() => import('../../screens/warehouse/consumables'), {
    CSApply: { title: '易耗品申领' },
    DeDrFl: { title: '存取管理' },
  }),
  ...screens(() => import('../../screens/warehouse/CSDrawConfirm'), {
    CSDrawConfirm: { title: '易耗品出库确认' },
  }),
  ...screens(() => import('../../screens/warehouse/tools'), {
    TJMgn: { title: '工装夹具管理' },
    BorrowConfirm: { title: '借出确认' },
    TJReturn: { title: '待还' },
    TJFlow: { title: '借还记录' },
  }),
} satisfies RouteTable

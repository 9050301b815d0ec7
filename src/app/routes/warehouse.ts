import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    FPMgn: Unbuilt
    FPDetail: Unbuilt
    FPDraw: Unbuilt
    FPDrawConfirm: Unbuilt
    FPDeposit: Unbuilt
    FPDepositConfirm: Unbuilt
    SPMgn: Unbuilt
    LmMgn: Unbuilt
    LmDetail: Unbuilt
    SPDetail: Unbuilt
    SPDeposit: Unbuilt
    SPDepositConfirm: Unbuilt
    SPDraw: Unbuilt
    SPDrawConfirm: Unbuilt
    RMMgn: Unbuilt
    RMDeposit: Unbuilt
    DepositConfirm: Unbuilt
    RMCheck: Unbuilt
    InvDev: Unbuilt
    InvDevReport: Unbuilt
    RMFlow: Unbuilt
    RMRecieve: Unbuilt
    RecieveConfirm: Unbuilt
    RMReturn: Unbuilt
    RBMgn: Unbuilt
    TJMgn: Unbuilt
    TJFlow: Unbuilt
    BorrowConfirm: Unbuilt
    TJReturn: Unbuilt
    RBDraw: Unbuilt
    RBDrawConfrim: Unbuilt
    CSMgn: Unbuilt
    CSDetail: Unbuilt
    CSApply: Unbuilt
    CSRecieve: Unbuilt
    CSRecieveConfirm: Unbuilt
    CSDepositConfirm: Unbuilt
    CSDrawConfirm: Unbuilt
    CSReturn: Unbuilt
    DeDrFl: Unbuilt
    RBDeposit: Unbuilt
    RBDepositConfirm: Unbuilt
    RBDetail: Unbuilt
  }
}

export const warehouse = {
  FPMgn: { title: '成品管理' },
  FPDetail: { title: '成品详情' },
  FPDraw: { title: '成品出库' },
  FPDrawConfirm: { title: '成品出库确认' },
  FPDeposit: { title: '成品入库' },
  FPDepositConfirm: { title: '成品入库确认' },
  SPMgn: { title: '半成品管理' },
  LmMgn: { title: '线边物料管理' },
  LmDetail: { title: '线边物料详情' },
  SPDetail: { title: '半成品详情' },
  SPDeposit: { title: '半成品入库' },
  SPDepositConfirm: { title: '半成品入库确认' },
  SPDraw: { title: '半成品出库' },
  SPDrawConfirm: { title: '半成品出库确认' },
  RMMgn: { title: '原料管理' },
  RMDeposit: { title: '来料待入库' },
  DepositConfirm: { title: '来料入库确认' },
  RMCheck: { title: '原料查询' },
  InvDev: { title: '盘点记录' },
  InvDevReport: { title: '盘点异常处理' },
  RMFlow: { title: '原材料流水记录' },
  RMRecieve: { title: '来料收货' },
  RecieveConfirm: { title: '收货确认' },
  RMReturn: { title: '来料退货' },
  RBMgn: { title: '退回品管理' },
  TJMgn: { title: '工装夹具管理' },
  TJFlow: { title: '借还记录' },
  BorrowConfirm: { title: '借出确认' },
  TJReturn: { title: '待还' },
  RBDraw: { title: '退回品出库' },
  RBDrawConfrim: { title: '退回品出库确认' },
  CSMgn: { title: '易耗品管理' },
  CSDetail: { title: '易耗品详情' },
  CSApply: { title: '易耗品申领' },
  CSRecieve: { title: '易耗品收货' },
  CSRecieveConfirm: { title: '易耗品收货确认' },
  CSDepositConfirm: { title: '易耗品入库确认' },
  CSDrawConfirm: { title: '易耗品出库确认' },
  CSReturn: { title: '易耗品退货' },
  DeDrFl: { title: '存取管理' },
  RBDeposit: { title: '退回品入库' },
  RBDepositConfirm: { title: '退回品入库确认' },
  RBDetail: { title: '退回品详情' },
} satisfies RouteTable

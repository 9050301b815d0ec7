import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    PurMgn: Unbuilt
    PurDemand: Unbuilt
    PutPurDemand: Unbuilt
    SupplierMgn: Unbuilt
    PutSupplier: Unbuilt
    SupplierDetail: Unbuilt
    Qcccd: Unbuilt
    PutQcccd: Unbuilt
    PutPurchaseOrder: Unbuilt
    PurOrderDetail: Unbuilt
    RecPay: Unbuilt
  }
}

export const purchasing = {
  PurMgn: { title: '采购管理' },
  PurDemand: { title: '采购需求' },
  PutPurDemand: {},
  SupplierMgn: { title: '供应商管理' },
  PutSupplier: { title: '新建或编辑供应商信息' },
  SupplierDetail: { title: '供应商信息详情' },
  Qcccd: { title: '原料供应信息' },
  PutQcccd: { title: '编辑QCCCD信息' },
  PutPurchaseOrder: { title: '新建采购订单' },
  PurOrderDetail: { title: '采购订单详情' },
  RecPay: { title: '应收应付' },
} satisfies RouteTable

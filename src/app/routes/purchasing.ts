import type { Id } from '../../records/fields'
import type { PurchaseDemand, PurchaseOrder, SupplierRecord, SupplyOffer } from '../../records/purchasing'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    PurMgn: undefined
    PurOrderDetail: PurchaseOrder
    /** An order to change, or with what a new one begins. */
    PutPurchaseOrder: (PurchaseOrder & { offerId?: Id | null }) | undefined
    PurDemand: undefined
    PutPurDemand: { arr: readonly PurchaseDemand[] }
    SupplierMgn: undefined
    SupplierDetail: SupplierRecord
    PutSupplier: SupplierRecord | undefined
    Qcccd: undefined
    /** An offer to change, or the supplier of a new one. */
    PutQcccd: SupplyOffer
    RecPay: undefined
  }
}

export const purchasing = {
  ...screens(() => import('../../screens/purchasing/orders'), {
    PurMgn: { title: '采购管理' },
    PurOrderDetail: { title: '采购订单详情' },
  }),
  ...screens(() => import('../../screens/purchasing/PutPurchaseOrder'), {
    PutPurchaseOrder: { title: '新建采购订单' },
  }),
  ...screens(() => import('../../screens/purchasing/demands'), {
    PurDemand: { title: '采购需求' },
    PutPurDemand: {},
  }),
  ...screens(() => import('../../screens/purchasing/suppliers'), {
    SupplierMgn: { title: '供应商管理' },
    SupplierDetail: { title: '供应商信息详情' },
    PutSupplier: { title: '新建或编辑供应商信息' },
  }),
  ...screens(() => import('../../screens/purchasing/offers'), {
    Qcccd: { title: '原料供应信息' },
    PutQcccd: { title: '编辑QCCCD信息' },
  }),
  ...screens(() => import('../../screens/purchasing/payments'), { RecPay: { title: '应收应付' } }),
} satisfies RouteTable

import type { Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import type { RouteTable } from './route'

interface StockCodeParams {
  /** Which store the location belongs to: the number of its kind of code. */
  qrcodeType: number
  /** The number of the feeding site for a location beside a line. */
  locationNb?: Id | null
  materialNb?: string | null
  materialName?: string | null
  maxInventory?: number | null
  lineId?: Id | null
}

declare module '../../services/navigation' {
  interface Routes {
    HomeNavigator: undefined
    MyQRCode: undefined
    WorkScanner: undefined
    Setup: undefined
    Private: undefined
    MyInfo: undefined
    EditMyInfo: EmployeeRecord | undefined
    NewPassWord: undefined
    /** Without a station the screen lets the user choose one. */
    GenQRCodeLineStation: { lineId?: Id | null; lineName?: string | null; opStation?: string | null } | undefined
    GenQRCodeStock: StockCodeParams
    GenQRCodeEqu: { equipmentId?: Id | null; equipmentName?: string | null; manufacturer?: string | null }
    GenQRCodeEc: {
      id?: Id | null
      lineName?: string | null
      opStation?: string | null
      equipmentName?: string | null
      checkPoint?: string | null
    }
    GenQRCodeMr: { roomId?: Id | null; cname?: string | null; seats?: number | null }
  }
}

export const shell = {
  HomeNavigator: {},
  MyQRCode: { title: '我的二维码', screen: () => import('../../screens/codes/MyQRCode').then(m => m.MyQRCode) },
  WorkScanner: {
    title: '二维码/条形码',
    screen: () => import('../../screens/codes/WorkScanner').then(m => m.WorkScanner),
  },
  Setup: { title: '设置', screen: () => import('../../screens/profile/Setup').then(m => m.Setup) },
  Private: { title: '我的', screen: () => import('../../screens/profile/Private').then(m => m.Private) },
  MyInfo: { title: '基本资料', screen: () => import('../../screens/profile/MyInfo').then(m => m.MyInfo) },
  EditMyInfo: {
    title: '编辑个人资料',
    screen: () => import('../../screens/profile/EditMyInfo').then(m => m.EditMyInfo),
  },
  NewPassWord: {
    title: '修改密码',
    screen: () => import('../../screens/profile/NewPassWord').then(m => m.NewPassWord),
  },
  GenQRCodeLineStation: {
    title: '生成工位二维码',
    screen: () => import('../../screens/codes/GenQRCodeLineStation').then(m => m.GenQRCodeLineStation),
  },
  GenQRCodeStock: {
    title: '生成库位二维码',
    screen: () => import('../../screens/codes/generators').then(m => m.GenQRCodeStock),
  },
  GenQRCodeEqu: {
    title: '生成设备二维码',
    screen: () => import('../../screens/codes/generators').then(m => m.GenQRCodeEqu),
  },
  GenQRCodeEc: {
    title: '生成维护二维码',
    screen: () => import('../../screens/codes/generators').then(m => m.GenQRCodeEc),
  },
  GenQRCodeMr: {
    title: '生成会议室二维码',
    screen: () => import('../../screens/codes/generators').then(m => m.GenQRCodeMr),
  },
} satisfies RouteTable

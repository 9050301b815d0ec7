import type { Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import { screens, type RouteTable } from './route'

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
  ...screens(() => import('../../screens/codes/MyQRCode'), {
    MyQRCode: { title: '我的二维码' },
  }),
  ...screens(() => import('../../screens/codes/WorkScanner'), {
    WorkScanner: {
      title: '二维码/条形码',
    },
  }),
  ...screens(() => import('../../screens/profile/Setup'), {
    Setup: { title: '设置' },
  }),
  ...screens(() => import('../../screens/profile/Private'), {
    Private: { title: '我的' },
  }),
  ...screens(() => import('../../screens/profile/MyInfo'), {
    MyInfo: { title: '基本资料' },
  }),
  ...screens(() => import('../../screens/profile/EditMyInfo'), {
    EditMyInfo: {
      title: '编辑个人资料',
    },
  }),
  ...screens(() => import('../../screens/profile/NewPassWord'), {
    NewPassWord: {
      title: '修改密码',
    },
  }),
  ...screens(() => import('../../screens/codes/GenQRCodeLineStation'), {
    GenQRCodeLineStation: {
      title: '生成工位二维码',
    },
  }),
  ...screens(() => import('../../screens/codes/generators'), {
    GenQRCodeStock: {
      title: '生成库位二维码',
    },
    GenQRCodeEqu: {
      title: '生成设备二维码',
    },
    GenQRCodeEc: {
      title: '生成维护二维码',
    },
    GenQRCodeMr: {
      title: '生成会议室二维码',
    },
  }),
} satisfies RouteTable

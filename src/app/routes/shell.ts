import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    HomeNavigator: { tab?: Tab } | undefined
    MyQRCode: Unbuilt
    WorkScanner: Unbuilt
    Setup: Unbuilt
    Private: Unbuilt
    MyInfo: Unbuilt
    EditMyInfo: Unbuilt
    NewPassWord: Unbuilt
    GenQRCodeLineStation: Unbuilt
    GenQRCodeStock: Unbuilt
    GenQRCodeEqu: Unbuilt
    GenQRCodeEc: Unbuilt
    GenQRCodeMr: Unbuilt
  }
}

export const shell = {
  HomeNavigator: {},
  MyQRCode: { title: '我的二维码' },
  WorkScanner: { title: '二维码/条形码' },
  Setup: { title: '设置' },
  Private: { title: '我的' },
  MyInfo: { title: '基本资料' },
  EditMyInfo: { title: '编辑个人资料' },
  NewPassWord: { title: '修改密码' },
  GenQRCodeLineStation: { title: '生成工位二维码' },
  GenQRCodeStock: { title: '生成库位二维码' },
  GenQRCodeEqu: { title: '生成设备二维码' },
  GenQRCodeEc: { title: '生成维护二维码' },
  GenQRCodeMr: { title: '生成会议室二维码' },
} satisfies RouteTable

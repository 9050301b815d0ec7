import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    AndonDetail: Unbuilt
    AndonM: Unbuilt
    OpenList: Unbuilt
    AndonDeal: Unbuilt
    AcceptAndonQR: Unbuilt
    PassAndonQR: Unbuilt
    AndonReport: Unbuilt
    NewAndon: Unbuilt
    AndonCat: Unbuilt
    AcDetail: Unbuilt
    PutAc: Unbuilt
    AndonRes: Unbuilt
    EditAr: Unbuilt
    NewAr: Unbuilt
  }
}

export const andon = {
  AndonDetail: { title: '按灯详情' },
  AndonM: { title: '我的按灯' },
  OpenList: { title: '待完结' },
  AndonDeal: { title: '按灯处理' },
  AcceptAndonQR: { title: '按灯接手' },
  PassAndonQR: { title: '按灯转移' },
  AndonReport: { title: '按灯报告' },
  NewAndon: { title: '按灯' },
  AndonCat: { title: '按灯类别' },
  AcDetail: { title: '按灯类别详情' },
  PutAc: { title: '新增或更新' },
  AndonRes: { title: '按灯响应' },
  EditAr: { title: '修改' },
  NewAr: { title: '新增' },
} satisfies RouteTable

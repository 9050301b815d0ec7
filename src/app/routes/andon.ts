import type { AndonCategory, AndonRecord, AndonResponder } from '../../records/andon'
import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    AndonDetail: AndonRecord
    AndonM: undefined
    OpenList: undefined
    AndonDeal: AndonRecord
    AcceptAndonQR: AndonRecord
    PassAndonQR: AndonRecord
    AndonReport: AndonRecord
    /**
     * `lineName` is of the plan that is produced where help is needed; the station itself was scanned. A call
     * that was `raised` and not closed yet leads to its clock.
     */
    NewAndon: { lineName?: string | null; raised?: AndonRecord }
    AndonCat: undefined
    AcDetail: AndonCategory
    PutAc: AndonCategory | undefined
    AndonRes: undefined
    EditAr: AndonResponder
    NewAr: undefined
  }
}

const mine = () => import('../../screens/andon/mine')
const scanners = () => import('../../screens/andon/scanners')
const categories = () => import('../../screens/andon/categories')
const responders = () => import('../../screens/andon/responders')

export const andon = {
  AndonDetail: { title: '按灯详情', screen: () => import('../../screens/andon/AndonDetail').then(m => m.AndonDetail) },
  AndonM: { title: '我的按灯', screen: () => mine().then(m => m.AndonM) },
  OpenList: { title: '待完结', screen: () => mine().then(m => m.OpenList) },
  AndonDeal: { title: '按灯处理', screen: () => import('../../screens/andon/AndonDeal').then(m => m.AndonDeal) },
  AcceptAndonQR: { title: '按灯接手', screen: () => scanners().then(m => m.AcceptAndonQR) },
  PassAndonQR: { title: '按灯转移', screen: () => scanners().then(m => m.PassAndonQR) },
  AndonReport: { title: '按灯报告', screen: () => import('../../screens/andon/AndonReport').then(m => m.AndonReport) },
  NewAndon: { title: '按灯', screen: () => import('../../screens/andon/NewAndon').then(m => m.NewAndon) },
  AndonCat: { title: '按灯类别', screen: () => categories().then(m => m.AndonCat) },
  AcDetail: { title: '按灯类别详情', screen: () => categories().then(m => m.AcDetail) },
  PutAc: { title: '新增或更新', screen: () => categories().then(m => m.PutAc) },
  AndonRes: { title: '按灯响应', screen: () => responders().then(m => m.AndonRes) },
  EditAr: { title: '修改', screen: () => responders().then(m => m.EditAr) },
  NewAr: { title: '新增', screen: () => responders().then(m => m.NewAr) },
} satisfies RouteTable

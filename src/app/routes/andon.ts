import type { AndonCategory, AndonRecord, AndonResponder } from '../../records/andon'
import { screens, type RouteTable } from './route'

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

export const andon = {
  ...screens(() => import('../../screens/andon/AndonDetail'), {
    AndonDetail: { title: '按灯详情' },
  }),
  ...screens(() => import('../../screens/andon/mine'), {
    AndonM: { title: '我的按灯' },
    OpenList: { title: '待完结' },
  }),
  ...screens(() => import('../../screens/andon/AndonDeal'), {
    AndonDeal: { title: '按灯处理' },
  }),
  ...screens(() => import('../../screens/andon/scanners'), {
    AcceptAndonQR: { title: '按灯接手' },
    PassAndonQR: { title: '按灯转移' },
  }),
  ...screens(() => import('../../screens/andon/AndonReport'), {
    AndonReport: { title: '按灯报告' },
  }),
  ...screens(() => import('../../screens/andon/NewAndon'), {
    NewAndon: { title: '按灯' },
  }),
  ...screens(() => import('../../screens/andon/categories'), {
    AndonCat: { title: '按灯类别' },
    AcDetail: { title: '按灯类别详情' },
    PutAc: { title: '新增或更新' },
  }),
  ...screens(() => import('../../screens/andon/responders'), {
    AndonRes: { title: '按灯响应' },
    EditAr: { title: '修改' },
    NewAr: { title: '新增' },
  }),
} satisfies RouteTable

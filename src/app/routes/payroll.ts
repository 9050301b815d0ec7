import type { PayrollRecord, PieceRate, SalaryFile } from '../../records/payroll'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    SalWelMgn: undefined
    SalWelDetail: SalaryFile
    NewSalWel: undefined
    EditSalWel: SalaryFile
    NewPayroll: SalaryFile
    PayrollDetail: PayrollRecord
    EditPerformanceWage: PieceRate
    NewPerformanceWage: undefined
    MySal: undefined
    MySalRecord: undefined
  }
}

export const payroll = {
  ...screens(() => import('../../screens/payroll/lists'), { SalWelMgn: { title: '薪酬管理' } }),
  ...screens(() => import('../../screens/payroll/files'), {
    SalWelDetail: { title: '薪酬详情' },
    NewSalWel: { title: '新建员工薪酬档案' },
    EditSalWel: { title: '编辑员工薪酬档案' },
  }),
  ...screens(() => import('../../screens/payroll/NewPayroll'), { NewPayroll: { title: '新建月结工资单' } }),
  ...screens(() => import('../../screens/payroll/mine'), {
    MySal: { title: '我的薪资' },
    MySalRecord: { title: '我的工资单' },
    PayrollDetail: { title: '月结工资单详情' },
  }),
  ...screens(() => import('../../screens/payroll/prices'), {
    EditPerformanceWage: { title: '编辑计价清单' },
    NewPerformanceWage: { title: '新建工资计价项' },
  }),
} satisfies RouteTable

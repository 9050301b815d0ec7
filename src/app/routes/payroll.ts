import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    SalWelMgn: Unbuilt
    SalWelDetail: Unbuilt
    NewSalWel: Unbuilt
    EditSalWel: Unbuilt
    NewPayroll: Unbuilt
    PayrollDetail: Unbuilt
    EditPerformanceWage: Unbuilt
    NewPerformanceWage: Unbuilt
    MySal: Unbuilt
    MySalRecord: Unbuilt
  }
}

export const payroll = {
  SalWelMgn: { title: '薪酬管理' },
  SalWelDetail: { title: '薪酬详情' },
  NewSalWel: { title: '新建员工薪酬档案' },
  EditSalWel: { title: '编辑员工薪酬档案' },
  NewPayroll: { title: '新建月结工资单' },
  PayrollDetail: { title: '月结工资单详情' },
  EditPerformanceWage: { title: '编辑计价清单' },
  NewPerformanceWage: { title: '新建工资计价项' },
  MySal: { title: '我的薪资' },
  MySalRecord: { title: '我的工资单' },
} satisfies RouteTable

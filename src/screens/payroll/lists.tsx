/*
 * Puts three paged payroll lists behind one tabbed screen: salary files, piece and hour prices,
 * and payslips. Each list makes one filter object, hands it to PagedList and also ties its filter
 * rows to it, so the rows and the list share one state. Tapping a card passes the whole record on
 * as the parameters of the screen it opens. The add button of the tabbed screen asks what to
 * create and offers salary files and prices, but no payslips.
 */
import type { ComponentProps } from 'react'
import { ask } from '../../components/ask'
import {
  Cell,
  keywordHint,
  LineRow,
  PagedList,
  RecordCard,
  TextRow,
  useAddButton,
  useFilter,
} from '../../components/kit'
import { TabView } from '../../components/TabView'
import { labelOf } from '../../records/fields'
import { salaryStatuses } from '../../records/payroll'
import { navigate } from '../../services/navigation'
import { categoryOf, DepartmentRow } from './shared'
import { money, yuan } from './pay'

/**
 * Made once outside the components, so the lists hand over the same object on each render. The
 * const assertion keeps 'DESC' a literal type instead of widening it to string.
 */
const newestFirst = { GMT_CREAT$orderBy: 'DESC' } as const

/**
 * Both types are taken from the components that receive the props, so a change there shows up here
 * at compile time.
 */
interface EmployeeRowsProps {
  name: Pick<ComponentProps<typeof TextRow>, 'value' | 'onChangeText'>
  department: ComponentProps<typeof DepartmentRow>
}

/**
 * Serves the salary files and the payslips, which filter by the same two columns. The spreads come
 * last, so a label or placeholder inside them would win over the one written here.
 */
const EmployeeRows = ({ name, department }: EmployeeRowsProps) => (
  <>
    <TextRow label="员工姓名： " placeholder={keywordHint} {...name} />
    <DepartmentRow {...department} />
  </>
)

/**
 * Wages arrive in cents and yuan divides them by 100: 650000 reads 6500 元, and a missing wage
 * reads 0 元.
 */
function SalWelList() {
  const filter = useFilter('salwel')
  return (
    <PagedList
      of="salwel"
      rowHeight={80}
      query={newestFirst}
      reloadOn="refreshSalWel"
      filter={filter}
      filterRows={
        <EmployeeRows name={filter.text('EMPLOYEE_NAME$like')} department={filter.choice('DEPARTMENT_ID$eq')} />
      }
    >
      {file => (
        <RecordCard onPress={() => navigate('SalWelDetail', file)}>
          <Cell label="姓名">{file.employeeName}</Cell>
          <Cell label="薪酬类别">{categoryOf(file)}</Cell>
          <Cell label="所属部门">{file.departmentName}</Cell>
          <Cell label="状态">{labelOf(salaryStatuses, file.status, '正常')}</Cell>
          <Cell label="基本工资">{yuan(file.baseWage)} 元</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

function PerformanceWageList() {
  const filter = useFilter('performanceWage')
  return (
    <PagedList
      of="performanceWage"
      rowHeight={80}
      query={newestFirst}
      reloadOn="refreshPerformanceWage"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产品编号： " placeholder={keywordHint} {...filter.text('PRODUCT_ID$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_NAME$like')} />
          <LineRow {...filter.choice('LINE_ID$eq')} />
        </>
      }
    >
      {item => (
        <RecordCard onPress={() => navigate('EditPerformanceWage', item)}>
          <Cell label="所属产线">{item.lineName}</Cell>
          <Cell label="工序名称">{item.opName}</Cell>
          <Cell label="部件名称">{item.productName}</Cell>
          <Cell label="产品编号">{item.productId}</Cell>
          <Cell label="单件价格">{money(item.piecePrice)}</Cell>
          <Cell label="小时价格">{money(item.hourPrice)}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Listens to the same refresh name as the salary files. Year and month fall back to empty text one
 * by one, so 2024 and 3 read 2024.3, while a missing month leaves 2024. with nothing behind the
 * dot.
 */
function PayrollRecordsList() {
  const filter = useFilter('payrollRecords')
  return (
    <PagedList
      of="payrollRecords"
      rowHeight={60}
      query={newestFirst}
      reloadOn="refreshSalWel"
      reloadOnReturn
      filter={filter}
      filterRows={
        <EmployeeRows name={filter.text('EMPLOYEE_NAME$like')} department={filter.choice('DEPARTMENT_ID$eq')} />
      }
    >
      {slip => (
        <RecordCard onPress={() => navigate('PayrollDetail', slip)}>
          <Cell label="姓名">{slip.employeeName}</Cell>
          <Cell label="实发工资">{yuan(slip.netPay)} 元</Cell>
          <Cell label="月份">{`${slip.salaryYear ?? ''}.${slip.salaryMonth ?? ''}`}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Each page carries a function instead of an element, so a list is created only when its render is
 * called.
 */
const pages = [
  { key: 'files', title: '薪酬档案', icon: 'archive', render: () => <SalWelList /> },
  { key: 'prices', title: '计价清单', icon: 'calculator', render: () => <PerformanceWageList /> },
  { key: 'payslips', title: '月薪记录', icon: 'moon', render: () => <PayrollRecordsList /> },
] as const

const create = async () => {
  // The answer is the position of the pressed button, so the order of the buttons and the numbers
  // tested below must change together. The last button, like an answer other than 0 or 1, opens
  // nothing.
  const kind = await ask({ title: '选择新建项目', buttons: ['薪酬档案', '工资计价', '稍后再说'] })
  if (kind === 0) navigate('NewSalWel')
  if (kind === 1) navigate('NewPerformanceWage')
}

export function SalWelMgn() {
  // The void drops the promise of create, so the handler itself returns nothing to wait for.
  useAddButton(() => void create())
  return <TabView pages={pages} />
}

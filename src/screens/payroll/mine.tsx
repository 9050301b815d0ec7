/*
 * Shows people their own pay: first the salary file, from there the list of payslips, and then one
 * payslip in full. The file and the list each come from a query for one's own records. The detail
 * screen asks for nothing and draws the payslip it was handed as parameters, which is why the
 * general payroll list can open it too.
 */
import { Button } from '../../components/Button'
import { Cell, Heading, InfoRow, Missing, Page, RecordCard, useRows, WholeList } from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { querySelfPayrollRecords, querySelfSalwel } from '../../services/operations/talent'
import { FileRows, PayParts } from './shared'
import { money, sinceLastYear, yuan } from './pay'

export function MySal() {
  const files = useRows(querySelfSalwel, {})
  // The rows wait until loading has ended without failure. With no file at all the amounts read ¥
  // 暂无; with a file, an amount it lacks reads ¥ 0.
  return (
    <Page buttons={<Button title="查看我的工资记录" onPress={() => navigate('MySalRecord')} />}>
      <Missing {...files} />
      {!files.busy && !files.failed && <FileRows file={files.rows[0]} nothing={files.rows.length ? 0 : '暂无'} />}
    </Page>
  )
}

/**
 * Reaches back to January of last year, newest month first: during 2025 it covers 2024 and 2025.
 */
export const MySalRecord = () => (
  <WholeList of={querySelfPayrollRecords} query={sinceLastYear} empty="暂无">
    {slip => (
      <RecordCard onPress={() => navigate('PayrollDetail', slip)}>
        <Cell label="发薪月份">{`${slip.salaryYear ?? ''}年${slip.salaryMonth ?? ''}月`}</Cell>
        <Cell label="实发工资">{yuan(slip.netPay)} 元</Cell>
      </RecordCard>
    )}
  </WholeList>
)

/**
 * Amounts written out here count a missing value as ¥ 0, whereas those inside PayParts read ¥ 暂无,
 * the default there. The isMonthly flag adds the share of the bonus paid this month below the
 * performance bonus.
 */
export const PayrollDetail = ({ params: slip }: ScreenProps<'PayrollDetail'>) => (
  <Page>
    <InfoRow label="员工姓名">{slip.employeeName || '暂无'}</InfoRow>
    <Heading>发薪月份</Heading>
    <InfoRow label="工资年份">{slip.salaryYear || '暂无'}</InfoRow>
    <InfoRow label="工资月份">{slip.salaryMonth || '暂无'}</InfoRow>
    <Heading>工资统计</Heading>
    <InfoRow label="基本工资">{money(slip.baseWage)}</InfoRow>
    <InfoRow label="考勤扣减">{money(slip.attendanceDeduct)}</InfoRow>
    <InfoRow label="加班工资 ">{money(slip.overtimePay)}</InfoRow>
    <InfoRow label="绩效工资">{money(slip.performanceWage)}</InfoRow>
    <PayParts record={slip} mark=" ¥" isMonthly />
    <Heading>实发工资</Heading>
    <InfoRow label="个人所得税">{money(slip.individualIncomeTax)}</InfoRow>
    <InfoRow label="实发工资额">{money(slip.netPay)}</InfoRow>
  </Page>
)

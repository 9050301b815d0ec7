import { Fragment } from 'react'
import { called, Heading, InfoRow, RadioRow, useRows } from '../../components/kit'
import { labelOf } from '../../records/fields'
import { wageCategories, type SalaryFile } from '../../records/payroll'
import { monthlyBonus } from '../../records/payslip'
import { allowances, bonuses, companyFunds, keysOf, money, personalFunds, type Names } from './pay'

/** Whatever is neither of the first two is paid by the hour. */
export const categoryOf = ({ unitWageCat }: SalaryFile) => labelOf(wageCategories, unitWageCat, '计时工资')

export function useDepartments() {
  const loading = useRows('department')
  return { loading, choices: called(loading.rows, row => row.orgName) }
}

interface DepartmentRowProps {
  value: number | string | null | undefined
  onChange: (id: number | string) => void
}

/** For a filter. */
export const DepartmentRow = (props: DepartmentRowProps) => {
  const { loading, choices } = useDepartments()
  return (
    <RadioRow
      label="所属部门： "
      from={loading}
      choices={choices.map(({ label, value }) => ({ label, value: value.id ?? '' }))}
      empty="暂无部门信息"
      {...props}
    />
  )
}

interface AmountsProps {
  title: string
  names: Names
  record: SalaryFile | undefined
  /** Follows each name. */
  mark?: string
  /** Stands in the place of no amount. */
  nothing?: string | number
  /** The record is that of a month. */
  isMonthly?: boolean
}

/** Without it nobody could add up a payslip, which names the bonus of the year. */
export const BonusShare = ({ of }: { of: SalaryFile }) => (
  <InfoRow label="其中本月发放">{money(monthlyBonus(of))}</InfoRow>
)

const Amounts = ({ title, names, record, mark = '', nothing = '暂无', isMonthly }: AmountsProps) => (
  <>
    <Heading>{title}</Heading>
    {keysOf(names).map(key => (
      <Fragment key={key}>
        <InfoRow label={`${names[key]}${mark}`}>{money(record?.[key], nothing)}</InfoRow>
        {isMonthly && key === 'performanceBonus' && <BonusShare of={record ?? {}} />}
      </Fragment>
    ))}
  </>
)

type PartsProps = Omit<AmountsProps, 'title' | 'names'>

export const Funds = (props: Omit<PartsProps, 'mark'>) => (
  <>
    <Amounts title="基金保险（公司部分）" names={companyFunds} {...props} />
    <Amounts title="基金保险（个人部分）" names={personalFunds} {...props} />
  </>
)

/** What comes on top of the wage and what goes off it, in a file as in a payslip. */
export const PayParts = ({ mark, ...props }: PartsProps) => (
  <>
    <Amounts title="奖金分红" names={bonuses} mark={mark} {...props} />
    <Amounts title="津贴补贴" names={allowances} mark={mark} {...props} />
    <Funds {...props} />
  </>
)

/** A salary file to read. */
export const FileRows = ({ file, nothing = '暂无' }: { file: SalaryFile | undefined; nothing?: string | number }) => (
  <>
    <Heading>工资信息</Heading>
    <InfoRow label="基本工资数额">{money(file?.baseWage, nothing)}</InfoRow>
    <InfoRow label="加班小时工资">{money(file?.overTimePayPerHour, nothing)}</InfoRow>
    <InfoRow label="绩效工资类型">{file && categoryOf(file)}</InfoRow>
    <InfoRow label="特项附加扣除">{money(file?.specAdditionalDeduct, nothing)}</InfoRow>
    <PayParts record={file} nothing={nothing} />
  </>
)

/*
 * Works out an employee's payslip for one month and submits it. The salary file and the month's
 * figures are read separately, merged, overlaid with the typed amounts and given to payslip, whose
 * result is both shown and saved. The month in the inputs and the month loaded are kept apart: ask
 * brings the second in line with the first, and submit refuses while they differ.
 */
import { Fragment, useRef, useState } from 'react'
import {
  act,
  ActionButton,
  checkAgain,
  fieldsOf,
  Heading,
  InfoRow,
  Missing,
  Page,
  step,
  TextRow,
  together,
  useFields,
  useRows,
} from '../../components/kit'
import type { SalaryFile } from '../../records/payroll'
import { contributions, payslip } from '../../records/payslip'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPayrollRecords } from '../../services/operations/talent'
import { hideToast } from '../../services/toast'
import { queryMonth } from './month'
import { BonusShare, Funds } from './shared'
import { allowances, bonuses, centsOf, companyFunds, keysOf, money, monthsAhead, payMonth, yuan, yuanOf } from './pay'

/**
 * One list for filling the inputs, converting them and building the record, so a key added to
 * either group reaches all three.
 */
const typedAmounts = [...keysOf(bonuses), ...keysOf(allowances)]

/**
 * Copied into the record from the merged terms, not from the inputs.
 */
const funds = [...keysOf(companyFunds), ...contributions, 'specAdditionalDeduct'] as const

const pick = <R extends object, K extends keyof R>(record: R, keys: readonly K[]) =>
  Object.fromEntries(keys.map(key => [key, record[key]])) as Pick<R, K>

/** What a year ends with is paid with its December; as texts, for a 0 to be seen. */
const yearEnd = (terms: SalaryFile, month: number) => ({
  annualBonus: String(month === 12 ? yuan(terms.annualBonus) : 0),
  dividend: String(month === 12 ? yuan(terms.dividend) : 0),
})

export function NewPayroll({ params }: ScreenProps<'NewPayroll'>) {
  // Set once, so the proposed date stays put if the screen is open while a month turns.
  const [start] = useState(() => payMonth())
  const [when, setWhen] = useState({ ...start, isChosen: false })
  const files = useRows('salwel', { ID$eq: params.id })
  // The file passed in stands in until the fresh one has been read.
  const file = files.rows.at(0) ?? params
  const { employeeId, unitWageCat } = file
  const worked = useRows(queryMonth, { employeeId, unitWageCat: Number(unitWageCat ?? 0), ...when })
  const both = together([files, worked])
  const month = worked.rows.at(0)
  // The month's statistics come last and win over fields of the same name in the file.
  const terms = { ...file, ...month?.statistics }

  // Holds only what was typed, and is spread last below. A typed bonus thus survives a change of
  // month, while untouched amounts follow the newly read figures.
  const touched = useFields<Partial<Record<'year' | 'month' | (typeof typedAmounts)[number], number | string>>>({})
  const form = fieldsOf(
    {
      year: String(start.year),
      month: String(start.month),
      ...yuanOf(typedAmounts, terms),
      ...yearEnd(terms, when.month),
      ...touched.values,
    },
    touched.set,
  )
  const { values } = form
  // The inputs hold texts, hence Number: "03" matches 3.
  const isAsked = Number(values.year) === when.year && Number(values.month) === when.month
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined)
  /** Once a date is typed, the figures are those of its month. */
  const ask = () => {
    // submit calls this directly, so a timer still waiting from a blur is dropped.
    clearTimeout(leaving.current)
    const [year, ofYear] = [Number(values.year), Number(values.month)]
    // An empty month becomes 0, and 0 - 1 = -1 is not among 0 to 11; 6.5 fails likewise. Years run
    // from 2001 to 2099.
    const exists = Number.isInteger(year) && year > 2000 && year < 2100 && [...Array(12).keys()].includes(ofYear - 1)
    if (exists && !isAsked) {
      // what the former month lacks
      hideToast()
      setWhen({ year, month: ofYear, isChosen: true })
    }
    return exists
  }
  const date = {
    // who goes on from the year to the month has not chosen yet
    onFocus: () => clearTimeout(leaving.current),
    // The delay gives the other field time to take the focus and cancel the timer. Without it, a
    // new year would be asked for with the old month.
    onBlur: () => void (leaving.current = setTimeout(ask, 100)),
  }

  const typed = centsOf(typedAmounts, values)
  // Stays falsy until the typed amounts convert and the month is read; the rows that depend on it
  // are empty until then.
  const slip = typed && month && payslip({ ...terms, ...typed }, month, terms)
  // A returned text says why nothing was sent. The order matters: the date is settled before
  // messages name it, and month must exist before its fields are read.
  const submit = async () => {
    if (!ask()) return '请填写正确的工资年份和月份'
    // ask may just have called setWhen, but isAsked is still the value of this render. Submitting
    // therefore stops here, and the new month's figures can be seen first.
    if (!isAsked) return '工资月份已更改，请核对新的数据后再提交'
    if (monthsAhead(when) > 0) return `${when.year}年${when.month}月尚未开始，不能提交工资单`
    if (files.failed || !month || !slip) return '工资数据尚未读取完整，请稍后再提交'
    if (month.isPaid) return `该员工${when.year}年${when.month}月的工资单已经存在`
    // Negating the comparison also refuses NaN, which a missing figure would give.
    if (!(month.attendanceDays + month.holidays > 0)) return '未找到该月度应出勤信息！请确认！'
    const record = {
      salaryYear: when.year,
      salaryMonth: when.month,
      ...pick(terms, ['departmentId', 'employeeName', 'employeeId', 'baseWage']),
      ...pick(slip, ['overtimePay', 'attendanceDeduct', 'performanceWage']),
      ...typed,
      ...pick(terms, funds),
      ...pick(slip, ['individualIncomeTax', 'netPay']),
    }
    // Of the file only the fields that bear on pay are compared, including the amounts that filled
    // the inputs; of the month, every field.
    const paidBy = ['unitWageCat', 'overTimePayPerHour', 'baseWage', ...typedAmounts, ...funds] as const
    const answer = await act(
      `${terms.employeeName} ${when.year}年${when.month}月工资单`,
      [step(putPayrollRecords, record)],
      files.unchanged(...paidBy),
      // among these figures is whether there is a payslip by now
      worked.unchanged(...(Object.keys(month) as (keyof typeof month)[])),
    )
    return checkAgain(answer, both, '工资数据已更改，请核对后再提交')
  }

  // Asked only for the running month, where monthsAhead gives 0, and only if it has no payslip;
  // submit turns down later months and paid ones itself.
  const tooEarly = {
    title: `${when.year}年${when.month}月尚未结束`,
    message: '未到的日子将按缺勤扣减，提交后无法更改。是否仍要提交？',
  }
  // The casts let one function serve both groups of names. The share follows the performance bonus
  // alone, and only while the amounts convert.
  const inputs = (names: typeof bonuses | typeof allowances) =>
    keysOf(names as Record<(typeof typedAmounts)[number], string>).map(key => (
      <Fragment key={key}>
        <TextRow numeric label={`${(names as Record<string, string>)[key]} ¥`} {...form.text(key)} />
        {key === 'performanceBonus' && typed && <BonusShare of={typed} />}
      </Fragment>
    ))
  return (
    <Page
      buttons={
        <ActionButton
          title="提交工资单"
          isForm
          disabled={both.busy}
          act={submit}
          question={monthsAhead(when) === 0 && !month?.isPaid ? tooEarly : undefined}
          success="保存成功！"
          leave={() => navigate('SalWelMgn')}
        />
      }
    >
      <InfoRow label="所属部门">{terms.departmentName || '暂无'}</InfoRow>
      <InfoRow label="员工姓名">{terms.employeeName || '暂无'}</InfoRow>
      <Heading>发薪月份</Heading>
      <TextRow label="工资年份" numeric {...date} {...form.text('year')} />
      <TextRow label="工资月份" numeric {...date} {...form.text('month')} />
      <Missing {...both} />
      {month?.isPaid && (
        <InfoRow label="该月工资单" tone="red">
          已经存在
        </InfoRow>
      )}
      <Heading>工资统计</Heading>
      <InfoRow label="基本工资">{money(terms.baseWage)}</InfoRow>
      <InfoRow label="考勤扣减">{slip && money(slip.attendanceDeduct)}</InfoRow>
      <InfoRow label="加班工资 ">{slip && money(slip.overtimePay)}</InfoRow>
      <InfoRow label="绩效工资">{slip && money(slip.performanceWage)}</InfoRow>
      <Heading>奖金分红</Heading>
      {inputs(bonuses)}
      <Heading>津贴补贴</Heading>
      {inputs(allowances)}
      <Funds record={terms} />
      <Heading>实发工资</Heading>
      <InfoRow label="个人所得税">{slip && money(slip.individualIncomeTax)}</InfoRow>
      <InfoRow label="实发工资额">{slip && money(slip.netPay)}</InfoRow>
    </Page>
  )
}

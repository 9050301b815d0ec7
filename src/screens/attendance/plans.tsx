import { Cell, DeleteButton, Page, RecordCard, SaveButton, TextRow, useForm, WholeList } from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putYcq, queryYcq, removeYcq } from '../../services/operations/attendance'

const fromThisYear = () => ({ YEAR$ge: new Date().getFullYear(), YEAR$orderBy: 'ASC', MONTH$orderBy: 'ASC' }) as const

export const YcqTab = () => (
  <WholeList of={queryYcq} query={fromThisYear} reloadOn="refreshYcq" empty="暂无">
    {plan => (
      <RecordCard onPress={() => navigate('EditYcq', plan)}>
        <Cell label="年份" unit="  年">
          {plan.year}
        </Cell>
        <Cell label="出勤天数" unit="  天">
          {plan.attendanceDays}
        </Cell>
        <Cell label="月份" unit="  月">
          {plan.month}
        </Cell>
        <Cell label="假期天数" unit="  天">
          {plan.holidays}
        </Cell>
      </RecordCard>
    )}
  </WholeList>
)

export function EditYcq({ params: plan }: ScreenProps<'EditYcq'>) {
  const form = useForm(
    putYcq,
    { id: null, year: null, month: null, attendanceDays: null, holidays: null },
    plan,
    ({ year, month }) => `${year}年${month}月 出勤`,
  )
  /** A month without holidays is something else than one for which nobody has entered them. */
  const days = (name: 'attendanceDays' | 'holidays') => ({ ...form.text(name), value: String(form.values[name] ?? '') })
  const { year } = form.values
  // no list would ever show the plan of the year 26
  const save = () => (year && !/^\d{4}$/.test(String(year)) ? '“年份”应为四位数' : form.save())
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={plan}
            remove={({ ID$eq: id$eq }, shown) => removeYcq({ id$eq }, shown)}
            question={{ title: '提示', message: '删除后不可恢复，确认删除？', buttons: ['取消', '确定'] }}
            refreshes="refreshYcq"
            failure="删除失败！请重新尝试！"
          />
          <SaveButton title="保存" save={save} refreshes="refreshYcq" failure="保存失败！请重新尝试！" />
        </>
      }
    >
      <TextRow label="年份" numeric {...form.text('year')} />
      <TextRow label="月份" numeric {...form.text('month')} />
      <TextRow label="出勤天数" numeric unit="天" {...days('attendanceDays')} />
      <TextRow label="假期天数" numeric unit="天" {...days('holidays')} />
    </Page>
  )
}

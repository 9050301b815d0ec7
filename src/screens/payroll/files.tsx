/*
 * Shows a salary file with its payslips, and creates or edits one through a single form. The
 * groups table drives that form: it gives the headings, the labels and the keys of the amounts.
 * yuanOf converts those amounts for the inputs and centsOf converts them back on saving, so the
 * two must cover the same keys. The detail screen hands its file on to the edit form and to the
 * new payslip.
 */
import { Button } from '../../components/Button'
import {
  Heading,
  InfoRow,
  Missing,
  Page,
  PersonRow,
  PickRow,
  SaveButton,
  TextRow,
  useEditButton,
  useForm,
  useRows,
} from '../../components/kit'
import { choicesOf, labelOf } from '../../records/fields'
import { salaryStatuses, wageCategories, type SalaryFile } from '../../records/payroll'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putSalwel } from '../../services/operations/talent'
import { categoryOf, FileRows, useDepartments } from './shared'
import { allowances, bonuses, centsOf, companyFunds, keysOf, money, personalFunds, slipsOfYear, yuanOf } from './pay'

export function SalWelDetail({ params: file }: ScreenProps<'SalWelDetail'>) {
  useEditButton(() => navigate('EditSalWel', file))
  // Kept whole, because Missing takes the state of the reading and the list below takes its rows.
  const slips = useRows('payrollRecords', slipsOfYear(file.employeeId))
  return (
    <Page buttons={<Button title="生成月度工资账单" onPress={() => navigate('NewPayroll', file)} />}>
      <FileRows file={file} />
      <Heading>年度工资发放记录</Heading>
      <Missing {...slips} empty="暂无薪资记录" />
      {slips.rows.map(slip => (
        <InfoRow key={slip.id} label={`${slip.salaryYear ?? ''}年 ${slip.salaryMonth ?? ''}月`}>
          {money(slip.netPay)}
        </InfoRow>
      ))}
    </Page>
  )
}

/** The amounts of a file as its form heads and names them. */
const groups = [
  {
    title: '工资奖金',
    owner: '',
    names: { baseWage: '基本工资', overTimePayPerHour: '加班小时工资', ...bonuses },
  },
  {
    title: '津贴补贴',
    owner: '',
    names: { ...allowances, nightShiftAllowance: '夜班补贴', highTemperatureSubsidy: '高温补贴' },
  },
  {
    title: '五险一金（公司缴纳部分）',
    owner: '（公司）',
    names: { ...companyFunds, injuryInsuranceCom: '工商保险' },
  },
  { title: '五险一金（个人缴纳部分）', owner: '（个人）', names: personalFunds },
] as const
/**
 * An amount added to a group gets its input there and, through this list, its conversion both
 * ways.
 */
const amounts = groups.flatMap(({ names }) => keysOf(names))

/**
 * With a file this is an edit; without one it starts a new record with status 1 and wage category
 * 0.
 */
function SalaryForm({ file }: { file?: SalaryFile }) {
  // The empty record gives each amount a place among the defaults. For an existing file the
  // converted amounts are spread after it, or the inputs would show the stored figures
  // unconverted.
  const form = useForm(
    putSalwel,
    {
      id: null,
      departmentId: null,
      departmentName: null,
      employeeName: null,
      employeeId: null,
      status: 1,
      unitWageCat: 0,
      ...yuanOf(amounts, {}),
    },
    file && { ...file, ...yuanOf(amounts, file) },
  )
  // Category and status are compared with null below rather than tested for truth, since 0 is a
  // category of its own and even the default.
  const { departmentId, departmentName, employeeName, status, unitWageCat } = form.values
  const departments = useDepartments()
  // Only the changed amounts are converted back on saving. The search for a person is narrowed to
  // the department once one is chosen, and spans all of them before that. Picking a department or
  // a person sets name and id together, so that the two cannot drift apart.
  return (
    <Page
      buttons={
        <SaveButton
          save={() => form.save(centsOf(amounts, form.changes))}
          success="保存成功！"
          refreshes="refreshSalWel"
          leave={() => navigate('SalWelMgn')}
        />
      }
    >
      <PickRow
        label="所属部门"
        head="选择"
        chosen={departmentName}
        choices={departments.choices}
        from={departments.loading}
        onChange={({ id, orgName }) => form.set({ departmentId: id, departmentName: orgName })}
        empty="暂无部门信息"
      />
      <PersonRow
        label="员工姓名"
        chosen={employeeName}
        placeholder="输入姓名关键字"
        query={name => ({ REAL_NAME$like: name, ...(departmentId ? { DEPARTMENT_ID$eq: departmentId } : {}) })}
        onChange={({ realName, userId }) => form.set({ employeeName: realName, employeeId: userId })}
      />
      <PickRow
        label="薪资类别"
        head="选择"
        chosen={unitWageCat == null ? null : categoryOf({ unitWageCat: Number(unitWageCat) })}
        choices={choicesOf(wageCategories)}
        onChange={category => form.set({ unitWageCat: category })}
        empty=""
      />
      <PickRow
        label="薪资状态"
        head="选择"
        chosen={status == null ? null : labelOf(salaryStatuses, status, '正常')}
        choices={choicesOf(salaryStatuses)}
        onChange={code => form.set({ status: code })}
        empty=""
      />
      {groups.map(({ title, owner, names }) => [
        <Heading key={title}>{title}</Heading>,
        ...keysOf(names).map(key => (
          <TextRow
            key={key}
            numeric
            label={`${(names as Record<string, string>)[key]}${owner} ¥ (小数点后2位)`}
            {...form.text(key)}
          />
        )),
      ])}
    </Page>
  )
}

/**
 * No file is passed, so the id stays null.
 */
export const NewSalWel = () => <SalaryForm />
/**
 * The file comes from the detail screen as it was shown there, and its id goes into the form with
 * the other fields.
 */
export const EditSalWel = ({ params }: ScreenProps<'EditSalWel'>) => <SalaryForm file={params} />

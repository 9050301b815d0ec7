/*
 * Keeps the demands for competencies: a list to filter, a screen for one demand that can refuse
 * it, and a form for new ones. The detail screen works on the record handed over by the list and
 * looks up just the linked training plan. The form depends on the signed-in person, whose record
 * supplies the department name to save and the departmentId by which colleagues are fetched. Both
 * writes name refreshCompetencyDemand, the event the list reloads on.
 */
import {
  ActionButton,
  Cell,
  InfoRow,
  LoadedChoices,
  Loading,
  Page,
  PagedList,
  PanelRow,
  RadioRow,
  RecordCard,
  SaveButton,
  TextRow,
  toldApart,
  useAddButton,
  useFilter,
  useForm,
  useMe,
  useRows,
} from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { choicesOf, labelOf, sameId, type Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import { demandStatuses, demandStatusesInFilter, type CompetencyDemand as Demand } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putCompetencyDemand } from '../../services/operations/talent'
import { SubjectRows } from './subject'

/**
 * List and detail share this, so they word a status alike; one without a label gets the label at
 * index 4.
 */
const statusOf = ({ status }: Demand) => labelOf(demandStatuses, status, demandStatuses[4])

/** The competencies that people of the plant still have to acquire. */
export function CompetencyDemand() {
  const filter = useFilter('competencyDemand')
  useAddButton(() => navigate('NewCompetencyDemand'))
  return (
    <PagedList
      of="competencyDemand"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshCompetencyDemand"
      filter={filter}
      filterRows={
        <>
          <TextRow label="科目名称： " {...filter.text('DEMAND_SUBJECT$like')} />
          <TextRow label="目标等级： " numeric {...filter.text('DEMAND_LEVEL$eq')} />
          <RadioRow label="当前状态： " choices={choicesOf(demandStatusesInFilter)} {...filter.choice('STATUS$eq')} />
        </>
      }
    >
      {demand => (
        <RecordCard onPress={() => navigate('CompetencyDemandDetail', demand)}>
          <Cell label="部门">{demand.department}</Cell>
          <Cell label="姓名">{demand.employeeName}</Cell>
          <Cell label="状态">{statusOf(demand)}</Cell>
          <Cell label="类别">{demand.competencyCat}</Cell>
          <Cell label="科目">{demand.demandSubject}</Cell>
          <Cell label="目标" unit="级">
            {demand.demandLevel}
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function CompetencyDemandDetail({ params: demand }: ScreenProps<'CompetencyDemandDetail'>) {
  const { id, status } = demand
  // The || turns an empty id into null, so the query carries null when no plan is linked. Without
  // a row, plan is undefined and the course row is left out.
  const plan = useRows('trainingPlan', { ID$eq: demand.trainingProgramId || null }).rows.at(0)
  const leave = useGoBack()
  // The second argument carries the status this screen was opened with, beside the new status 2.
  const rejection = (
    <ActionButton
      title="拒绝"
      tone="danger"
      act={() => putCompetencyDemand({ id, status: 2 }, { status })}
      success="操作成功"
      failure="发送失败，请重新发送"
      refreshes="refreshCompetencyDemand"
      leave={leave}
    />
  )
  // Number makes '0' and 0 alike. It also turns null into 0, so a null status shows the button,
  // whereas undefined becomes NaN and hides it.
  return (
    <Page buttons={Number(status) === 0 && rejection}>
      <InfoRow label="部门">{demand.department}</InfoRow>
      <InfoRow label="姓名">{demand.employeeName}</InfoRow>
      <InfoRow label="类别">{demand.competencyCat}</InfoRow>
      <InfoRow label="科目">{demand.demandSubject}</InfoRow>
      <InfoRow label="目标" unit=" 级">
        {demand.demandLevel}
      </InfoRow>
      <InfoRow label="目的">{demand.purpose}</InfoRow>
      <InfoRow label="状态">{statusOf(demand)}</InfoRow>
      {!!demand.rejectReason && <InfoRow label="决绝理由">{demand.rejectReason}</InfoRow>}
      {plan && <InfoRow label="课程">《 {plan.courseName} 》</InfoRow>}
    </Page>
  )
}

/**
 * `of` and `from` belong together: `from` is the loading state of the person, and it counts for as
 * long as `of` is undefined. `value` is a user id, not the id of an employee row.
 */
interface ColleaguesProps {
  of: EmployeeRecord | undefined
  from: Loading
  value: Id | null | undefined
  onChange: (colleague: EmployeeRecord) => void
}

/** Everybody of a person's department. */
const Colleagues = ({ of, from, value, onChange }: ColleaguesProps) => {
  // A hook cannot be skipped, so while the person is unknown it is called with null as the
  // department.
  const colleagues = useRows('employee', { DEPARTMENT_ID$eq: of?.departmentId ?? null })
  // Until the person is there, his loading state is shown instead of that of a query without a
  // department. The chosen value is looked up as a row by user id, because the choices are rows
  // too and the form keeps just the id.
  return (
    <LoadedChoices
      from={of ? colleagues : from}
      // all of them are of one department
      choices={toldApart(colleagues.rows, 'realName', 'mobile')}
      value={colleagues.rows.find(({ userId }) => sameId(userId, value))}
      onChange={onChange}
      empty="暂无数据"
    />
  )
}

/** For somebody of the own department. */
export function NewCompetencyDemand() {
  // `own` is what useMe returns besides the record, and Colleagues takes it as its loading state.
  const { me, ...own } = useMe()
  // department stays null in the form and is added on saving, since the person's record may arrive
  // after the form was made.
  const form = useForm(putCompetencyDemand, {
    department: null,
    employeeName: null,
    employeeId: null,
    competencyCat: null,
    demandSubject: null,
    demandLevel: null,
    purpose: null,
  })
  const { values } = form
  const department = me?.departmentName
  // Until that record is there, save returns undefined without calling form.save.
  return (
    <Page
      buttons={
        <SaveButton
          save={() => (me ? form.save({ department }) : undefined)}
          refreshes="refreshCompetencyDemand"
          failure="发送失败，请重新发送"
        />
      }
    >
      <InfoRow label="部门">{department}</InfoRow>
      <PanelRow label="姓名" chosen={values.employeeName}>
        {close => (
          <Colleagues
            of={me}
            from={own}
            value={values.employeeId}
            onChange={({ userId, realName }) => {
              // Id and name are set in one call, so the name in the panel and the id that gets
              // saved stay together.
              form.set({ employeeId: userId, employeeName: realName })
              close()
            }}
          />
        )}
      </PanelRow>
      <SubjectRows
        category={values.competencyCat}
        subject={values.demandSubject}
        onChange={(competencyCat, demandSubject) => form.set({ competencyCat, demandSubject })}
      />
      <TextRow label="目标" numeric unit="级" {...form.text('demandLevel')} />
      <TextRow label="目的" multiline {...form.text('purpose')} />
    </Page>
  )
}

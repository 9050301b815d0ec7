/*
 * Lists the training plans and shows one with its course and its trainees. The list hands the
 * pressed plan on as params, and the detail uses that record for the plan's own rows. It loads the
 * course by the plan's `courseId` and the trainees by the plan's key, as two separate lists.
 * Creating and editing happen on other screens, whose events bring the list and the trainees up to
 * date.
 */
import { CardText } from '../../components/cards/CardText'
import {
  Heading,
  InfoRow,
  Missing,
  Page,
  PagedList,
  RadioRow,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useRows,
} from '../../components/kit'
import { choicesOf, labelOf } from '../../records/fields'
import { programmeStatuses, programmeStatusesInFilter } from '../../records/talent'
import { formatDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { CourseRows } from './courses'
import { PlanCard } from './PlanCard'
import { levelOf } from './trainees'

export function TrainingPlan() {
  // Starts without conditions of its own, so plans of every status are listed until somebody
  // filters.
  const filter = useFilter('trainingPlan')
  useAddButton(() => navigate('NewTrainingPlan'))
  return (
    <PagedList
      of="trainingPlan"
      rowHeight={120}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshTrainingPlan"
      filter={filter}
      filterRows={
        <>
          <TextRow label="课程名称： " {...filter.text('COURSE_NAME$like')} />
          <RadioRow
            label="当前状态： "
            choices={choicesOf(programmeStatusesInFilter)}
            {...filter.choice('STATUS$eq')}
          />
        </>
      }
    >
      {plan => (
        <PlanCard plan={plan} note={plan.courseInstructor} onPress={() => navigate('TrainingPlanDetail', plan)}>
          <CardText label="开始时间">{formatDate(plan.start)}</CardText>
          <CardText label="结束时间">{formatDate(plan.end)}</CardText>
          <CardText label="课程状态">{labelOf(programmeStatuses, plan.status)}</CardText>
        </PlanCard>
      )}
    </PagedList>
  )
}

export function TrainingPlanDetail({ params: plan }: ScreenProps<'TrainingPlanDetail'>) {
  // A plan without a course asks with an explicit null. If no course is found, `rows.at(0)` below
  // is undefined, which CourseRows accepts: it then draws its labels with no values.
  const courses = useRows('curriculumPool', { ID$eq: plan.courseId ?? null })
  // A demand points to its plan, not the other way round, so the trainees are those whose demand
  // carries this plan's key. Inviting and moving out raise the event given here.
  const trainees = useRows('competencyDemand', { TRAINING_PROGRAM_ID$eq: plan.id }, 'refreshCompetencyDemand')
  useEditButton(() => navigate('EditTrainingPlan', plan))
  // Pulling down waits for both lists. The plan itself isn't read again; its name, period and
  // status stay those of the params.
  return (
    <Page onRefresh={() => Promise.all([courses.load(), trainees.load()])}>
      <InfoRow label="课程名称">{plan.courseName}</InfoRow>
      <InfoRow label="培训讲师">{plan.courseInstructor}</InfoRow>
      <InfoRow label="起始日期">{formatDate(plan.start)}</InfoRow>
      <InfoRow label="结束日期">{formatDate(plan.end)}</InfoRow>
      <Missing {...courses} />
      <CourseRows course={courses.rows.at(0)} />
      <InfoRow label="状态">{labelOf(programmeStatuses, plan.status)}</InfoRow>
      <Heading>学员名单</Heading>
      <Missing {...trainees} empty="暂无数据" />
      {trainees.rows.map(trainee => (
        <InfoRow key={trainee.id} label={trainee.employeeName ?? ''}>
          {levelOf(trainee)}
        </InfoRow>
      ))}
    </Page>
  )
}

/*
 * Shows the courses of the pool and lets them be offered and changed. A record travels from screen
 * to screen as navigation params: the card hands it to the detail, and the detail hands the same
 * one to the edit form, without a request in between. Both forms store through the same operation
 * and share one set of input rows, into which the edit form slips a row for the lecturer. Storing
 * a change raises the event on which the paged list reloads. The rows on length and content also
 * serve the detail of a training plan.
 */
import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import {
  InfoRow,
  Page,
  PagedList,
  RadioRow,
  readMe,
  RecordCard,
  Row,
  SaveButton,
  TextRow,
  useEditButton,
  useFilter,
  useForm,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { choicesOf, labelOf } from '../../records/fields'
import { curriculumStatuses, type Curriculum } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putCurriculumPool } from '../../services/operations/talent'

/** What a course in the pool can be; before that it waits for its certification. */
const certified = choicesOf(curriculumStatuses).filter(({ value }) => value > 0)

/** All courses that were certified; a search finds the others too. */
export function CurriculumMgn() {
  // The query of the list below asks for statuses from 1 up, while the filter starts from -1. That
  // wider bound is what lets a search reach a course with status 0, the status NewCurriculum
  // stores.
  const filter = useFilter('curriculumPool', { STATUS$ge: -1 })
  return (
    <PagedList
      of="curriculumPool"
      headHeight={40}
      rowHeight={60}
      query={{ GMT_CREAT$orderBy: 'DESC', STATUS$ge: 1 }}
      reloadOn="refreshCurriculum"
      filter={filter}
      filterRows={
        <>
          <TextRow label="课程名称： " {...filter.text('COURSE_TITLE$like')} />
          <TextRow label="导师姓名： " {...filter.text('LECTURER$like')} />
          <RadioRow label="当前状态： " choices={certified} {...filter.choice('STATUS$eq')} />
        </>
      }
    >
      {course => <CurriculumCard info={course} />}
    </PagedList>
  )
}

/**
 * The whole record goes along as params, so the detail can draw at once from what the list has
 * loaded.
 */
export const CurriculumCard = ({ info }: { info: Curriculum }) => (
  <RecordCard onPress={() => navigate('CurriculumDetail', info)}>
    <View style={styles.course}>
      <CardText label="课程">{info.courseTitle}</CardText>
      <CardText label="目标">{info.courseGoal}</CardText>
    </View>
    <View style={styles.lecturer}>
      <CardText label="导师">{info.lecturer}</CardText>
      <CardText label="时长">{info.courseDuration}分钟 </CardText>
    </View>
  </RecordCard>
)

/**
 * Draws from the params alone, so it shows the course as it was when its card was pressed. The
 * opening condition is passed as a child because CourseRows puts its children between the figures
 * and the long texts.
 */
export function CurriculumDetail({ params }: ScreenProps<'CurriculumDetail'>) {
  useEditButton(() => navigate('EditCurriculum', params))
  return (
    <Page>
      <InfoRow label="课程名称">{params.courseTitle}</InfoRow>
      <InfoRow label="培训讲师">{params.lecturer}</InfoRow>
      <CourseRows course={params}>
        <InfoRow label="开课条件">{params.openPremise}</InfoRow>
      </CourseRows>
      <InfoRow label="课程状态">{labelOf(curriculumStatuses, params.status)}</InfoRow>
    </Page>
  )
}

/** How long a course is and what it is about. */
export const CourseRows = ({ course, children }: { course: Curriculum | undefined; children?: ReactNode }) => (
  <>
    <InfoRow label="课程总时" unit="分钟">
      {course?.courseDuration}
    </InfoRow>
    <InfoRow label="课程节数" unit=" 节">
      {course?.totalLectures}
    </InfoRow>
    {children}
    <Paragraph label="课程简介">{course?.courseInterface}</Paragraph>
    <Paragraph label="课程目标">{course?.courseGoal}</Paragraph>
  </>
)

/**
 * The label stands above the text here, not beside it, since these texts may run over many lines.
 */
const Paragraph = ({ label, children }: { label: string; children: ReactNode }) => (
  <Row label={label} stacked>
    <Text selectable style={styles.text}>
      {children}
    </Text>
  </Row>
)

/**
 * The keys are also the names that CourseFields may ask for, through `keyof typeof blank`. A
 * further input therefore needs its key here first, and both forms then get it.
 */
const blank = {
  courseTitle: null,
  courseDuration: null,
  openPremise: null,
  totalLectures: null,
  courseInterface: null,
  courseGoal: null,
}

/** A lecturer offers a course, which then waits to be certified. */
export function NewCurriculum() {
  const form = useForm(putCurriculumPool, blank)
  // The lecturer is whoever is signed in at the moment of saving. If readMe yields nobody, that
  // empty result is returned and nothing is stored. Status 0 keeps the new course below the bound
  // of 1 in the query of CurriculumMgn.
  const save = async () => {
    const me = await readMe()
    return me && form.save({ lecturer: me.realName, lecturerId: me.userId, status: 0, isStar: 0 })
  }
  return (
    <Page
      buttons={
        <SaveButton
          save={save}
          success="发送成功"
          failure="保存失败，请重新发送"
          leave={() => navigate('InstructorPlatform')}
        />
      }
    >
      <CourseFields text={form.text} />
    </Page>
  )
}

export function EditCurriculum({ params }: ScreenProps<'EditCurriculum'>) {
  // Besides the shared fields this form carries the key, the lecturer and the status. A new course
  // has no key yet and gets the other two only when it is saved.
  const form = useForm(putCurriculumPool, { id: null, lecturer: null, status: null, ...blank }, params)
  // Judged by the record as it was opened. A status of 2 shows the choice of statuses; 0, null
  // (which Number turns into 0) and undefined (NaN) hide it, so a course that still waits can't be
  // certified from here.
  const isCertified = Number(params.status) > 0
  return (
    <Page
      buttons={
        <SaveButton
          save={form.save}
          refreshes="refreshCurriculum"
          success="发送成功"
          failure="保存失败，请重新发送"
          leave={() => navigate('CurriculumMgn')}
        />
      }
    >
      <CourseFields text={form.text}>
        <TextRow label="培训讲师" {...form.text('lecturer')} />
      </CourseFields>
      {isCertified && <RadioRow label="课程状态" choices={certified} {...form.choice('status')} />}
    </Page>
  )
}

interface CourseFieldsProps {
  /**
   * Asks for no more than the names in `blank`, so the edit form fits as well, although its own
   * `text` knows further fields.
   */
  text: (name: keyof typeof blank) => Pick<ComponentProps<typeof TextRow>, 'value' | 'onChangeText'>
  /** Stands below the name. */
  children?: ReactNode
}

const CourseFields = ({ text, children }: CourseFieldsProps) => (
  <>
    <TextRow label="课程名称" {...text('courseTitle')} />
    {children}
    <TextRow label="课程总时" numeric unit="分钟" {...text('courseDuration')} />
    <TextRow label="开课条件" {...text('openPremise')} />
    <TextRow label="课程节数" numeric unit="节" {...text('totalLectures')} />
    <TextRow label="课程简介" multiline {...text('courseInterface')} />
    <TextRow label="课程目标" multiline {...text('courseGoal')} />
  </>
)

/**
 * The two widths of the card add up to 100%, so the space between the columns has to come from
 * padding inside the left one; a margin would push the right one out.
 */
const styles = StyleSheet.create({
  course: { width: '62%', paddingRight: 8, gap: 3 },
  lecturer: { width: '38%', gap: 3 },
  text: { flex: 1, paddingBottom: 8, fontSize: sizes.text, lineHeight: 22, color: colors.text },
})

/*
 * Sets up a training plan, invites people to it and changes it later. A new plan is stored first,
 * because the invitations need its key; only then does control pass to the screen where trainees
 * are chosen. In the edit screen the period waits for the save button, while adding or moving out
 * a trainee is sent at once. Both ways of inviting use the same search and the same `invite`, and
 * they raise the same events, so that the lists of plans and trainees load again.
 */
import { useState } from 'react'
import {
  AddLink,
  called,
  DateRow,
  Heading,
  Missing,
  OpenRow,
  Page,
  Panel,
  Row,
  SaveButton,
  SearchRow,
  useForm,
  useRows,
  useSubmit,
} from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { TextButton } from '../../components/TextButton'
import { colors } from '../../components/theme'
import { readRecord } from '../../models'
import type { Id } from '../../records/fields'
import type { CompetencyDemand } from '../../records/talent'
import type { Answer } from '../../services/api'
import { endOfDay, formatDate, type Moment } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putCompetencyDemand, putTrainingPlan, queryCurriculumPool } from '../../services/operations/talent'
import { DemandSearch, invite, levelOf } from './trainees'

const failure = '保存失败，请检查网络！'
const toList = () => navigate('TrainingPlan')

/**
 * The key has a wider type than null because it is set into the form after the first save; the
 * compiler would otherwise take it for a field that can only be null.
 */
const blank = {
  id: null as Id | null,
  courseName: null,
  courseId: null,
  courseInstructor: null,
  start: null,
  end: null,
  courseImage: null,
}

/** Runs a course of the pool once; whom for is chosen next. */
export function NewTrainingPlan() {
  const form = useForm(putTrainingPlan, blank)
  const { courseName, start, end, courseImage } = form.values
  // Takes the key that the form already holds before the one in the answer. On the first save the
  // form has none and `savedId` counts; after a return from the invitations the form has it, and
  // the same plan is stored again.
  const leave = ({ savedId }: Answer) => {
    const id = form.values.id ?? savedId
    // Without a key there is no plan to invite to, so the way leads back to the list.
    if (!id) return toList()
    // whoever comes back from the invitations changes this plan and does not set up a second one
    form.set({ id })
    navigate('InviteTrainees', { trainingProgramId: id })
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="保存"
          save={form.save}
          refreshes="refreshTrainingPlan"
          success="保存成功！"
          failure={failure}
          leave={leave}
        />
      }
    >
      <SearchRow
        label="课程名称"
        chosen={courseName}
        placeholder="科目名称关键字"
        // a plan may be made while its course still waits for its certification
        search={keyword => queryCurriculumPool({ COURSE_TITLE$like: keyword })}
        choices={rows =>
          called(
            rows,
            ({ courseTitle, lecturer, courseGoal, openPremise }) =>
              `${courseTitle ?? ''} - ${lecturer ?? ''}\n课程目标：${courseGoal ?? ''}\n开课条件：${openPremise ?? ''}`,
          )
        }
        onChange={({ id, courseTitle, lecturer }) =>
          form.set({ courseId: id, courseName: courseTitle, courseInstructor: lecturer })
        }
      />
      <PeriodRow start={start} end={end} onChange={form.set} onCancel={() => form.set({ start: null, end: null })} />
      <Row label="上传图片" stacked>
        <PictureStrip
          pictures={courseImage ? [courseImage] : []}
          onChange={([picture = null]) => form.set({ courseImage: picture })}
          folder="Training"
          max={1}
          size={60}
        />
      </Row>
    </Page>
  )
}

interface PeriodRowProps {
  start: Moment | null | undefined
  end: Moment | null | undefined
  /**
   * Reports one end at a time, as a patch that `form.set` can take as it is. The other end keeps
   * its value.
   */
  onChange: (day: { start: string } | { end: string }) => void
  /**
   * Where this is left out, cancelling only closes the panel and the days picked so far stay with
   * the owner.
   */
  onCancel?: () => void
}

/** From the morning of the first day to the evening of the last one. */
const PeriodRow = ({ start, end, onChange, onCancel }: PeriodRowProps) => {
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  // A day reaches the owner as soon as it is picked, not on confirming. Cancelling therefore has
  // to be undone by the owner, who in a new plan clears both ends.
  const cancel = () => {
    onCancel?.()
    close()
  }
  // The row shows a period only once both ends are set. With a start alone, `start && end` is
  // empty and the row counts as not chosen yet.
  return (
    <>
      <OpenRow
        label="时间区间"
        chosen={start && end && `${formatDate(start)} 至 ${formatDate(end)}`}
        onPress={() => setOpen(true)}
      />
      <Panel visible={isOpen} title="选择时间" confirm="完成" onClose={close} onCancel={cancel}>
        <DateRow
          label="起始日期"
          unchosen="请选择起始日期"
          value={start}
          onChange={day => onChange({ start: day.toISOString() })}
        />
        <DateRow
          label="末尾日期"
          unchosen="请选择末尾日期"
          value={end}
          onChange={day => onChange({ end: endOfDay(day).toISOString() })}
        />
      </Panel>
    </>
  )
}

/**
 * An invitation changes the plan as well as the demand. The list of plans reloads on the first
 * event, the trainees in the plan's detail on the second.
 */
const invited = ['refreshTrainingPlan', 'refreshCompetencyDemand'] as const

export function InviteTrainees({ params }: ScreenProps<'InviteTrainees'>) {
  // Kept here and not in the search, because the button needs it too: it stays disabled until
  // somebody is chosen, so `invite` isn't called with an empty list.
  const [chosen, setChosen] = useState<readonly CompetencyDemand[]>([])
  return (
    <Page
      buttons={
        <SaveButton
          disabled={chosen.length === 0}
          save={() => invite(params.trainingProgramId, chosen)}
          refreshes={invited}
          failure={failure}
          leave={toList}
        />
      }
    >
      <DemandSearch chosen={chosen} onChange={setChosen} />
    </Page>
  )
}

export function EditTrainingPlan({ params: plan }: ScreenProps<'EditTrainingPlan'>) {
  // Only the period can be changed here, so the form holds just that and the key; the course and
  // the picture stay out of what is sent.
  const form = useForm(putTrainingPlan, { id: null, start: null, end: null }, plan)
  // No event is given for reloading, which is why `add` and `moveOut` load the list themselves.
  const trainees = useRows('competencyDemand', { TRAINING_PROGRAM_ID$eq: plan.id })
  const [isOpen, setOpen] = useState(false)
  const [chosen, setChosen] = useState<readonly CompetencyDemand[]>([])
  const submit = useSubmit()
  const close = () => setOpen(false)
  // If the invitation doesn't go through, this stops before anything is cleared: the panel stays
  // open with the same people chosen, ready for another try. The selection is emptied only after
  // success, so the next opening starts afresh.
  const add = async () => {
    if (!(await submit(() => invite(plan.id, chosen), { refreshes: invited, failure }))) return
    setChosen([])
    close()
    await trainees.load()
  }
  const moveOut = async (trainee: CompetencyDemand) => {
    const { id, trainingProgramId } = trainee
    const question = { title: '删除操作', message: '删除后不可恢复，确认删除？', buttons: ['取消', '确定'] }
    // Reads the demand again just before changing it, since the row on screen may be older than
    // the trainee's latest status.
    const remove = async () => {
      const now = await readRecord('competencyDemand', trainee)
      // Without a fresh record the status to keep is unknown, so nothing is sent.
      if (!now) return undefined
      const { status } = now
      // who has learned it by now is not to learn it again
      const isMet = Number(status) === 3
      // A demand with status 3 keeps it. With another status, say 1, it goes back to 0, the status
      // DemandSearch looks for, so the person can be found and invited again.
      return putCompetencyDemand({ id, trainingProgramId: '', status: isMet ? 3 : 0 }, { status, trainingProgramId })
    }
    await submit(remove, { question, refreshes: invited, failure: '删除失败，请重新提交' })
    // Runs whatever `submit` answered, so the list follows what is stored even after a failed
    // attempt.
    await trainees.load()
  }
  return (
    <Page
      buttons={
        <SaveButton title="保存" save={form.save} refreshes="refreshTrainingPlan" failure={failure} leave={toList} />
      }
    >
      <PeriodRow {...form.values} onChange={form.set} />
      <Heading>学员名单编辑</Heading>
      <Missing {...trainees} empty="暂无数据" />
      {trainees.rows.map(trainee => (
        <Row key={trainee.id} label={`${trainee.employeeName ?? ''}  ${levelOf(trainee)}`}>
          <TextButton title="移出" color={colors.red} onPress={() => moveOut(trainee)} />
        </Row>
      ))}
      <AddLink title="添加成员" onPress={() => setOpen(true)} />
      <Panel visible={isOpen} title="添加成员" confirm="完成" onClose={close} onCancel={close} onConfirm={add}>
        <DemandSearch inPanel chosen={chosen} onChange={setChosen} />
      </Panel>
    </Page>
  )
}

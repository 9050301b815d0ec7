import { useState } from 'react'
import { saveOnce } from '../../components/saving/bookings'
import {
  DateRow,
  Heading,
  Missing,
  Panel,
  readMe,
  TextRow,
  useForm,
  useSubmit,
  type Loading,
} from '../../components/kit'
import { useSlice } from '../../models'
import type { Id } from '../../records/fields'
import type { CompetencyDemand, TrainingProgramme } from '../../records/talent'
import { succeeded } from '../../services/api'
import { endOfDay } from '../../services/dates'
import { refresh } from '../../services/events'
import { putTaskByBatch } from '../../services/operations/kaizen'
import { putKaizenMeeting, putMeetingRecordByBatch } from '../../services/operations/meetings'
import { putTrainingPlan } from '../../services/operations/talent'
import { TraineeChecks } from './trainees'

interface FormProps {
  visible: boolean
  plan: TrainingProgramme
  trainees: Loading & { rows: readonly CompetencyDemand[] }
  /** Both forms go to the same people: who is invited to a session gets its task next. */
  chosen: readonly CompetencyDemand[]
  onChange: (chosen: readonly CompetencyDemand[]) => void
  onSaved: () => unknown
  onClose: () => void
}

/** Each of them once, however much he is to learn. */
const peopleOf = (demands: readonly CompetencyDemand[]) => [
  ...new Map(
    demands.map(({ employeeId, employeeName }) => [String(employeeId), { employeeId, employeeName }]),
  ).values(),
]

const Receivers = ({ trainees, chosen, onChange }: FormProps) => (
  <>
    <Heading>选择任务接受人</Heading>
    <Missing {...trainees} empty="暂无数据" />
    <TraineeChecks trainees={trainees.rows} chosen={chosen} onChange={onChange} />
  </>
)

const hourAfter = (moment: Date) => new Date(moment.getTime() + 3_600_000)

/** A training at a machine or wherever else no room has to be booked. */
export function MeetingForm(props: FormProps) {
  const { visible, plan, chosen, onSaved, onClose } = props
  const form = useForm(putKaizenMeeting, { meetingTopic: '', meetingRoom: '' })
  const [start, setStart] = useState(() => new Date())
  const [end, setEnd] = useState(() => hourAfter(start))
  const [isBegun, setBegun] = useState(Number(plan.status) !== 0)
  const submit = useSubmit()
  const begin = (moment: Date) => {
    setStart(moment)
    if (end <= moment) setEnd(hourAfter(moment))
  }

  const save = async () => {
    let meetingId: Id | undefined
    const create = async () => {
      const me = await readMe()
      if (!me) return undefined
      const answer = await form.save({
        kaizenId: plan.id,
        invitor: me.realName,
        invitorId: me.userId,
        meetingStart: start.toISOString(),
        meetingEnd: end.toISOString(),
        status: 1,
      })
      meetingId = answer?.savedId
      return answer
    }
    const texts = { success: '创建成功,正在发出会议邀请！', failure: '创建失败，请重新发送！' }
    if (!(await submit(create, { ...texts, refreshes: 'refreshMeeting' }))) return
    const invitees = JSON.stringify(peopleOf(chosen))
    await submit(() => (meetingId ? putMeetingRecordByBatch({ meetingId, invitees }) : undefined), {
      success: chosen.length ? '邀请成功！' : '未选择学员，可以通过“通知参会人”按钮邀请',
      failure: '邀请失败，可以通过“通知参会人”按钮重新邀请！',
      refreshes: 'refreshMeeting',
    })
    if (!isBegun && succeeded(await putTrainingPlan({ id: plan.id, status: 1 }, { status: plan.status }))) {
      setBegun(true)
      refresh('refreshTrainingPlan')
    }
    form.clear()
    onClose()
    await onSaved()
  }
  return (
    <Panel visible={visible} title="新建会议" onClose={onClose} onConfirm={save}>
      <TextRow label="培训标题" multiline maxLength={60} {...form.text('meetingTopic')} />
      <TextRow label="培训地点" multiline maxLength={60} {...form.text('meetingRoom')} />
      <DateRow label="开始时间" mode="datetime" value={start} onChange={begin} />
      <DateRow label="至" mode="datetime" value={end} onChange={setEnd} />
      <Receivers {...props} />
    </Panel>
  )
}

/** The same task for several trainees. */
export function TaskForm(props: FormProps) {
  const { visible, plan, chosen, onSaved, onClose } = props
  const { userId } = useSlice('login')
  const [action, setAction] = useState('')
  // a day is shown and picked, and counts to its end: who hands in that evening is in time
  const [deadline, setDeadline] = useState(() => endOfDay(Date.now()))
  const submit = useSubmit()

  const save = async () => {
    const people = peopleOf(chosen)
    const task = {
      kaizenId: plan.id,
      pmId: userId,
      deadline: deadline.getTime(),
      owners: JSON.stringify(people),
      action,
    }
    const names = { KAIZEN_ID$eq: plan.id, PM_ID$eq: userId }
    const store = () =>
      people.length === 0 ? '请选择任务接受人' : saveOnce(putTaskByBatch, { ...task, issueDate: Date.now() }, names)
    const texts = { success: '保存成功！', failure: '保存失败，请检查网络，重新发送！' }
    if (!(await submit(store, { ...texts, refreshes: 'refreshTask' }))) return
    setAction('')
    onClose()
    await onSaved()
  }
  return (
    <Panel visible={visible} title="新建任务" onClose={onClose} onConfirm={save}>
      <TextRow label="任务描述" multiline maxLength={60} value={action} onChangeText={setAction} />
      <DateRow label="填写完成日期" value={deadline} onChange={day => setDeadline(endOfDay(day))} />
      <Receivers {...props} />
    </Panel>
  )
}

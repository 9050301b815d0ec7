import { useState } from 'react'
import {
  act,
  DateRow,
  Heading,
  type Loading,
  Missing,
  onlyIf,
  Panel,
  readMe,
  savedBy,
  saveOnce,
  step,
  still,
  TextRow,
  useFields,
  useSubmit,
} from '../../components/kit'
import { useDeadline, useNow } from '../../components/useNow'
import { readRecord, useSlice } from '../../models'
import type { CompetencyDemand, TrainingProgramme } from '../../records/talent'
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
  const form = useFields({ meetingTopic: '', meetingRoom: '' })
  const now = useNow()
  const [picked, pick] = useState<{ start?: Date; end?: Date }>({})
  const start = picked.start ?? new Date(now)
  const end = picked.end ?? hourAfter(start)
  const submit = useSubmit()

  const create = async () => {
    const [me, planNow] = await Promise.all([readMe(), readRecord('trainingPlan', plan)])
    if (!me || !planNow) return undefined
    const meeting = step(putKaizenMeeting, {
      ...form.values,
      kaizenId: plan.id,
      invitor: me.realName,
      invitorId: me.userId,
      meetingStart: start.toISOString(),
      meetingEnd: end.toISOString(),
      status: 1,
    })
    const invitation = step(putMeetingRecordByBatch, {
      meetingId: savedBy(0),
      invitees: JSON.stringify(peopleOf(chosen)),
    })
    const beginning = step(putTrainingPlan, { id: plan.id, status: 1 })
    const isSamePlan = still('trainingPlan', { ID$eq: plan.id }, [planNow], 'status')
    return act(`培训 ${form.values.meetingTopic}`, [
      // its hours go on by themselves until somebody picks them: a minute later it is still the same one
      meeting && { ...meeting, about: [plan.id, form.values, picked], said: '创建成功,正在发出会议邀请！' },
      invitation && { ...invitation, refusal: '邀请失败，可以通过“通知参会人”按钮重新邀请！' },
      // its first session begins the plan
      ...(Number(planNow.status) === 0 ? onlyIf(isSamePlan, beginning && { ...beginning, refusal: '' }) : []),
    ])
  }
  const begin = (moment: Date) =>
    pick({ start: moment, end: picked.end && picked.end > moment ? picked.end : undefined })
  const save = async () => {
    const answer = await submit(create, {
      success: chosen.length ? '邀请成功！' : '未选择学员，可以通过“通知参会人”按钮邀请',
      failure: '创建失败，请重新发送！',
      refreshes: ['refreshMeeting', 'refreshTrainingPlan'],
    })
    if (!answer) return
    form.clear()
    pick({})
    onClose()
    await onSaved()
  }
  return (
    <Panel visible={visible} title="新建会议" onClose={onClose} onConfirm={save}>
      <TextRow label="培训标题" multiline maxLength={60} {...form.text('meetingTopic')} />
      <TextRow label="培训地点" multiline maxLength={60} {...form.text('meetingRoom')} />
      <DateRow label="开始时间" mode="datetime" value={start} onChange={begin} />
      <DateRow label="至" mode="datetime" value={end} onChange={moment => pick({ start, end: moment })} />
      <Receivers {...props} />
    </Panel>
  )
}

/** The same task for several trainees. */
export function TaskForm(props: FormProps) {
  const { visible, plan, chosen, onSaved, onClose } = props
  const { userId } = useSlice('login')
  const [action, setAction] = useState('')
  const [deadline, setDeadline] = useDeadline()
  const submit = useSubmit()

  const create = () => {
    const people = peopleOf(chosen)
    if (!people.length) return '请选择任务接受人'
    const task = { kaizenId: plan.id, pmId: userId, issueDate: Date.now(), deadline: deadline.getTime() }
    return saveOnce(putTaskByBatch, { ...task, owners: JSON.stringify(people), action })
  }
  const save = async () => {
    const texts = { success: '保存成功！', failure: '保存失败，请检查网络，重新发送！' }
    if (!(await submit(create, { ...texts, refreshes: 'refreshTask' }))) return
    setAction('')
    onClose()
    await onSaved()
  }
  return (
    <Panel visible={visible} title="新建任务" onClose={onClose} onConfirm={save}>
      <TextRow label="任务描述" multiline maxLength={60} value={action} onChangeText={setAction} />
      <DateRow label="填写完成日期" value={deadline} onChange={setDeadline} />
      <Receivers {...props} />
    </Panel>
  )
}

import type { ComponentProps, ReactNode } from 'react'
import { ask } from '../../components/ask'
import { Button } from '../../components/Button'
import { MeetingCard } from '../../components/cards/MeetingCard'
import { TaskCard } from '../../components/cards/TaskCard'
import { IconButton } from '../../components/IconButton'
import { ActionButton, InfoRow, Page, Section, useRows, useSubmit, type Loading } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { Swiper } from '../../components/Swiper'
import { colors } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { KaizenProject } from '../../records/kaizen'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizen, putTask } from '../../services/operations/kaizen'
import { cancelMeeting } from '../../services/operations/meetings'
import { Missing, Title } from './parts'
import { allSaved, stages, StageStrip } from './stages'

/** The desk of whoever leads a project made from a finding. */
export function EditKaizen({ params: { id } }: ScreenProps<'EditKaizen'>) {
  const projects = useRows('oneKaizen', { ID$eq: id }, 'refreshMyKaizen')
  const records = useRows('project', { KAIZEN_ID$eq: id })
  const [[project], [record]] = [projects.rows, records.rows]
  const currentStage = Number(project?.currentStage ?? 0)
  const texts = { success: '操纵成功', failure: '操作失败，请重新尝试' }
  return (
    <Board
      id={id}
      project={project}
      lists={[projects, records]}
      cancelled={texts}
      review={currentStage === allSaved ? texts : undefined}
    >
      <InfoRow label="项目发起人：">{record?.sponsor}</InfoRow>
      <InfoRow label="项目负责人：">{project?.pmName}</InfoRow>
      <Section title="项目报告">
        <Button
          title="编辑基本信息"
          tone="plain"
          disabled={!project || records.busy || records.failed}
          onPress={() => navigate('EditBasic', { ...project, stages: record })}
        />
        {project && (
          <StageStrip
            project={project}
            entry={(stage, isReached) => ({
              title: '点击编辑',
              open:
                record && (isReached || stage === stages[0])
                  ? () => navigate(stage.editor, { ...record, currentStage })
                  : undefined,
            })}
          />
        )}
      </Section>
    </Board>
  )
}

/** The same for a project that lives on its regular meetings. */
export function EditCI({ params: { id } }: ScreenProps<'EditCI'>) {
  const projects = useRows('oneKaizen', { ID$eq: id }, 'refreshMyKaizen')
  const [project] = projects.rows
  return (
    <Board
      id={id}
      project={project}
      lists={[projects]}
      cancelled={{ success: '操作成功', failure: '操作失败，请重新发送' }}
      review={{
        success: '提交成功！',
        failure: '提交失败，请重新提交',
        // the button is there from the first day on, and nothing takes the project back
        question: { title: '提示', message: '提交评审后例会将结束，是否确定提交？', buttons: ['取消', '确定'] },
      }}
    >
      <InfoRow label="项目负责人：">{project?.pmName}</InfoRow>
      <Section title="项目信息">
        <Button title="编辑基本信息" tone="plain" disabled={!project} onPress={() => navigate('NewCI', project)} />
      </Section>
    </Board>
  )
}

type Texts = Pick<ComponentProps<typeof ActionButton>, 'success' | 'failure' | 'question'>

interface BoardProps {
  id: Id | null | undefined
  project: KaizenProject | undefined
  /** What is read anew with the meetings and tasks. */
  lists: readonly (Loading & { rows: readonly unknown[] })[]
  /** What is said when a meeting was cancelled. */
  cancelled: Texts
  /** What is said when the project was submitted; without it there is nothing to submit yet. */
  review: Texts | undefined
  children: ReactNode
}

const isSure = async (message: string) => (await ask({ title: '提示', message, buttons: ['取消', '确定'] })) === 1

function Board({ id, project, lists, cancelled, review, children }: BoardProps) {
  const meetings = useRows('kaizenMeeting', { KAIZEN_ID$eq: id, STATUS$lt: 3 })
  const tasks = useRows('task', { KAIZEN_ID$eq: id })
  const reload = () => Promise.all([...lists, meetings, tasks].map(list => list.load()))
  // the screens that lie above change what is shown here
  useReturn(() => void reload())

  const submit = useSubmit()
  const cancel = async (meetingId: Id | null | undefined) => {
    if (!(await isSure('是否确定取消会议？'))) return
    if (await submit(() => cancelMeeting(meetingId), cancelled)) await meetings.load()
  }
  const suspend = async (taskId: Id | null | undefined) => {
    if (!(await isSure('是否确定中止任务？'))) return
    const texts = { success: '操作成功', failure: '操作失败，请重新尝试' }
    if (await submit(() => putTask({ id: taskId, taskStatus: 8 }), texts)) await tasks.load()
  }
  const canSubmit = review && Number(project?.status) === 1
  return (
    <Page
      onRefresh={reload}
      buttons={
        canSubmit && (
          <ActionButton
            title="提交评审"
            act={() => putKaizen({ id, status: 2 })}
            refreshes={['refreshMyKaizen', 'refreshKz']}
            {...review}
          />
        )
      }
    >
      <Title>{project?.title}</Title>
      {lists.map((list, index) => (
        <Missing key={index} {...list} />
      ))}
      <InfoRow label="项目总目标：">{project?.object}</InfoRow>
      {children}
      <Swiper
        title="会议管理"
        action={
          project && (
            <IconButton
              icon="plus"
              label="新建会议"
              color={colors.blue}
              onPress={() => navigate('NewMeeting', { kaizenId: id })}
            />
          )
        }
      >
        {meetings.rows.map(meeting => (
          <MeetingCard
            key={meeting.id}
            info={meeting}
            cancelMeeting={() => cancel(meeting.id)}
            inviteMeeting={() => navigate('InviteMeeting', meeting)}
            gradeMeeting={() => navigate('GradeMeeting', { id: meeting.id })}
          />
        ))}
      </Swiper>
      <Missing {...meetings} empty="暂无待召开的会议" />
      <Swiper
        title="任务管理"
        action={
          project && (
            <IconButton
              icon="plus"
              label="新建任务"
              color={colors.blue}
              onPress={() => navigate('NewMission', project)}
            />
          )
        }
      >
        {tasks.rows.map((task, index) => (
          <TaskCard
            key={task.id}
            info={task}
            pageNb={index}
            deleteTask={() => suspend(task.id)}
            editTask={() => navigate('EditTask', task)}
          />
        ))}
      </Swiper>
      <Missing {...tasks} empty="暂无任务" />
    </Page>
  )
}

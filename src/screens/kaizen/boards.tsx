/*
 * Builds the two desks from which a leader edits a project, its meetings and its tasks and submits
 * it for review. EditKaizen and EditCI load the project and pass it with its loaders to Board,
 * which adds meetings and tasks and loads everything again on a refresh or on return. Editors do
 * not get the rows on screen: useEditors reads the project and its stage record anew and navigates
 * with those.
 */
import type { ComponentProps, ReactNode } from 'react'
import { Button } from '../../components/Button'
import { MeetingBoard, TaskBoard } from '../../components/cards/boards'
import { ActionButton, InfoRow, type Loading, Missing, Page, Section, together, useRows } from '../../components/kit'
import { usePlace, useReturn } from '../../components/screenContext'
import { readRows } from '../../models'
import type { Id } from '../../records/fields'
import type { KaizenProject, ProjectStages } from '../../records/kaizen'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizen } from '../../services/operations/kaizen'
import { showToast } from '../../services/toast'
import { Title } from './shared'
import { allSaved, stages, StageStrip } from './stages'

/** Opens an editor with what is stored by now: a board may stay open for long. */
const useEditors = (id: Id | null | undefined) => {
  const place = usePlace()
  return async (open: (project: KaizenProject, record?: ProjectStages) => void) => {
    const [projects, records] = await Promise.all([
      readRows('oneKaizen', { ID$eq: id }),
      readRows('project', { KAIZEN_ID$eq: id }),
    ])
    // The reads take time; if the user has left the board meanwhile, neither the editor nor the
    // toast may appear over another screen.
    if (place.current !== 'here') return
    // A project row must exist, whereas records may be empty: the list just has to have arrived,
    // and the record is then undefined.
    if (projects?.length && records) open(projects[0], records[0])
    else showToast('加载失败，请检查网络')
  }
}

/** The desk of whoever leads a project made from a finding. */
export function EditKaizen({ params: { id } }: ScreenProps<'EditKaizen'>) {
  const projects = useRows('oneKaizen', { ID$eq: id }, 'refreshMyKaizen')
  const records = useRows('project', { KAIZEN_ID$eq: id })
  // Both are undefined while loading, and record stays so when the project has no row there.
  const [[project], [record]] = [projects.rows, records.rows]
  // A missing stage counts as 0, and Number also takes one that comes as text, so the strict
  // comparison with allSaved works.
  const currentStage = Number(project?.currentStage ?? 0)
  const edit = useEditors(id)
  const texts = { success: '操纵成功', failure: '操作失败，请重新尝试' }
  // Once there is a record, a stage opens if it has been reached or is the first, as otherwise a
  // project at the start would have no way in. Inside the edit callbacks stages is the stored
  // record and hides the imported list, so stages[0] means the first stage only outside them.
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
          disabled={!project}
          onPress={() => edit((now, stages) => navigate('EditBasic', { ...now, stages }))}
        />
        {project && (
          <StageStrip
            project={project}
            entry={(stage, isReached) => ({
              title: '点击编辑',
              open:
                record && (isReached || stage === stages[0])
                  ? () =>
                      edit((now, stages) =>
                        navigate(stage.editor, { ...stages, currentStage: Number(now.currentStage ?? 0) }),
                      )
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
  // NewCI receives the project as params, which turns it into the form for changes.
  const edit = useEditors(id)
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
        <Button
          title="编辑基本信息"
          tone="plain"
          disabled={!project}
          onPress={() => edit(now => navigate('NewCI', now))}
        />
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
  cancelled: { success: string; failure: string }
  /** What is said when the project was submitted; without it there is nothing to submit yet. */
  review: Texts | undefined
  children: ReactNode
}

const question = (message: string) => ({ title: '提示', message, buttons: ['取消', '确定'] })

function Board({ id, project, lists, cancelled, review, children }: BoardProps) {
  // Meetings from status 3 on are left out; tasks are asked for without regard to status.
  const meetings = useRows('kaizenMeeting', { KAIZEN_ID$eq: id, STATUS$lt: 3 })
  const tasks = useRows('task', { KAIZEN_ID$eq: id })
  // Starts all loads at once and resolves when the last has finished.
  const reload = () => Promise.all([...lists, meetings, tasks].map(list => list.load()))
  // the screens that lie above change what is shown here
  useReturn(() => void reload())

  // Submitting moves the status from 1 to 2, so once the project is loaded again the button is
  // gone. EditKaizen leaves review undefined until currentStage equals allSaved, while EditCI
  // passes it at once.
  const canSubmit = review && Number(project?.status) === 1
  // onAdd stays undefined until the project is there, because the task editor is opened with the
  // whole project and a meeting should not be added to one that has not loaded.
  return (
    <Page
      onRefresh={reload}
      buttons={
        canSubmit && (
          <ActionButton
            title="提交评审"
            act={() => putKaizen({ id, status: 2 }, { status: project?.status })}
            refreshes={['refreshMyKaizen', 'refreshKz']}
            {...review}
          />
        )
      }
    >
      <Title>{project?.title}</Title>
      <Missing {...together(lists)} />
      <InfoRow label="项目总目标：">{project?.object}</InfoRow>
      {children}
      <MeetingBoard
        {...meetings}
        question={question('是否确定取消会议？')}
        outcome={cancelled}
        onAdd={project && (() => navigate('NewMeeting', { kaizenId: id }))}
      />
      <TaskBoard
        {...tasks}
        question={question('是否确定中止任务？')}
        outcome={{ success: '操作成功', failure: '操作失败，请重新尝试' }}
        onAdd={project && (() => navigate('NewMission', project))}
      />
    </Page>
  )
}

/*
 * Puts the meetings and tasks of a project into swipers of cards and says what their buttons do.
 * Ending one goes through `useEnd`, which submits the request with the board's question and
 * messages and then loads again. Inviting, grading and editing only navigate to a screen with the
 * record. Rows and loading belong to the caller.
 */
import type { Question } from '../ask'
import { IconButton } from '../IconButton'
import { Missing, useSubmit, type Loading } from '../kit'
import { Swiper } from '../Swiper'
import { colors } from '../theme'
import type { KaizenTask } from '../../records/kaizen'
import type { MeetingRecord } from '../../records/meetings'
import { navigate } from '../../services/navigation'
import { putTask } from '../../services/operations/kaizen'
import { cancelMeeting } from './cancelMeeting'
import { MeetingCard } from './MeetingCard'
import { TaskCard } from './TaskCard'

/**
 * Extends `Loading` so that one object serves both `useEnd`, which needs `load`, and `Missing`,
 * which gets the whole board.
 */
interface BoardProps<R> extends Loading {
  rows: readonly R[]
  /** Asked before a meeting is cancelled or a task suspended. */
  question: Question
  outcome: { success: string; failure: string }
  /** Without it nothing can be added. */
  onAdd: false | undefined | (() => unknown)
}

/**
 * Without `onAdd` its false or undefined is returned as it is, and React draws nothing for either.
 */
const addButton = (label: string, onAdd: BoardProps<unknown>['onAdd']) =>
  onAdd && <IconButton icon="plus" label={label} color={colors.blue} onPress={onAdd} />

/** Asks, sends and loads again. */
const useEnd = ({ question, outcome, load }: BoardProps<unknown>) => {
  const submit = useSubmit()
  return async (end: Parameters<typeof submit>[0]) => {
    await submit(end, { question, ...outcome })
    // Runs whatever `submit` resolves to, but not when it throws. The rows are not touched here,
    // so a card changes only when the caller passes new ones.
    await load()
  }
}

/** The meetings of a project or training, for whoever leads it. */
export function MeetingBoard(board: BoardProps<MeetingRecord>) {
  const end = useEnd(board)
  return (
    <>
      <Swiper title="会议管理" action={addButton('新建会议', board.onAdd)}>
        {board.rows.map(meeting => (
          <MeetingCard
            key={meeting.id}
            info={meeting}
            cancelMeeting={() => end(() => cancelMeeting(meeting))}
            inviteMeeting={() => navigate('InviteMeeting', meeting)}
            gradeMeeting={() => navigate('GradeMeeting', meeting)}
          />
        ))}
      </Swiper>
      <Missing {...board} empty="暂无待召开的会议" />
    </>
  )
}

/** Its tasks. */
export function TaskBoard(board: BoardProps<KaizenTask>) {
  // Suspending writes status 8 and hands the task's present status along as the second argument.
  // Once the rows come back with 8, the card disables that action, as it does for any status above
  // 4. The index becomes the card's number: 2 is shown as 3.
  const end = useEnd(board)
  return (
    <>
      <Swiper title="任务管理" action={addButton('新建任务', board.onAdd)}>
        {board.rows.map((task, index) => (
          <TaskCard
            key={task.id}
            info={task}
            pageNb={index}
            deleteTask={() => end(() => putTask({ id: task.id, taskStatus: 8 }, { taskStatus: task.taskStatus }))}
            editTask={() => navigate('EditTask', task)}
          />
        ))}
      </Swiper>
      <Missing {...board} empty="暂无任务" />
    </>
  )
}

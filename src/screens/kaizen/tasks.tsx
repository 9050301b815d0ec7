/*
 * Lists the tasks of a project for reading, each as a block of labelled lines with its status and
 * progress. `TrackedTasks` loads the rows and gives them to `LongList`, which hands back the ones
 * to show for drawing. `TaskBlock` loads nothing itself, so it can draw a task that comes from
 * elsewhere too.
 */
import { StyleSheet, View } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import { Progress } from '../../components/cards/Progress'
import { TaskStatus } from '../../components/cards/TaskCard'
import { Missing, Section, useRows } from '../../components/kit'
import { LongList } from '../../components/LongList'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { KaizenTask } from '../../records/kaizen'
import { formatDateTime } from '../../services/dates'

/** A task to read. Those that somebody wrote nothing about have no line for it. */
export const TaskBlock = ({ task }: { task: KaizenTask }) => (
  <View style={styles.block}>
    {task.problem !== '' && <CardText label="问题描述">{task.problem}</CardText>}
    {task.why !== '' && <CardText label="原因分析">{task.why}</CardText>}
    <CardText label="行动措施">{task.action}</CardText>
    <CardText label="行动责任">{task.owner}</CardText>
    <CardText label="截止日期">{formatDateTime(task.deadline)}</CardText>
    <CardText label="完成状态">
      <TaskStatus of={task} />
    </CardText>
    <Progress part={task.taskProgress} />
  </View>
)

export const TrackedTasks = ({ projectId }: { projectId: Id | null | undefined }) => {
  // `LongList` gets the full set of rows, and its child function draws from `shown`; mapping over
  // `tasks.rows` there would bypass its choice. The action stands for a task wherever the list
  // needs its text.
  const tasks = useRows('task', { KAIZEN_ID$eq: projectId })
  return (
    <Section title="任务状态追踪">
      <Missing {...tasks} empty="暂无任务" />
      <LongList items={tasks.rows} textOf={({ action }) => action ?? ''}>
        {shown => shown.map(task => <TaskBlock key={task.id} task={task} />)}
      </LongList>
    </Section>
  )
}

/**
 * The dividing line belongs to the block, so the last task has one as well.
 */
const styles = StyleSheet.create({
  block: { gap: 3, paddingBottom: sizes.gap, borderBottomWidth: sizes.hairline, borderColor: colors.line },
})

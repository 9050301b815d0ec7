import { StyleSheet, View } from 'react-native'
import { Line } from '../../components/cards/Line'
import { Progress } from '../../components/cards/Progress'
import { TaskStatus } from '../../components/cards/TaskCard'
import { Missing, Section, useRows } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { KaizenTask } from '../../records/kaizen'
import { formatDateTime } from '../../services/dates'

/** A task to read. Those that somebody wrote nothing about have no line for it. */
export const TaskBlock = ({ task }: { task: KaizenTask }) => (
  <View style={styles.block}>
    {task.problem !== '' && <Line label="问题描述">{task.problem}</Line>}
    {task.why !== '' && <Line label="原因分析">{task.why}</Line>}
    <Line label="行动措施">{task.action}</Line>
    <Line label="行动责任">{task.owner}</Line>
    <Line label="截止日期">{formatDateTime(task.deadline)}</Line>
    <Line label="完成状态">
      <TaskStatus of={task} />
    </Line>
    <Progress part={task.taskProgress} />
  </View>
)

export const TrackedTasks = ({ projectId }: { projectId: Id | null | undefined }) => {
  const tasks = useRows('task', { KAIZEN_ID$eq: projectId })
  return (
    <Section title="任务状态追踪">
      <Missing {...tasks} empty="暂无任务" />
      {tasks.rows.map(task => (
        <TaskBlock key={task.id} task={task} />
      ))}
    </Section>
  )
}

const styles = StyleSheet.create({
  block: { gap: 3, paddingBottom: sizes.gap, borderBottomWidth: sizes.hairline, borderColor: colors.line },
})

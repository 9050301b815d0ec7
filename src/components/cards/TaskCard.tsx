import { StyleSheet, Text, View } from 'react-native'
import { labelOf } from '../../records/fields'
import { taskStatuses, type KaizenTask } from '../../records/kaizen'
import { formatDateTime } from '../../services/dates'
import { card, colors, sizes } from '../theme'
import { CardActions } from './CardActions'
import { CardText } from './CardText'

interface TaskCardProps {
  info: KaizenTask
  /** Its place among the cards beside it, from 0. */
  pageNb: number
  deleteTask: () => unknown
  editTask: () => unknown
}

/** A task as whoever runs the project sees it, in a `Swiper` with the others. */
export const TaskCard = ({ info, pageNb, deleteTask, editTask }: TaskCardProps) => (
  <View style={[card, styles.card]}>
    <View style={styles.facts}>
      {Object.entries({
        问题描述: info.problem || '暂无描述',
        原因分析: info.why || '暂无分析',
        行动措施: info.action || '暂无措施',
        行动责任: info.owner,
        截止日期: formatDateTime(info.deadline),
        完成状态: labelOf(taskStatuses, info.taskStatus),
      }).map(([label, text]) => (
        <CardText key={label} label={label} room={2}>
          {text}
        </CardText>
      ))}
    </View>
    <CardActions
      actions={[
        { title: '中止任务', disabled: (info.taskStatus ?? 0) > 4, onPress: deleteTask },
        { title: `· ${pageNb + 1} ·` },
        { title: '编辑任务', onPress: editTask },
      ]}
    />
  </View>
)

const magenta = '#eb2f96'
const statusColors: Record<number, string> = {
  0: colors.red,
  3: colors.red,
  4: colors.orange,
  7: magenta,
  8: magenta,
}

/** How far a task is, in the colour that says whether somebody has to do something about it. */
export const TaskStatus = ({ of: { taskStatus } }: { of: KaizenTask }) => (
  <Text style={[styles.status, { color: statusColors[taskStatus ?? 0] ?? colors.green }]}>
    {labelOf(taskStatuses, taskStatus)}
  </Text>
)

const styles = StyleSheet.create({
  card: { padding: 0, paddingTop: sizes.gap },
  facts: { gap: 6, paddingHorizontal: sizes.gap, paddingBottom: 6 },
  status: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600' },
})

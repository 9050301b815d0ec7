/*
 * Shows the tasks of the signed-in user with his key figures above them, and lets him accept or
 * refuse a task and report progress. The chosen segment adds a condition to the list's query. Each
 * card sends its changes through one function, which triggers `refreshTask` and meanwhile keeps
 * the sent values on display. Progress is a share between 0 and 1 throughout and becomes a
 * percentage only for display.
 */
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { ask } from '../../components/ask'
import { Button } from '../../components/Button'
import { CardActions } from '../../components/cards/CardActions'
import { ListHead } from '../../components/cards/ListHead'
import { Progress } from '../../components/cards/Progress'
import { TaskStatus } from '../../components/cards/TaskCard'
import { Icon } from '../../components/Icon'
import { PagedList, useRows, useSubmit } from '../../components/kit'
import { Overlay } from '../../components/Overlay'
import { card, colors, pressed, sizes } from '../../components/theme'
import { randomColor } from '../../components/UiKit'
import { useSlice } from '../../models'
import type { KaizenTask } from '../../records/kaizen'
import { newtoFixed } from '../../services/common'
import { formatDateTime } from '../../services/dates'
import { putTask, queryTaskKpi } from '../../services/operations/kaizen'
import { progressChange, stepped } from './taskSteps'

/**
 * Each value is spread into the query of the list, so the empty object adds no condition. The
 * other two do not overlap: a task of status 4 falls under 进行中, one of status 5 under 已完结.
 */
const segments = [
  { label: '全部', value: {} },
  { label: '进行中', value: { TASK_STATUS$le: 4 } },
  { label: '已完结', value: { TASK_STATUS$ge: 5 } },
]

/**
 * A share of 0.25 becomes 25 before it goes to `newtoFixed`. Null counts as 0, since
 * `Number(null)` is 0.
 */
const inPercent = (share: number | null | undefined) => newtoFixed(100 * Number(share), 2) || 0

/** What the signed-in user has to do, whoever asked him. */
export function MyTask() {
  const { userId } = useSlice('login')
  const [segment, setSegment] = useState<object>(segments[0].value)
  // One query serves two places: the head draws its figures from it, and the list receives it as
  // `summary`.
  const kpi = useRows(queryTaskKpi)
  // Undefined as long as there is no row, so each use below has to provide for that.
  const figures = kpi.rows.at(0)
  // Without figures this gives the number 0; with them, a percentage that comes out as 0 gives the
  // text "0%".
  const rate = (share: number | null | undefined) => (figures ? inPercent(share) || '0%' : 0)
  return (
    <View style={styles.screen}>
      <ListHead
        figures={[
          ['我的代办', figures?.taskTbd ?? 0],
          ['及时完成率', rate(figures?.onTimeRate)],
          ['返工率', rate(figures?.reworkRate)],
        ]}
        from={kpi}
        title="任务列表"
        segments={segments}
        value={segment}
        onChange={setSegment}
      />
      <PagedList
        of="task"
        rowHeight={100}
        headHeight={250}
        query={{ OWNER_ID$eq: userId, ...segment }}
        reloadOn="refreshTask"
        summary={kpi}
      >
        {task => <MyTaskCard task={task} />}
      </PagedList>
    </View>
  )
}

/**
 * The card draws on three layers: the record from the list, the user's own version after a
 * successful change, and the stepper position not yet sent. Each one gives way to the next where
 * that is present.
 */
function MyTaskCard({ task: listed }: { task: KaizenTask }) {
  // the user goes on with what he has sent, however long the list takes to load again
  const [own, setOwn] = useState({ listed, task: listed })
  // The own version counts only while the list still supplies the very object it was based on.
  // After accepting, status 1 is shown at once; when the reload brings a new object, the
  // comparison fails and the list's version takes over without any resetting.
  const task = own.listed === listed ? own.task : listed
  const { id, taskStatus, taskProgress } = task
  // The function itself is passed, so React calls it once on mounting and the icon keeps its
  // colour through later renders.
  const [iconColor] = useState(randomColor)
  /** Where the user has moved the stepper to. */
  const [wanted, setWanted] = useState<number>()
  // A missing progress counts as 0, and `Number` also accepts a value that arrives as text.
  const stored = Number(taskProgress ?? 0)
  // `??` rather than `||`, so that a wanted 0 would not fall back to the stored value.
  const progress = wanted ?? stored
  // The updater form lets quick presses build on one another even before the card is drawn again.
  // The first press starts from the stored progress.
  const step = (by: 1 | -1) => setWanted(now => stepped(now ?? stored, by))
  // One state for both dialogs, so they cannot be open at the same time.
  const [open, setOpen] = useState<'progress' | 'advice'>()
  const close = () => setOpen(undefined)
  const submit = useSubmit()
  // A missing status counts as 0, the state in which refusing and accepting are offered. Any other
  // status shows the edit button instead, which is disabled above 4; with 3, 4 or 6 the status can
  // be pressed to read the rework advice.
  const status = Number(taskStatus ?? 0)

  // Sends the change together with the status and progress this card was showing. The own version
  // is set only after a truthy answer, and the answer is returned so that callers can tell success
  // from failure. `listed` is the object from the time of sending: if the list has brought a new
  // one meanwhile, that one wins.
  const send = async (change: Partial<KaizenTask>) => {
    const answer = await submit(() => putTask({ id, ...change }, { taskStatus, taskProgress }), {
      refreshes: 'refreshTask',
      success: '操作成功',
      failure: '操作失败，请重新尝试',
    })
    if (answer) setOwn({ listed, task: { ...task, ...change } })
    return answer
  }
  // the list below a dialog does not tell which of its tasks that is about
  const subject = task.action || task.problem || undefined
  // `ask` yields the index of the pressed button, so 1 stands for 确定 and any other answer ends the
  // loop without sending. A successful send ends it as well.
  const refuse = async () => {
    const isSure = async () =>
      (await ask({ title: '确定拒绝此次任务？', message: subject, buttons: ['取消', '确定'] })) === 1
    // as long as it has not worked, the question stands there again
    while (await isSure()) if (await send({ taskStatus: 7 })) return
  }
  // `progressChange` may find nothing to send, and then the dialog just closes. `wanted` is
  // cleared only after success, so after a failure the dialog closes too but shows the chosen
  // value when it is opened again.
  const confirm = async () => {
    const change = progressChange(task, progress, Date.now())
    // the card goes by what is stored again
    if (change && (await send(change))) setWanted(undefined)
    close()
  }

  // The stepper's buttons stop at the ends of the range: minus needs more than 0.01, plus less
  // than 1, so at 1 the display reads 100% and only minus responds.
  return (
    <View style={[card, styles.card]}>
      <View style={styles.head}>
        <Icon name="price-tag" size={30} color={iconColor} />
        <View style={styles.texts}>
          <Text style={styles.problem}>{task.problem || '暂无问题描述'}</Text>
          <Text style={styles.action}>{task.action || '暂无行动描述'}</Text>
        </View>
      </View>
      <Text style={styles.time}>开始时间 {formatDateTime(task.issueDate)}</Text>
      <Text style={styles.time}>截止时间 {formatDateTime(task.deadline)}</Text>
      <View style={styles.state}>
        <Progress part={task.taskProgress} />
        {[3, 4, 6].includes(status) ? (
          <Pressable role="button" onPress={() => setOpen('advice')} style={state => [styles.label, pressed(state)]}>
            <TaskStatus of={task} />
            <Icon name="chevron-right" size={16} color={colors.faint} />
          </Pressable>
        ) : (
          <View style={styles.label}>
            <TaskStatus of={task} />
          </View>
        )}
      </View>
      <CardActions
        actions={
          status
            ? [{ title: '编辑', disabled: status > 4, onPress: () => setOpen('progress') }]
            : [
                { title: '拒绝', onPress: refuse },
                { title: '接受', onPress: () => send({ taskStatus: 1 }) },
              ]
        }
      />
      <Overlay visible={open === 'progress'} onClose={close} place="center">
        {subject && <Text style={styles.subject}>{subject}</Text>}
        <View style={styles.stepper}>
          <Step icon="minus" label="减少" enabled={progress > 0.01} onPress={() => step(-1)} />
          <Text style={styles.value}>{inPercent(progress)}%</Text>
          <Step icon="plus" label="增加" enabled={progress < 1} onPress={() => step(1)} />
        </View>
        <View style={styles.buttons}>
          <View style={styles.share}>
            <Button title="取消" tone="plain" onPress={close} />
          </View>
          <View style={styles.share}>
            <Button title="确定" onPress={confirm} />
          </View>
        </View>
      </Overlay>
      <Overlay visible={open === 'advice'} onClose={close} place="full">
        <ScrollView style={styles.advice} contentContainerStyle={styles.adviceBody}>
          <Pressable role="button" aria-label="关闭" onPress={close} style={styles.adviceBody}>
            <Text style={styles.adviceTitle}>返工建议</Text>
            <Text style={styles.adviceText}>{task.reworkAdvice}</Text>
          </Pressable>
        </ScrollView>
      </Overlay>
    </View>
  )
}

interface StepProps {
  icon: 'minus' | 'plus'
  /**
   * Read out by screen readers, as the button itself shows nothing but an icon.
   */
  label: string
  /**
   * Governs both whether a press counts and the colour of the icon, so the two cannot disagree.
   */
  enabled: boolean
  onPress: () => void
}

const Step = ({ icon, label, enabled, onPress }: StepProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={!enabled}
    onPress={onPress}
    style={state => [styles.step, pressed(state)]}
  >
    <Icon name={icon} size={28} color={enabled ? colors.link : colors.border} />
  </Pressable>
)

/**
 * `adviceBody` is used on the scroll content and on the pressable inside it: with `flexGrow` both
 * fill the screen, so a tap beside the text closes the advice too, while a long text can still
 * grow and scroll. `value` has a minimum width and digits of equal width, which keeps the
 * stepper's buttons from shifting under the finger.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  card: { padding: 0, gap: 2 },
  head: { flexDirection: 'row', gap: 10, padding: sizes.gap, paddingBottom: 6 },
  texts: { flex: 1 },
  problem: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  action: { fontSize: sizes.small, lineHeight: 19, color: colors.label },
  time: { paddingHorizontal: sizes.gap, fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  state: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: sizes.gap },
  label: { minHeight: sizes.touch, flexDirection: 'row', alignItems: 'center' },
  subject: { padding: sizes.edge, paddingBottom: 0, textAlign: 'center', fontSize: sizes.text, color: colors.label },
  stepper: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', padding: 20 },
  step: { width: 60, height: 60, alignItems: 'center', justifyContent: 'center' },
  value: { minWidth: 100, textAlign: 'center', fontSize: 28, color: colors.text, fontVariant: ['tabular-nums'] },
  buttons: { flexDirection: 'row', gap: sizes.gap, padding: sizes.edge, paddingTop: 0 },
  share: { flex: 1 },
  advice: { backgroundColor: colors.text },
  adviceBody: { flexGrow: 1, justifyContent: 'center', padding: sizes.edge, gap: 24 },
  adviceTitle: { textAlign: 'center', fontSize: sizes.title, fontWeight: '600', color: colors.card },
  adviceText: { textAlign: 'center', fontSize: sizes.large, lineHeight: 26, color: colors.card },
})

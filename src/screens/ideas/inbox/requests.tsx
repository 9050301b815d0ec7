import { StyleSheet, Text, View } from 'react-native'
import { CardText } from '../../../components/cards/CardText'
import { PictureStrip } from '../../../components/PictureStrip'
import { TextButton } from '../../../components/TextButton'
import { colors, sizes } from '../../../components/theme'
import { leaveTypes, type LeaveApplication } from '../../../records/attendance'
import { labelOf } from '../../../records/fields'
import { taskStatuses, type Finding, type KaizenTask, type TeamMember } from '../../../records/kaizen'
import { formatDateTime } from '../../../services/dates'
import { putLeaveApplicationRecord } from '../../../services/operations/attendance'
import { putDiscovery, putTask, putTeam } from '../../../services/operations/kaizen'
import { readPictures } from '../../../services/pictures'
import { approvedStatus } from '../taskSteps'
import { AdviceBox, Asker, RequestCard, useDecision, type Advice } from './RequestCard'

const pink = '#eb2f96'

/** The owner of a task says that it is done. */
export function TaskRequest({ task, advice }: { task: KaizenTask; advice: Advice }) {
  const { isDecided, decide } = useDecision('发送失败！')
  const { id, taskStatus, submitDate } = task
  const shown = { taskStatus, submitDate }
  const sendBack = async () => {
    if (!(await decide(() => putTask({ taskStatus: 3, id, reworkAdvice: advice.text }, shown)))) return
    advice.close()
    advice.setText('')
  }
  if (isDecided) return null
  return (
    <>
      <RequestCard
        side={<Asker kind="任务" name={task.owner} />}
        since={task.submitDate}
        question="请选择是否同意该员工的任务完成申请"
        answers={[
          ['同意', () => decide(() => putTask({ id, taskStatus: approvedStatus(task) }, shown))],
          ['返工', () => advice.open(id)],
        ]}
      >
        <CardText label="任务标题" room={0}>
          {task.action}
        </CardText>
        <CardText label="申请员工">{task.owner}</CardText>
        <CardText label="当前状态">{labelOf(taskStatuses, task.taskStatus)}</CardText>
        <CardText label="截止日期">{formatDateTime(task.deadline)}</CardText>
      </RequestCard>
      {advice.isOpen(id) && <AdviceBox advice={advice} onSend={sendBack} />}
    </>
  )
}

interface FindingRequestProps {
  finding: Finding
  advice: Advice
  onAdopt: () => void
}

/** A colleague has found something that the user's department could improve. */
export function FindingRequest({ finding, advice, onAdopt }: FindingRequestProps) {
  const { isDecided, decide } = useDecision('发送失败！请重新发送！')
  const { id, status } = finding
  const pictures = readPictures(finding.opportunityPics)
  const reject = async () => {
    if (await decide(() => putDiscovery({ status: 2, id, rejectAdvice: advice.text }, { status }))) advice.close()
  }
  if (isDecided) return null
  return (
    <>
      <RequestCard
        side={<Asker kind="机会" name={finding.proposer} color={pink} />}
        since={finding.submitDate}
        question="请选择是否同意该员工的改善机会提案"
        answers={[
          ['同意', onAdopt],
          ['驳回', () => advice.open(id)],
        ]}
      >
        <CardText label="改善标题">{finding.title}</CardText>
        <CardText label="改善描述" room={0}>
          {finding.opportunityDiscription}
        </CardText>
        {pictures.length > 0 && <PictureStrip pictures={pictures} size={50} />}
      </RequestCard>
      {advice.isOpen(id) && <AdviceBox advice={advice} onSend={reject} />}
    </>
  )
}

export function LeaveRequest({ leave }: { leave: LeaveApplication }) {
  const { isDecided, decide } = useDecision('发送失败，请检查网络是否通畅！')
  const answer = (status: 1 | 2) => () =>
    decide(() => putLeaveApplicationRecord({ id: leave.id, status }, { status: leave.status }))
  if (isDecided) return null
  return (
    <RequestCard
      side={<Asker kind="请假" name={leave.employeeName} />}
      question="请选择是否同意该员工的休假（差旅）申请"
      answers={[
        ['通过', answer(2)],
        ['驳回', answer(1)],
      ]}
    >
      <CardText label="申请员工">{leave.employeeName}</CardText>
      <CardText label="假期类型">{labelOf(leaveTypes, leave.absenseType)}</CardText>
      <CardText label="起始时间">{formatDateTime(leave.absenseDate)}</CardText>
      <CardText label="请假时长">{leave.absenseLength} 小时</CardText>
    </RequestCard>
  )
}

/** A project's leader wants the user in his team. */
export function Invitation({ invitation }: { invitation: TeamMember }) {
  const { isDecided, decide } = useDecision('发送失败！')
  const answer = (isAccept: 1 | 2) => () =>
    decide(() => putTeam({ id: invitation.id, isAccept }, { isAccept: invitation.isAccept }))
  if (isDecided) return null
  return (
    <RequestCard
      side={<Text style={styles.side}>团队邀请</Text>}
      question="请选择是否同意该团队邀请"
      answers={[
        ['同意', answer(1)],
        ['拒绝', answer(2)],
      ]}
    >
      <Text style={styles.title}>{invitation.kaizenTitle}</Text>
      <CardText label="角色">{invitation.teamRole}</CardText>
      <CardText label="职责" room={0}>
        {invitation.teamDuty}
      </CardText>
      <View style={styles.foot}>
        <Text style={[styles.time, styles.hours]}>
          {!!invitation.timeContributed && `需贡献  ${invitation.timeContributed}小时`}
        </Text>
        <TextButton title="YES" color={colors.green} onPress={answer(1)} />
        <Text style={styles.time}>or</Text>
        <TextButton title="NO ?" color={colors.red} onPress={answer(2)} />
      </View>
    </RequestCard>
  )
}

const styles = StyleSheet.create({
  side: { width: 20, textAlign: 'center', fontSize: sizes.small, lineHeight: 18, color: colors.link },
  title: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  foot: { flexDirection: 'row', alignItems: 'center' },
  time: { flexShrink: 0, fontSize: sizes.small, color: colors.label },
  hours: { flexGrow: 1 },
})

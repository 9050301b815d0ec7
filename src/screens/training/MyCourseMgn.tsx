import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { ask } from '../../components/ask'
import { MeetingBoard, TaskBoard } from '../../components/cards/boards'
import { CardActions } from '../../components/cards/CardActions'
import { CardText } from '../../components/cards/CardText'
import { Missing, Page, useRows } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { Swiper } from '../../components/Swiper'
import { card, sizes } from '../../components/theme'
import { sameId } from '../../records/fields'
import type { CompetencyDemand } from '../../records/talent'
import { navigate, type ScreenProps } from '../../services/navigation'
import { MeetingForm, TaskForm } from './courseForms'

const outcome = { success: '操作成功', failure: '操作失败，请重新发送' }

/** Where a lecturer runs one training: its meetings, its tasks, and what its trainees have learned. */
export function MyCourseMgn({ params: plan }: ScreenProps<'MyCourseMgn'>) {
  const meetings = useRows('kaizenMeeting', { KAIZEN_ID$eq: plan.id, STATUS$lt: 3, GMT_CREAT$orderBy: 'ASC' })
  const tasks = useRows('task', { KAIZEN_ID$eq: plan.id, GMT_CREAT$orderBy: 'ASC' })
  const trainees = useRows('competencyDemand', { TRAINING_PROGRAM_ID$eq: plan.id })
  const reload = () => Promise.all([meetings, tasks, trainees].map(list => list.load()))
  useReturn(() => void reload())

  const [form, setForm] = useState<'meeting' | 'task'>()
  const [chosen, setChosen] = useState<readonly CompetencyDemand[]>([])
  const close = () => setForm(undefined)
  // somebody may have been moved out of the plan meanwhile
  const present = chosen.filter(one => trainees.rows.some(({ id }) => sameId(id, one.id)))
  const formProps = { plan, trainees, chosen: present, onChange: setChosen, onClose: close }
  const newMeeting = async () => {
    const message = '请选择培训地点类别，实训现场不要求预定，培训教室需要预定'
    const place = await ask({ title: '新建会议', message, buttons: ['取消操作', '现场实训', '教室培训'] })
    if (place === 1) setForm('meeting')
    if (place === 2) navigate('NewMeeting', { kaizenId: plan.id })
  }
  return (
    <Page onRefresh={reload}>
      <MeetingBoard
        {...meetings}
        question={{ title: '会议操作', message: '确定取消此次会议？' }}
        outcome={outcome}
        onAdd={newMeeting}
      />
      <TaskBoard
        {...tasks}
        question={{ title: '任务操作', message: '确定中止此次任务？' }}
        outcome={outcome}
        onAdd={() => setForm('task')}
      />
      <Swiper title="能力预评">
        {trainees.rows.map((trainee, place) => (
          <View key={trainee.id} style={[card, styles.trainee]}>
            <View style={styles.lines}>
              <CardText label="学员姓名">{trainee.employeeName || '暂无'}</CardText>
              <CardText label="所属部门">{trainee.department || '暂无'}</CardText>
              <CardText label="能力类别">{trainee.competencyCat || '暂无'}</CardText>
              <CardText label="计划科目">{trainee.demandSubject || '暂无措施'}</CardText>
              <CardText label="目标等级">{trainee.demandLevel}</CardText>
            </View>
            <CardActions
              actions={[
                {
                  title: '发起评估',
                  // whoever has passed could only fail now
                  disabled: Number(trainee.status) === 3,
                  onPress: () => navigate('CompetencyPreAssessment', trainee),
                },
                { title: `· ${place + 1} ·` },
              ]}
            />
          </View>
        ))}
      </Swiper>
      <Missing {...trainees} empty="暂无评估计划" />
      <MeetingForm visible={form === 'meeting'} onSaved={meetings.load} {...formProps} />
      <TaskForm visible={form === 'task'} onSaved={tasks.load} {...formProps} />
    </Page>
  )
}

const styles = StyleSheet.create({
  trainee: { padding: 0 },
  lines: { padding: sizes.gap, gap: 4 },
})

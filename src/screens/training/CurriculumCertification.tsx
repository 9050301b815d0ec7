import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import { PersonCard } from '../../components/cards/PersonCard'
import { Panel, RadioRow, TextRow, useFields, useSubmit, WholeList } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import { sameId } from '../../records/fields'
import type { Curriculum } from '../../records/talent'
import { putCurriculumPool } from '../../services/operations/talent'

/** The five courses that have waited longest; another one follows each decision. */
export function CurriculumCertification() {
  const { userId } = useSlice('login')
  const [judged, setJudged] = useState<Curriculum>()
  return (
    <View style={styles.screen}>
      <WholeList
        of="curriculumPool"
        query={{ STATUS$eq: 0, GMT_CREAT$orderBy: 'ASC', last$last: 'limit 5' }}
        reloadOn="refreshCurriculum"
        empty="暂无申请"
      >
        {course => {
          const isOwn = sameId(course.lecturerId, userId)
          return (
            <PersonCard
              name={course.lecturer}
              title={course.courseTitle}
              mark={isOwn && <Text style={styles.text}>由他人审核</Text>}
              since={course.gmtCreat}
              disabled={isOwn}
              onPress={() => setJudged(course)}
            >
              <CardText label="能力目标">{course.courseGoal}</CardText>
              <CardText label="开课条件">{course.openPremise}</CardText>
              <CardText label="课程时长">{course.courseDuration}分钟</CardText>
              <CardText label="课程节数">{course.totalLectures}节</CardText>
              <Text style={styles.text}>{course.courseInterface}</Text>
            </PersonCard>
          )
        }}
      </WholeList>
      {judged && <Decision key={judged.id} course={judged} onClose={() => setJudged(undefined)} />}
    </View>
  )
}

const decisions = [
  { label: '通过', value: 1 },
  { label: '驳回', value: -1 },
]

const Decision = ({ course, onClose }: { course: Curriculum; onClose: () => void }) => {
  const form = useFields({ status: null as number | null, rejectReason: null as string | null })
  const { status, rejectReason } = form.values
  const submit = useSubmit()
  const certify = async () => {
    const work = () =>
      status
        ? putCurriculumPool(
            { id: course.id, status, rejectReason: status < 0 ? rejectReason : null },
            { status: course.status },
          )
        : '请选择通过或驳回'
    const outcome = {
      refreshes: 'refreshCurriculum',
      success: '保存成功！',
      failure: '保存失败，请重新发送！',
    } as const
    if (await submit(work, outcome)) onClose()
  }
  return (
    <Panel visible title="认证审核" onClose={onClose} onConfirm={certify}>
      <RadioRow label="当前状态： " choices={decisions} {...form.choice('status')} />
      {status === -1 && <TextRow label="驳回理由： " {...form.text('rejectReason')} />}
    </Panel>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  text: { fontSize: sizes.text, lineHeight: 21, color: colors.text },
})

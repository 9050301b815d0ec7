import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { CardText } from '../../components/cards/CardText'
import { ListHead } from '../../components/cards/ListHead'
import { PagedList, together, useRows } from '../../components/kit'
import { useSlice } from '../../models'
import { choicesOf, labelOf } from '../../records/fields'
import { programmeStatuses, programmeStatusesInFilter } from '../../records/talent'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { queryCurriculumKpi, queryTrainingPlanKpi } from '../../services/operations/talent'
import { PlanCard } from './PlanCard'

/** The one figure of the answer as a row, so that it loads like any other. */
const countCourses = async (filter: Parameters<typeof queryCurriculumKpi>[0]) => {
  const answer = await queryCurriculumKpi(filter)
  return answer && { ...answer, dataSource: [{ amount: answer.curriculumAmount }] }
}

/** What the signed-in lecturer has taught, teaches and is going to teach. */
export function MyCourse() {
  const { userId } = useSlice('login')
  const [status, setStatus] = useState(1)
  const courses = useRows(countCourses, { LECTURER_ID$eq: userId }, 'refreshCurriculum')
  const lectures = useRows(queryTrainingPlanKpi, { INSTRUCTOR_ID: userId }, 'refreshMeeting')
  const taught = lectures.rows.at(0)
  const figures = together([courses, lectures])
  return (
    <View style={styles.screen}>
      <ListHead
        figures={[
          ['累计申请课程', `${courses.rows.at(0)?.amount || 0} 项`],
          ['累计授课节数', `${taught?.completedTrainingLectures || 0} 节`],
          ['累计授课时长', `${Math.ceil(Number(taught?.completedTrainingLength ?? 0) / 60) || 0} 小时`],
        ]}
        from={figures}
        title="课程列表"
        segments={choicesOf(programmeStatusesInFilter)}
        value={status}
        onChange={setStatus}
      />
      <PagedList
        of="trainingPlan"
        headHeight={200}
        rowHeight={100}
        query={{ INSTRUCTOR_ID$eq: userId, STATUS$eq: status }}
        reloadOn="refreshTrainingPlan"
        summary={figures}
      >
        {plan => (
          <PlanCard plan={plan} note={plan.courseGoal || '暂无描述'} onPress={() => navigate('MyCourseMgn', plan)}>
            <CardText label="开始时间">{formatDate(plan.start)}</CardText>
            <CardText label="截止时间">{formatDate(plan.end)}</CardText>
            <CardText label="课程状态">{labelOf(programmeStatuses, plan.status)}</CardText>
          </PlanCard>
        )}
      </PagedList>
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1 } })

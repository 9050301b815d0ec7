import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { Missing, Page, useRows, type Loading } from '../../components/kit'
import { TextButton } from '../../components/TextButton'
import { colors, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'
import { readPictures } from '../../services/pictures'
import { Banner } from './Banner'
import { CommentComposer, CommentRow } from './comments'
import { CurriculumCard } from './courses'
import { PolicyTexts } from './policy'

const latest = { last$last: 'limit 10', GMT_CREAT$orderBy: 'DESC' } as const

/** Where tutors start from, and whoever wants to become one. */
export function InstructorPlatform() {
  const policies = useRows('tutorPolicy', undefined, 'refreshTp')
  const courses = useRows('curriculumPool', { STATUS$eq: 1, ...latest }, 'refreshCurriculum')
  const comments = useRows('comment', latest, 'refreshComment')
  const [policy] = policies.rows
  return (
    <View style={styles.screen}>
      <ActionBand
        actions={[
          { glyph: 'pencil', label: '申请入口', onPress: () => navigate('NewCurriculum') },
          { glyph: 'quality', label: '审批入口', onPress: () => navigate('CurriculumCertification') },
          { glyph: 'easel', label: '授课管理', onPress: () => navigate('MyCourse') },
        ]}
      />
      <Page onRefresh={() => Promise.all([policies, courses, comments].map(list => list.load()))}>
        <Banner pictures={policy?.policyAds ? readPictures(policy.policyAds) : undefined} />
        <Missing {...policies} />
        <PolicyTexts policy={policy} />
        <Latest title="课程资源" empty="暂无新课程发布" onMore={() => navigate('CurriculumMgn')} {...courses}>
          {courses.rows.map(course => (
            <CurriculumCard key={course.id} info={course} />
          ))}
        </Latest>
        <Latest title="有话直说" empty="暂无评论发布" onMore={() => navigate('EmployeeComments')} {...comments}>
          {comments.rows.map(comment => (
            <CommentRow key={comment.id} info={comment} />
          ))}
        </Latest>
        <CommentComposer>
          {open => <TextButton title="»» 猛戳此处发表评论" onPress={open} style={styles.comment} />}
        </CommentComposer>
      </Page>
    </View>
  )
}

interface LatestProps extends Loading {
  title: string
  rows: readonly unknown[]
  empty: string
  onMore: () => void
  children: ReactNode
}

/** The newest records of a list, with the way to all of them. */
const Latest = ({ title, onMore, children, ...list }: LatestProps) => (
  <>
    <View style={styles.head}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <TextButton title="更多»" onPress={onMore} />
    </View>
    <Missing {...list} />
    {children}
  </>
)

const styles = StyleSheet.create({
  screen: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: sizes.edge, paddingTop: 8 },
  title: { flex: 1, fontSize: sizes.large, fontWeight: '600', color: colors.text },
  comment: { marginTop: sizes.gap },
})

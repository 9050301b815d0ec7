/*
 * Holds the pieces that project screens are put together from, along with two helpers for choices
 * and points. `Team` and `MeetingScores` load their own rows, so a page gives them no more than
 * the project's id, while the other pieces draw what they are handed. `MemberRow` serves the team
 * that everybody reads as well as the leader's editor, which adds its remove button through
 * `children`.
 */
import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ScoreStars } from '../../components/cards/ScoreStars'
import { Glyph } from '../../components/Glyph'
import { Missing, Section, useRows } from '../../components/kit'
import { PersonBadge } from '../../components/PersonBadge'
import { Picture } from '../../components/Picture'
import { colors, sizes } from '../../components/theme'
import type { Id } from '../../records/fields'
import type { KaizenProject, TeamMember } from '../../records/kaizen'
import type { OrgUnit } from '../../records/people'
import { newtoFixed } from '../../services/common'
import { readPictures } from '../../services/pictures'

/** Departments or lines, for a choice that is kept as an id. */
export const byId = (units: readonly OrgUnit[]) =>
  units.map(({ id, orgName }) => ({ label: orgName ?? '', value: id! }))

/** Points as lists have room for them; they are kept with all their decimals, and a 0 shows as nothing. */
export const brief = (points: number | null | undefined) => newtoFixed(Number(points) || 0, 2) || ''

/**
 * Without text the heading still takes up its band of padding, unlike `Paragraph`, which
 * disappears when it has nothing to say.
 */
export const Title = ({ children }: { children?: string | null }) => (
  <Text role="heading" style={styles.heading}>
    {children}
  </Text>
)

/** A project's first picture and title, with some lines below. */
export const ProjectHead = ({ project, children }: { project: KaizenProject; children: ReactNode }) => {
  // Just the first picture is used. A project without pictures gets the rocket in a box of the
  // same 80 by 80, so the texts beside it start at the same place either way.
  const [picture] = readPictures(project.images)
  return (
    <View style={styles.head}>
      {picture ? (
        <Picture reference={picture} size={80} />
      ) : (
        <View style={styles.rocket}>
          <Glyph name="rocket" size={45} color={colors.blue} />
        </View>
      )}
      <View style={styles.texts}>
        <Text role="heading" style={styles.title}>
          {project.title}
        </Text>
        {children}
      </View>
    </View>
  )
}
export const HeadLine = ({ children }: { children: ReactNode }) => <Text style={styles.headLine}>{children}</Text>

/**
 * The `!!` matters: an empty string left over from `&&` would be rendered outside a `Text`, which
 * React Native does not accept, while false renders as nothing.
 */
export const Paragraph = ({ children }: { children?: string | null }) =>
  !!children && <Text style={styles.paragraph}>{children}</Text>

/** Everybody in a project's team, whether he has accepted the invitation or not. */
export const Team = ({ title = '项目团队', projectId }: { title?: string; projectId: Id | null | undefined }) => {
  // The filter names the project and nothing else, so open invitations come along with accepted
  // ones. Adding a condition on acceptance here would hide people whom the leader has already
  // invited.
  const team = useRows('team', { KAIZEN_ID$eq: projectId })
  return (
    <Section title={title}>
      <Missing {...team} />
      {team.rows.map(member => (
        <MemberRow key={member.id} member={member} />
      ))}
    </Section>
  )
}

/**
 * Below the name come up to three lines: role, department with position, and duty, each left out
 * when empty. Filtering before joining keeps a stray dash away: department A with position B gives
 * A-B, and A alone gives A. A member without a name gets 某某 on the badge, while the name line
 * stays blank. `children` stand at the right end of the row.
 */
export const MemberRow = ({ member, children }: { member: TeamMember; children?: ReactNode }) => (
  <View style={styles.member}>
    <PersonBadge name={member.memberName || '某某'} size={50} />
    <View style={styles.texts}>
      <Text style={styles.name}>{member.memberName}</Text>
      {[
        member.teamRole,
        [member.memberDepartment, member.positionTitle].filter(Boolean).join('-'),
        member.teamDuty,
      ].map(
        (line, index) =>
          !!line && (
            <Text key={index} numberOfLines={5} style={styles.small}>
              {line}
            </Text>
          ),
      )}
    </View>
    {children}
  </View>
)

/** How well the members take part in a project's meetings. */
export const MeetingScores = ({ projectId }: { projectId: Id | null | undefined }) => {
  // These rows are keyed by their index, since two members may share a name and no id is read
  // here.
  const scores = useRows('kaizenMeetingPerformance', { KAIZEN_ID: projectId })
  return (
    <Section title="高效会议">
      <Missing {...scores} empty="暂无记录" />
      {scores.rows.map(({ realName, score }, index) => (
        <View key={index} style={styles.performance}>
          <Text style={styles.name}>{realName}</Text>
          <ScoreStars score={score} />
        </View>
      ))}
    </Section>
  )
}

/**
 * `texts` takes the width that is left in both the project head and the member row. Without its
 * `flex: 1` a long line would push what follows it, such as a remove button, out of the row. The
 * box in `rocket` has to keep the size given to `Picture` in `ProjectHead`.
 */
const styles = StyleSheet.create({
  heading: {
    padding: sizes.edge,
    textAlign: 'center',
    fontSize: sizes.large,
    lineHeight: 24,
    fontWeight: '600',
    color: colors.text,
    backgroundColor: colors.card,
  },
  head: { flexDirection: 'row', gap: sizes.gap, padding: sizes.edge, backgroundColor: colors.card },
  rocket: { width: 80, height: 80, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 3 },
  title: { fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  headLine: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
  paragraph: { fontSize: sizes.text, lineHeight: 22, color: colors.label },
  member: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  name: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  small: { fontSize: sizes.small, lineHeight: 19, color: colors.label },
  performance: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', minHeight: 30 },
})

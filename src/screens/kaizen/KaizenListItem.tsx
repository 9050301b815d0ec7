/*
 * Draws a project as a card, and the prompt that asks whether an open project shall be taken on.
 * Kind and status decide where a tap leads, and the badge at the foot has an action of its own.
 * The card does not claim anything itself but calls onClaim; the prompt is visible as long as it
 * is given a project. Confirming there leads to 'TakeKaizen' with that project.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { Overlay } from '../../components/Overlay'
import { PersonBadge } from '../../components/PersonBadge'
import { PictureStrip } from '../../components/PictureStrip'
import { card, colors, pressed, sizes } from '../../components/theme'
import { labelOf } from '../../records/fields'
import { projectStatuses, type KaizenProject } from '../../records/kaizen'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { readPictures } from '../../services/pictures'
import { brief } from './shared'

interface KaizenListItemProps {
  project: KaizenProject
  /** Asks whether the user wants to lead this open project. */
  onClaim: () => void
}

/**
 * An ordinary project with status 2 shows its leader, opens 'Project' from the head and 'Score'
 * from the badge. With status 0 it shows its proposer instead, and both places call onClaim.
 */
export const KaizenListItem = ({ project, onClaim }: KaizenListItemProps) => {
  // A missing status counts as 0, an open project, and a status that comes as text is made
  // comparable.
  const status = Number(project.status ?? 0)
  // Being a regular meeting is tested before the status, so a meeting opens its own page whatever
  // its status is.
  const open = () => {
    if (Number(project.isRegularMeeting ?? 0)) navigate('RegularMeeting', project)
    else if (status > 0) navigate('Project', project)
    else onClaim()
  }
  // At other statuses act is undefined, which disables the badge and also takes away its
  // highlighted look. From status 3 on the badge shows the two scores instead of the status.
  const act = status === 0 ? onClaim : status === 2 ? () => navigate('Score', project) : undefined
  return (
    <View style={[card, styles.card]}>
      <Pressable role="button" onPress={open} style={state => [styles.head, pressed(state)]}>
        {status ? (
          <PersonBadge size={50} name={project.pmName || '某某'} picture={project.pmPic} color="#13c2c2" />
        ) : (
          <PersonBadge size={50} name={project.proposerName || '某某'} picture={project.proposerPic} color="#ff85c0" />
        )}
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.title}>
              {project.title}
            </Text>
            <Text style={styles.small}>{brief(project.cents)} 积分</Text>
          </View>
          {!!project.category && (
            <Text numberOfLines={1} style={styles.small}>
              【{project.category}】
            </Text>
          )}
        </View>
      </Pressable>
      <View style={[styles.line, styles.foot]}>
        <Text style={styles.period}>
          {(project.startDate || project.endDate) &&
            `${formatDate(project.startDate) ?? ''} ~ ${formatDate(project.endDate) ?? ''}`}
        </Text>
        <Pressable role="button" disabled={!act} onPress={act} style={state => [styles.touch, pressed(state)]}>
          <Text style={[styles.badge, act && styles.acting]}>
            {status < 3
              ? labelOf(projectStatuses, status)
              : `大众评分：${brief(project.publicScore)}   评委评分：${brief(project.judgeScore)}`}
          </Text>
        </Pressable>
      </View>
    </View>
  )
}

interface ClaimPromptProps {
  /** Without one nothing is asked. */
  project: KaizenProject | undefined
  /**
   * Both buttons call this. Visibility hangs on `project` alone, so the owner has to clear it here
   * or the prompt stays open.
   */
  onClose: () => void
}

/**
 * Also rendered while hidden, with project undefined, hence the `?.` in what follows.
 */
export const ClaimPrompt = ({ project, onClose }: ClaimPromptProps) => {
  const pictures = readPictures(project?.images)
  return (
    <Overlay visible={!!project} place="center" onClose={onClose}>
      <View style={styles.prompt}>
        <Text role="heading" style={styles.question}>
          {project?.title}
        </Text>
        {pictures.length > 0 && <PictureStrip pictures={pictures} size={100} />}
        <Text style={styles.why}>{project?.chanceDisc}</Text>
        <Button
          title="确定领取"
          onPress={() => {
            // Closing comes first so that the prompt does not stay open behind the next screen.
            // `project` is the prop of this render, so it is still there for the next line even if
            // the owner clears its own copy.
            onClose()
            if (project) navigate('TakeKaizen', project)
          }}
        />
        <Button title="暂时放弃" tone="plain" onPress={onClose} />
      </View>
    </Overlay>
  )
}

/**
 * In `acting`, the hidden overflow makes the rounded corners cut the background of a Text on iOS.
 * Tabular digits in `period` have equal widths, so dates line up from card to card.
 */
const styles = StyleSheet.create({
  card: { gap: 4, paddingBottom: 6 },
  head: { flexDirection: 'row', gap: sizes.gap },
  texts: { flex: 1, justifyContent: 'center', gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  title: { flex: 1, fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  small: { fontSize: sizes.small, lineHeight: 19, color: colors.label },
  foot: { flexWrap: 'wrap', rowGap: 0 },
  period: { fontSize: sizes.tiny, color: colors.faint, fontVariant: ['tabular-nums'] },
  touch: { minHeight: sizes.touch, justifyContent: 'center' },
  badge: { fontSize: sizes.small, lineHeight: 24, color: colors.text },
  acting: { paddingHorizontal: 10, borderRadius: 12, overflow: 'hidden', color: colors.card, backgroundColor: '#000' },
  prompt: { padding: sizes.edge, gap: sizes.gap },
  question: { textAlign: 'center', fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  why: { fontSize: sizes.text, lineHeight: 22, color: colors.label },
})

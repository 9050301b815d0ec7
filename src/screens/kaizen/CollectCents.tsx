/*
 * Lets a judged project be closed: shows the score and the reward worked out from the marks of
 * judges and public, then stores them and credits the points. Scores, rule and chief judges are
 * loaded separately and joined into one loading state, and settle turns them into figures on each
 * render. The figures shown are also the ones written. Confirming sends the project update and the
 * credit in one act call, and checkAgain receives its answer together with the loaded rows.
 */
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { creditOf } from '../../components/saving/credit'
import {
  act,
  ActionButton,
  checkAgain,
  Empty,
  InfoRow,
  Missing,
  Page,
  readMe,
  Section,
  step,
  together,
  useRows,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import type { JudgeScore } from '../../records/kaizen'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizen } from '../../services/operations/kaizen'
import { settle } from './settlement'

/** What of the rule the reward is worked out from. */
const ruleFields = [
  'scoreCentsRatio',
  'judgerScoreWeight',
  'percentOfJudgerScoredToCollect',
  'amountOfPublicScoredToCollect',
] as const

/** Ends a project that has been judged, and rewards its leader. */
export function CollectCents({ params }: ScreenProps<'CollectCents'>) {
  const { id, title, pmId, pmName } = params
  const scores = useRows('score', { KAIZEN_ID$eq: id })
  const rules = useRows('centsRule')
  // Only the number of these rows is used, as the third argument of settle.
  const chiefJudges = useRows('judger', { IS_KAIZEN_JUDGER_MAJOR$eq: 1 })
  const from = together([scores, rules, chiefJudges])
  // Runs even before the rows have arrived, when `rules.rows[0]` is still undefined. Figures from
  // a partial load are not sent, because the button stays disabled until isReady.
  const { overall, reward, missing, ...figures } = settle(scores.rows, rules.rows[0], chiefJudges.rows.length)
  const { judgeScore, publicScore } = figures
  const isReady = !from.busy && !from.failed
  // while they load again, the scores stay
  const isKnown = isReady || (!from.failed && scores.rows.length > 0)

  const collect = async () => {
    const me = await readMe()
    // Returns before anything is written, since the department below may have to come from the
    // user's own file.
    if (!me) return undefined
    // a regular meeting belongs to no department: that of its leader counts
    const department = params.department ?? me.departmentName
    // Status 3 ends the project and the credit pays its leader; both take their amount from
    // `reward` and have to agree. Beside the steps, act receives what they rest on: status 2, the
    // points and isMajor of the scores, and the rule fields that the reward is worked out from.
    const answer = await act(
      `结算 ${title}`,
      [
        step(putKaizen, { id, cents: reward, judgeScore, publicScore, status: 3 }),
        ...creditOf({
          userId: pmId,
          employeeName: pmName,
          department,
          cents: reward,
          type: 1,
          record: `完成：${title}`,
        }),
      ],
      { status: 2 },
      scores.unchanged('points', 'isMajor'),
      rules.unchanged(...ruleFields),
    )
    return checkAgain(answer, from, '评分或积分规则已有变动，请核对后重新结算')
  }

  // When the rows are there but settle reports something missing, its text becomes the title of a
  // disabled button, so the reason stands where the confirmation would be.
  return (
    <Page
      onRefresh={scores.load}
      buttons={
        isReady && missing ? (
          <Button title={missing} color={colors.orange} disabled onPress={collect} />
        ) : (
          <ActionButton
            title="确认结算"
            disabled={!isReady}
            act={collect}
            failure="操作失败，请重新发送！"
            refreshes={['refreshMyKaizen', 'refreshKz', 'refreshMyCents']}
            leave={() => navigate('MyKaizen')}
          />
        )
      }
    >
      <Missing {...from} />
      <InfoRow label="综合得分:">{isKnown && overall}</InfoRow>
      <InfoRow label="积分奖励:">{isKnown && reward}</InfoRow>
      {isKnown && (
        <>
          <Group
            title={`评委综合打分: ${judgeScore}`}
            people={`评委参与人数: ${figures.judges.length}/${figures.judgeQuorum}`}
            weight={figures.judgeWeight}
            scorer="评委"
            scores={figures.judges}
            empty="暂无评委打分"
          />
          <Group
            title={`公众综合打分: ${publicScore}`}
            people={`公众参与人数: ${figures.others.length}/${figures.publicQuorum}`}
            weight={figures.publicWeight}
            scorer="评众"
            scores={figures.others}
            empty="暂无公众打分"
          />
        </>
      )}
    </Page>
  )
}

interface GroupProps {
  title: string
  people: string
  /**
   * May be undefined; the group then prints its weight label with nothing behind it.
   */
  weight: string | undefined
  scorer: string
  scores: readonly JudgeScore[]
  empty: string
}

/**
 * Serves judges and public alike. With no scores the heading and the number of people stay, and
 * the empty text follows them.
 */
const Group = ({ title, people, weight = '', scorer, scores, empty }: GroupProps) => (
  <Section title={title}>
    <View style={styles.line}>
      <Text style={styles.small}>{people}</Text>
      <Text style={styles.small}>权重: {weight}</Text>
    </View>
    {scores.length === 0 && <Empty>{empty}</Empty>}
    {scores.map(({ id, judger, points, advice }) => (
      <View key={id}>
        <View style={styles.line}>
          <Text style={styles.text}>
            {scorer}：{judger}
          </Text>
          <Text style={styles.text}>评分：{points}</Text>
        </View>
        <Text numberOfLines={2} style={styles.small}>
          建议：{advice}
        </Text>
      </View>
    ))}
  </Section>
)

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: sizes.gap },
  text: { flexShrink: 1, fontSize: sizes.text, lineHeight: 22, color: colors.text },
  small: { flexShrink: 1, fontSize: sizes.small, lineHeight: 19, color: colors.label },
})

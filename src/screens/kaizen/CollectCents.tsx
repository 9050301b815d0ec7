import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { ActionButton, Empty, InfoRow, Page, Section, useRows, useSteps } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { readRows } from '../../models'
import type { JudgeScore } from '../../records/kaizen'
import { succeeded } from '../../services/api'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizen } from '../../services/operations/kaizen'
import { newCredit } from '../../services/points'
import { keepSettlement, openSettlement } from './openSettlements'
import { Missing } from './parts'
import { settle } from './settlement'

/** Ends a project that has been judged, and rewards its leader. */
export function CollectCents({ params }: ScreenProps<'CollectCents'>) {
  const { id, title, pmId, pmName, department } = params
  const scores = useRows('score', { KAIZEN_ID$eq: id })
  const rules = useRows('centsRule')
  const chiefJudges = useRows('judger', { IS_KAIZEN_JUDGER_MAJOR$eq: 1 })
  const lists = [scores, rules, chiefJudges]
  const { overall, reward, missing, ...figures } = settle(scores.rows, rules.rows[0], chiefJudges.rows.length)
  const { judgeScore, publicScore } = figures
  const isReady = lists.every(({ busy, failed }) => !busy && !failed)
  // its points alone are missing, whoever may judge by now
  const isFinished = Number(params.status) === 3
  const inTurn = useSteps()

  const record = `完成：${title}`
  const read = async () => (await readRows('oneKaizen', { ID$eq: id }))?.[0]
  const finish = async () => {
    const project = await read()
    if (!project) return undefined
    if (Number(project.status) !== 3) {
      await keepSettlement(id, { add: {}, write: {} })
      return putKaizen({ id, cents: reward, judgeScore, publicScore, status: 3 })
    }
    // our own request may have arrived without an answer; the ledger is written last
    const entries = await readRows('centsFlow', { USER_ID$eq: pmId, RECORD$eq: record })
    if (!entries) return undefined
    if (!entries.length && (await openSettlement(id))) return { code: 200 }
    await keepSettlement(id)
    return { code: 409, msg: '该项目已结算' }
  }
  const pay = async () => {
    // as it was stored: another score may have come between two tries
    const cents = (await read())?.cents
    if (cents == null) return undefined
    const tries = (await openSettlement(id)) ?? { add: {}, write: {} }
    const credit = newCredit(tries, () => keepSettlement(id, tries))
    const answer = await credit({ userId: pmId, employeeName: pmName, department, cents, type: 1, record })
    if (succeeded(answer)) await keepSettlement(id)
    return answer
  }
  const collect = () =>
    inTurn([
      ['project', finish],
      ['points', pay],
    ])

  return (
    <Page
      onRefresh={scores.load}
      buttons={
        isReady && missing && !isFinished ? (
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
      {lists.map((list, index) => (
        <Missing key={index} {...list} />
      ))}
      <InfoRow label="综合得分:">{overall}</InfoRow>
      <InfoRow label="积分奖励:">{reward}</InfoRow>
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
    </Page>
  )
}

interface GroupProps {
  title: string
  people: string
  weight: string | undefined
  scorer: string
  scores: readonly JudgeScore[]
  empty: string
}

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

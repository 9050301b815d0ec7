/*
 * Adds up the weights of the chosen options and stores them as the user's score for the project.
 * The sheet and the earlier score are loaded for display, but save reads the user, score and
 * project again and decides by those, since the screen may be out of date. The button waits until
 * both displayed lists are loaded.
 */
import { useState } from 'react'
import {
  called,
  checkAgain,
  InfoRow,
  Missing,
  Page,
  readMe,
  SaveButton,
  saveOnce,
  Section,
  TextRow,
  together,
  useRows,
} from '../../components/kit'
import { RadioGroup } from '../../components/RadioGroup'
import { readRows, useSlice } from '../../models'
import { total } from '../../records/fields'
import type { RatingSheetRow } from '../../records/kaizen'
import type { ScreenProps } from '../../services/navigation'
import { putScore } from '../../services/operations/kaizen'
import { Title } from './shared'

/** Judges a project: one answer to each question of the sheet. Whoever judges again replaces his score. */
export function Score({ params: { id, title } }: ScreenProps<'Score'>) {
  const mine = { JUDGER_ID$eq: useSlice('login').userId, KAIZEN_ID$eq: id }
  const earlier = useRows('score', mine)
  const sheet = useRows('kaizenRatingSheet', undefined, 'refreshKrs')
  // Holds the option objects of the loaded sheet, compared by identity. Picking one first removes
  // the other options of its question, so a question adds at most one weight.
  const [answers, setAnswers] = useState<readonly Pick<RatingSheetRow, 'weight'>[]>([])
  const [advice, setAdvice] = useState('')
  // an answer that has been changed meanwhile stands there unchosen
  const given = sheet.rows.flatMap(({ data = [] }) => data.filter(option => answers.includes(option)))
  const points = total(given, ({ weight }) => weight)
  // With 5 questions, 3 answers are partial; 0 are not, because then an existing score keeps its
  // points and there is nothing to ask about.
  const isPartial = given.length > 0 && given.length < sheet.rows.length
  const before = earlier.rows.at(0)
  const question = { message: `还有题目没有选择。评分将由 ${before?.points ?? 0} 变为 ${points}，是否提交？` }
  const save = async () => {
    // one that was stored on another phone, or without an answer, is replaced as well
    const [me, scores, projects] = await Promise.all([
      readMe(),
      readRows('score', mine),
      readRows('oneKaizen', { ID$eq: id }),
    ])
    // A missing result ends the save; an empty list of scores does not, as a first score has no
    // former row.
    if (!me || !scores || !projects) return undefined
    if (Number(projects[0]?.status) === 3) return '该项目已结算，不能再评审'
    const former = scores.at(0)
    // The id of the former row makes this a change of it; without one the score is new. With a
    // former 12 points and no answers, points is left out and 12 stands.
    const score = {
      id: former?.id,
      kaizenId: id,
      // who only has something to add leaves his score as it was
      ...((given.length || !former) && { points }),
      advice,
      judger: me.realName,
      judgerId: me.userId,
      isMajor: me.isKaizenJudgerMajor,
    }
    const answer = await saveOnce(putScore, score, sheet.unchanged('subject', 'data'))
    return checkAgain(answer, sheet, '评分表已有变动，请核对后重新提交')
  }
  const from = together([sheet, earlier])
  return (
    <Page
      buttons={
        <SaveButton
          title="提交"
          save={save}
          disabled={from.busy || from.failed}
          question={before && isPartial ? question : undefined}
          failure="保存失败，请重新发送"
          refreshes="refreshKrs"
        />
      }
    >
      <Title>{title}</Title>
      {before ? (
        <InfoRow label="最近一次的评分为">{before.points}</InfoRow>
      ) : (
        !earlier.busy && !earlier.failed && <InfoRow label="首次评价" />
      )}
      <Missing {...from} />
      {sheet.rows.map(({ subject, data = [] }, index) => (
        <Section key={index} title={`${index + 1}. ${subject ?? ''}`}>
          <RadioGroup
            choices={called(data, option => option.options)}
            value={data.find(option => answers.includes(option))}
            onChange={option => setAnswers([...answers.filter(answer => !data.includes(answer)), option])}
          />
        </Section>
      ))}
      <TextRow
        label="改善建议（不足之处）"
        placeholder="请输出你对该项目的看法或是建议"
        multiline
        value={advice}
        onChangeText={setAdvice}
      />
    </Page>
  )
}

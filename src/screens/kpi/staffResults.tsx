/*
 * Lets somebody score another person's targets for one review and sum them up in a single result.
 * A person picked from the subordinates leads to that person's targets and result; pressing a
 * target opens the form that scores it. The overall score is not typed anywhere: weightedScore
 * computes it from the targets, both when the summary is stored and when a score changes
 * afterwards. Both saves refresh 'refreshSubAss', the name that the two lists here listen to.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Button } from '../../components/Button'
import {
  act,
  Empty,
  InfoRow,
  Missing,
  onlyIf,
  Page,
  Panel,
  RadioRow,
  SaveButton,
  saveOnce,
  step,
  still,
  TextRow,
  together,
  useForm,
  useRows,
  useSubmit,
} from '../../components/kit'
import { card } from '../../components/theme'
import { readRows } from '../../models'
import { sameId } from '../../records/fields'
import { assessmentConclusions, type AssessmentResult } from '../../records/kpi'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKpiAssRes, putKpiAssSub, queryKpiAssRes, queryKpiEmployee } from '../../services/operations/kpi'
import { failure, resultOf, sheetOf } from './requests'
import { ResultCard, ScoredTarget, TargetRows } from './results'
import { weightedScore } from './score'
import { aboutPerson, Subordinates } from './Subordinates'

export function KpiAssRevise({ params: stage }: ScreenProps<'KpiAssRevise'>) {
  return <Subordinates open={person => navigate('SubKpiAssList', aboutPerson(person, stage))} />
}

export function SubKpiAssList({ params }: ScreenProps<'SubKpiAssList'>) {
  // The nulls stand in for params that are absent, so that the filters and the stored result get
  // an explicit null instead of undefined.
  const { userId = null, realName, kpiYear = null, kpiType = null } = params
  const targets = useRows(queryKpiEmployee, { USER_ID$eq: userId, ...sheetOf(params) }, 'refreshSubAss')
  const results = useRows(queryKpiAssRes, resultOf(userId, params), 'refreshSubAss')
  const [isOpen, setOpen] = useState(false)
  /** What has been chosen or typed here and is not stored yet. */
  const [draft, setDraft] = useState<Summary>({})
  const stored = results.rows.at(0)
  // The draft is spread last, so a field touched here wins over the stored one, and an untouched
  // field still follows what is loaded.
  const { assRes, assSummary }: Summary = { ...stored, ...draft }
  // Computed anew on each render. Weights 60 and 40 with scores 8 and 7 give 760 / 100 = 7.6.
  const assScore = weightedScore(targets.rows)
  const submit = useSubmit()

  // Stores the conclusion and comment together with the score as computed from the targets on
  // screen. The two conditions, isSame and isScored, tie the save to the result and the scores
  // that this summary was based on.
  const save = () => {
    const result = { employeeId: userId, employeeName: realName, kpiYear, kpiType, assScore, assSummary, assRes }
    const isScored = targets.unchanged('assScore', 'targetWeight')
    // there is one of each review
    const isSame = stored ? { assRes: stored.assRes, assSummary: stored.assSummary } : results.unchanged()
    return saveOnce(putKpiAssRes, { id: stored?.id ?? null, ...result }, isSame, isScored)
  }
  const confirm = async () => {
    // A save that did not succeed ends here: the panel stays open and the draft is kept for
    // another press.
    if (!(await submit(save, { refreshes: 'refreshSubAss', failure }))) return
    setOpen(false)
    // Awaited before the draft is dropped, as the fields would otherwise fall back to the old
    // stored values for a moment. Each edit makes a new draft object, so comparing identity tells
    // whether something was typed during the wait.
    await results.load()
    // somebody may be typing again by now
    setDraft(now => (now === draft ? {} : now))
  }
  const from = together([targets, results])
  // the score of targets that are not there yet would be 0
  const isKnown = targets.rows.length > 0 || !(from.busy || from.failed)
  // Pressing a result card while the targets are unknown passes false, so the panel stays shut
  // rather than offering a 0 to be stored.
  const open = () => setOpen(isKnown)
  return (
    <Page onRefresh={from.load}>
      <Missing {...from} />
      {results.rows.map(result => (
        <ResultCard key={result.id} result={result} onPress={open} />
      ))}
      {!stored && isKnown && (
        <View style={styles.summarise}>
          <Button title="总结" onPress={open} />
        </View>
      )}
      {targets.rows.map(target => (
        <ScoredTarget key={target.id} target={target} done={5} onPress={() => navigate('EditKpiRevise', target)} />
      ))}
      {!targets.rows.length && !targets.busy && !from.failed && (
        <Empty>TA还未设置自己的绩效指标，请点击上方按钮帮TA添加</Empty>
      )}
      <Panel title="绩效总结" visible={isOpen} onClose={() => setOpen(false)} onConfirm={confirm}>
        <InfoRow label="综合得分：" unit=" 分">
          {assScore}
        </InfoRow>
        <RadioRow
          label="最终结论："
          choices={assessmentConclusions.map(text => ({ label: text, value: text as string }))}
          value={assRes}
          onChange={chosen => setDraft(now => ({ ...now, assRes: chosen }))}
        />
        <TextRow
          label="综合评价："
          multiline
          value={assSummary ?? ''}
          onChangeText={text => setDraft(now => ({ ...now, assSummary: text }))}
        />
      </Panel>
    </Page>
  )
}

/**
 * The part of a result that a person decides. The score is left out because it is derived.
 */
type Summary = Pick<AssessmentResult, 'assRes' | 'assSummary'>

/** From 0 to 10; beyond, the field begins anew. */
const scoreOf = (typed: string) => (Number(typed) > 10 || Number(typed) < 0 ? '' : typed)

export function EditKpiRevise({ params: target }: ScreenProps<'EditKpiRevise'>) {
  const { id, userId, year: kpiYear, kpiType, targetName, assValue, assDisc, assScore } = target
  const form = useForm(putKpiAssSub, { id: null, assValue: null, assDisc: null, assScore: null }, target)
  // Stores the changed fields of this target and brings a result already written into line with
  // them. The targets and results are read at the moment of saving, since the params hold this one
  // target alone.
  const save = async () => {
    // A target keeps its year as `year`, while the review is described with `kpiYear`; hence the
    // renaming above.
    const review = { kpiYear, kpiType }
    const [results, targets] = await Promise.all([
      readRows(queryKpiAssRes, resultOf(userId, review)),
      readRows(queryKpiEmployee, { USER_ID$eq: userId, ...sheetOf(review) }),
    ])
    // Without both lists the overall score cannot be computed, so nothing is stored, not even the
    // target.
    if (!results || !targets) return undefined
    const { changes } = form
    // The rows just read still hold the score from before this save, so the changes are laid over
    // the matching one. With two weights of 50 and scores 6 and 8, raising the 6 to 10 gives 900 /
    // 100 = 9 instead of 7.
    const corrected = weightedScore(targets.map(each => (sameId(each.id, id) ? { ...each, ...changes } : each)))
    // a result that was written before follows the scores that it is made of
    const stale = results.filter(result => Number(result.assScore) !== corrected)
    // With no stale result, the target is the sole step. The last argument carries the three
    // fields as they were when the form opened.
    return act(
      `${targetName} 评分`,
      [
        step(putKpiAssSub, { id, employeeId: userId, ...changes }),
        // held up, it must not undo what a further score has made of it
        ...stale.flatMap(result =>
          onlyIf(
            still(queryKpiAssRes, { ID$eq: result.id }, [result], 'assScore'),
            step(putKpiAssRes, { id: result.id, assScore: corrected }),
          ),
        ),
      ],
      { assValue, assDisc, assScore },
    )
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshSubAss" failure={failure} />}>
      <TargetRows target={target} />
      <TextRow label="指标结果" {...form.text('assValue')} />
      <TextRow
        label="结果评分"
        placeholder="请输入0到10"
        numeric
        keyboardType="number-pad"
        clean={scoreOf}
        value={String(form.values.assScore ?? '')}
        onChangeText={text => form.set({ assScore: text || null })}
      />
      <TextRow label="结果评价" multiline {...form.text('assDisc')} />
    </Page>
  )
}

/**
 * The padding follows the spread so that it overrides what the card may set.
 */
const styles = StyleSheet.create({ summarise: { ...card, padding: 0 } })

/*
 * Lets people judge their own targets and later agree to what their superior concluded. KpiSelfAss
 * lists the targets of the review and opens EditSelfAss for one of them; saving there sends
 * refreshKpiSelfAss, which reloads the list. KpiAssConfirm loads the targets and the superior's
 * result side by side, and confirming moves all targets to status 6, provided that neither has
 * changed since it was shown.
 */
import { HeaderButton, useHeader } from '../../components/Header'
import {
  Cell,
  Empty,
  Heading,
  InfoRow,
  Missing,
  Page,
  SaveButton,
  TextRow,
  together,
  useForm,
  useRows,
  useSubmit,
  WholeList,
} from '../../components/kit'
import { useSlice } from '../../models'
import { numberOf } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKpiAssSelf, queryKpiAssResSelf, queryKpiSelf } from '../../services/operations/kpi'
import { failure, finishStage, sheetOf } from './requests'
import { Notice, ResultCard, ScoredTarget, TargetRows } from './results'
import { TargetCard } from './TargetCard'

/**
 * The blue edge stays on a card until its status is 4, so it marks the targets that still wait for
 * a self-assessment.
 */
export function KpiSelfAss({ params: stage }: ScreenProps<'KpiSelfAss'>) {
  return (
    <WholeList of={queryKpiSelf} query={sheetOf(stage)} reloadOn="refreshKpiSelfAss" empty="您未设置自己的绩效指标">
      {target => (
        <TargetCard target={target} done={4} onPress={() => navigate('EditSelfAss', target)}>
          <Cell label="结果" wide>
            {target.assValue || '未设置'}
          </Cell>
          <Cell label="评价" wide>
            {target.assDisc || '未设置'}
          </Cell>
        </TargetCard>
      )}
    </WholeList>
  )
}

export function EditSelfAss({ params: target }: ScreenProps<'EditSelfAss'>) {
  const { userId } = useSlice('login')
  const form = useForm(putKpiAssSelf, { id: null, assValue: null, assDisc: null }, target)
  // A result of 95 on a personal target reads 95%, while 0.95 on one shared with the organisation
  // stays without a unit.
  const { targetValue, status, assValue, isSetOrgKpi } = target
  // those of an organisation are in yuan, pieces or shares of 1, and a text names its own unit
  const isPercent = !isSetOrgKpi && numberOf(assValue) !== undefined
  // A result that came with the target is shown read-only. The choice looks at the target and not
  // at the form, so the field does not turn into plain text while somebody types.
  return (
    <Page
      buttons={
        <SaveButton
          question={{ title: '提交', message: '提交后该项不可再修改，确定吗？' }}
          save={() => form.save({ userId }, { targetValue, status })}
          refreshes="refreshKpiSelfAss"
          failure={failure}
        />
      }
    >
      <TargetRows target={target} />
      {assValue ? (
        <InfoRow label="指标结果" unit={isPercent ? '%' : undefined}>
          {assValue}
        </InfoRow>
      ) : (
        <TextRow label="指标结果" {...form.text('assValue')} />
      )}
      <TextRow label="结果评价" multiline {...form.text('assDisc')} />
    </Page>
  )
}

export function KpiAssConfirm({ params: stage }: ScreenProps<'KpiAssConfirm'>) {
  const { userId } = useSlice('login')
  const { kpiYear = null, kpiType = null } = stage
  // Both requests listen to the same event, so targets and conclusion are renewed together after
  // confirming.
  const targets = useRows(queryKpiSelf, sheetOf(stage), 'refreshSubAss')
  const results = useRows(queryKpiAssResSelf, { KPI_YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType }, 'refreshSubAss')
  const submit = useSubmit()
  const confirm = () => {
    // Confirming also agrees to the superior's conclusion. If score, grade or summary were
    // rewritten after loading, the person would otherwise accept words never seen.
    const isSameResult = results.unchanged('assScore', 'assRes', 'assSummary')
    // If all targets are already beyond 6, finishStage reports success without writing, so none of
    // them falls back.
    return submit(() => finishStage(6, stage, userId, targets, isSameResult), { refreshes: 'refreshSubAss', failure })
  }
  useHeader({ right: <HeaderButton label="确定" onPress={confirm} /> })
  const from = together([targets, results])
  // Missing gets no text for an empty answer here, because targets and results can be empty
  // independently and each has its own message below.
  return (
    <Page onRefresh={from.load}>
      <Heading>
        {kpiYear}
        {kpiType}
      </Heading>
      <Missing {...from} />
      {results.rows.map(result => (
        <ResultCard key={result.id} result={result} />
      ))}
      {!results.rows.length && !results.busy && !results.failed && <Notice>糟糕，您的主管还没给你做绩效总结！</Notice>}
      {targets.rows.map(target => (
        <ScoredTarget key={target.id} target={target} done={6} />
      ))}
      {!targets.rows.length && !targets.busy && !targets.failed && <Empty>您未设置自己的绩效指标</Empty>}
    </Page>
  )
}

/*
 * Shows the rule for improvement points and lets it be created or edited. Two field tables drive
 * both screens: an entry holds a field name of the rule, the label for showing it and the label
 * for typing it. The showing screen takes the first loaded row and hands it to the editing screen,
 * which saves through putCentsRule. Saving names 'refreshCr', the same name under which the
 * showing screen loads its rows.
 */
import { Button } from '../../components/Button'
import { Heading, InfoRow, Missing, Page, SaveButton, TextRow, useForm, useRows } from '../../components/kit'
import type { CentsRule as Rule } from '../../records/kaizen'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putCentsRule } from '../../services/operations/kaizen'

/**
 * `as const` keeps the names as literals, so `of[name]` and `form.text(name)` are checked against
 * the real fields.
 */
const projects = [
  ['scoreCentsRatio', '评分/积分比例', '评分/积分比例'],
  ['judgerScoreWeight', '评委打分比重', '评委打分权重'],
  ['percentOfJudgerScoredToCollect', '最低评委人数比例', '最低评委参评率'],
  ['amountOfPublicScoredToCollect', '公众打分最少人量', '最少公众参评数'],
] as const
const findings = [['discoveryCentsRatio', '发现积分奖励', '发现积分奖励']] as const

export function CentsRule({ params }: ScreenProps<'CentsRule'>) {
  const rules = useRows('centsRule', undefined, 'refreshCr')
  const rule = rules.rows.at(0)
  const values = (fields: typeof projects | typeof findings, of: Rule) =>
    fields.map(([name, label]) => (
      <InfoRow key={name} label={label}>
        {of[name] || ''}
      </InfoRow>
    ))
  // a second rule would never apply: whether there is one has to be known first
  const isKnown = !!rule || (!rules.busy && !rules.failed)
  // With a rule at hand the button stays while the rows load again.
  const canEdit = isKnown && !params?.isReadOnly
  return (
    <Page buttons={canEdit && <Button title={rule ? '编辑' : '新建'} onPress={() => navigate('EditCr', rule)} />}>
      <Missing {...rules} empty={params?.isReadOnly && '暂无积分规则'} />
      {rule && (
        <>
          <Heading>改善积分部分</Heading>
          {values(projects, rule)}
          <Heading>发现积分部分</Heading>
          {values(findings, rule)}
        </>
      )}
    </Page>
  )
}

export function EditCr({ params }: ScreenProps<'EditCr'>) {
  // Pressing 新建 passes no rule, so params is undefined and these nulls are what the form has to
  // start from.
  const start = {
    id: null,
    scoreCentsRatio: null,
    judgerScoreWeight: null,
    percentOfJudgerScoredToCollect: null,
    amountOfPublicScoredToCollect: null,
    discoveryCentsRatio: null,
  }
  const form = useForm(putCentsRule, start, params)
  const inputs = (fields: typeof projects | typeof findings) =>
    fields.map(([name, , label]) => <TextRow key={name} label={label} numeric {...form.text(name)} />)
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshCr" success="保存成功！" />}>
      <Heading>改善积分部分</Heading>
      {inputs(projects)}
      <Heading>发现积分部分</Heading>
      {inputs(findings)}
    </Page>
  )
}

import { Heading, InfoRow, Page, TextRow, useFields, useSubmit } from '../../components/kit'
import { Button } from '../../components/Button'
import { HeaderButton, useHeader } from '../../components/Header'
import { useGoBack } from '../../components/screenContext'
import type { ProjectStages } from '../../records/kaizen'
import { formatDate } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { putProject } from '../../services/operations/kaizen'
import { HeadLine, ProjectHead } from './shared'
import { stages } from './stages'
import { TeamEditor } from './team'

/** The fields that were filled in with something new. An emptied one is not among them: what is stored stays. */
export const changesOf = <V extends object>(values: V, before: { [K in keyof V]?: unknown }): Partial<V> =>
  Object.fromEntries(
    Object.entries(values).filter(([name, value]) => value && String(value) !== String(before[name as keyof V] ?? '')),
  ) as Partial<V>

const nothing = {
  chanceDisc: null,
  investByCash: null,
  investOthers: null,
  revenueByCash: null,
  revenueOthers: null,
  msDefine: null,
  msMeasure: null,
  msAnalysis: null,
  msImplements: null,
  msControl: null,
}

/** What a project is about, what it costs and brings, and who works on it. */
export function EditBasic({ params }: ScreenProps<'EditBasic'>) {
  const { stages: record } = params
  // until somebody writes an introduction, the finding's description stands there
  const before: ProjectStages = { ...record, chanceDisc: record?.chanceDisc || params.chanceDisc }
  const form = useFields(nothing, before)
  const submit = useSubmit()
  const leave = useGoBack()
  const failure = '操作失败，请重新发送！'
  const save = () =>
    submit(() => (record?.id ? putProject({ id: record.id, ...changesOf(form.values, before) }) : failure), {
      failure,
      leave,
    })
  useHeader({ right: <HeaderButton label="保存" onPress={() => void save()} /> })
  return (
    <Page buttons={<Button title="保存" onPress={save} />}>
      <ProjectHead project={params}>
        <HeadLine>{params.pmName}</HeadLine>
        <HeadLine>{params.region}</HeadLine>
      </ProjectHead>
      <TextRow label="项目简介" multiline maxLength={60} {...form.text('chanceDisc')} />
      <Heading>关键指标</Heading>
      <InfoRow label="项目目标:">{params.object}</InfoRow>
      <InfoRow label="项目范围:">{params.region}</InfoRow>
      <InfoRow label="项目周期:">
        {formatDate(params.startDate)} 至 {formatDate(params.endDate)}
      </InfoRow>
      <TextRow label="项目资金投入(元):" numeric maxLength={10} {...form.text('investByCash')} />
      <TextRow label="项目非资金投入:" multiline maxLength={60} {...form.text('investOthers')} />
      <TextRow label="项目经济收益(元/年):" numeric maxLength={10} {...form.text('revenueByCash')} />
      <TextRow label="项目其他收益:" multiline maxLength={60} {...form.text('revenueOthers')} />
      <Heading>项目里程碑</Heading>
      {stages.map(({ name, milestone }) => (
        <TextRow key={name} label={name} maxLength={20} {...form.text(milestone)} />
      ))}
      <TeamEditor project={params} />
    </Page>
  )
}

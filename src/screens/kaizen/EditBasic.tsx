/*
 * Edits the introduction, figures and milestones of a project, with the team editor below. The
 * form works on params.stages, while leader, goal, region and period come from params itself and
 * are only shown. A header button and one at the foot run the same save.
 */
import { Heading, InfoRow, Page, TextRow, useForm, useSubmit } from '../../components/kit'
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

/**
 * Milestone inputs are built from the stages list, so a milestone field added there needs its
 * entry here too.
 */
const nothing = {
  id: null,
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
  // Renamed because `stages` is already the imported list that the milestone inputs are built
  // from.
  const { stages: record } = params
  // until somebody writes an introduction, the finding's description stands there
  const before: ProjectStages = { ...record, chanceDisc: record?.chanceDisc || params.chanceDisc }
  const form = useForm(putProject, nothing, before)
  const submit = useSubmit()
  const leave = useGoBack()
  const failure = '操作失败，请重新发送！'
  // Changes of { msDefine: '', investByCash: '500' } give { msDefine: undefined } as the extra
  // values for form.save. The text '0' is truthy and so remains an ordinary change.
  const save = () => {
    // what stands there can be rewritten here, but not taken away
    const emptied = Object.entries(form.changes).flatMap(([name, value]) => (value ? [] : [[name, undefined]]))
    // Without the id of a stages record nothing is saved, and the failure text is the result.
    const store = () => (record?.id ? form.save(Object.fromEntries(emptied)) : failure)
    return submit(store, { failure, leave, isForm: true })
  }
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

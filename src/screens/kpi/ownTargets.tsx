/*
 * Covers a person's own targets from drafting to agreement. PreSetKpiTarget lists them and leads
 * to the forms for adding and editing, which are the shared ones from TargetForm filled with the
 * person's own organisation and operations. ConfirmKpiTarget moves the whole sheet to status 3,
 * and MonitorKpiTarget shows a year's targets read-only.
 */
import { HeaderButton, useHeader } from '../../components/Header'
import { AddLink, CardList, Cell, readMe, step, useMe, useRows, useSubmit, WholeList } from '../../components/kit'
import { useSlice } from '../../models'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteKpiSelf, putKpiSelf, queryKpiSelf } from '../../services/operations/kpi'
import { failure, finishStage, sheetOf } from './requests'
import { TargetCard } from './TargetCard'
import { EditTarget, NewTarget } from './TargetForm'

/**
 * Keeps two cases apart: no answer passes through and ends the save without a message, while a
 * person without organisation gives null. An orgId left undefined must become null, or it would be
 * taken for a missing answer.
 */
const myOrganisation = async () => {
  const me = await readMe()
  return me && (me.orgId ?? null)
}

export function PreSetKpiTarget({ params: stage }: ScreenProps<'PreSetKpiTarget'>) {
  return (
    <>
      <AddLink title="添加" onPress={() => navigate('NewKpiTarget', stage)} />
      <WholeList
        of={queryKpiSelf}
        query={sheetOf(stage)}
        reloadOn="refreshPreSetKpi"
        empty="您还未设置自己的绩效指标，请点击上方“添加”按钮"
      >
        {target => <TargetCard target={target} onPress={() => navigate('EditSelfKpiTarget', target)} />}
      </WholeList>
    </>
  )
}

export function NewKpiTarget({ params: stage }: ScreenProps<'NewKpiTarget'>) {
  // Serves the position, which decides whether the form offers to share the target with the
  // organisation.
  const { me } = useMe()
  return (
    <NewTarget
      review={stage}
      position={me?.positionTitle}
      orgIdOf={myOrganisation}
      storing={async target => {
        // Read anew on saving, so the row gets the department the person belongs to now, not the
        // one from when the form was opened. Without an answer no step is made.
        const now = await readMe()
        return now && step(putKpiSelf, { departmentName: now.departmentName, ...target })
      }}
      refreshes="refreshPreSetKpi"
    />
  )
}

/**
 * Status 1 or none leaves the target open; from 2 on the delete button is disabled and saving
 * answers with this text.
 */
export function EditSelfKpiTarget({ params: target }: ScreenProps<'EditSelfKpiTarget'>) {
  return (
    <EditTarget
      target={target}
      closed={Number(target.status) > 1 && '上级已复核该指标，不能再修改'}
      orgIdOf={myOrganisation}
      put={putKpiSelf}
      remove={deleteKpiSelf}
      refreshes="refreshPreSetKpi"
    />
  )
}

export function ConfirmKpiTarget({ params: stage }: ScreenProps<'ConfirmKpiTarget'>) {
  const { userId } = useSlice('login')
  // Loaded here and not by a WholeList, because confirming needs the rows and the check that they
  // are unchanged.
  const targets = useRows(queryKpiSelf, sheetOf(stage), 'refreshPreSetKpi')
  const submit = useSubmit()
  const confirm = () => submit(() => finishStage(3, stage, userId, targets), { refreshes: 'refreshPreSetKpi', failure })
  useHeader({ right: <HeaderButton label="确认" onPress={confirm} /> })
  return (
    <CardList {...targets} empty="您未设置自己的绩效指标">
      {target => <TargetCard target={target} done={3} />}
    </CardList>
  )
}

/** The targets of the year, while no stage is open. */
export function MonitorKpiTarget({ params: { kpiYear } }: ScreenProps<'MonitorKpiTarget'>) {
  // No condition on the type, so annual and half-year targets come mixed; that is why each card
  // names its type.
  const query = { YEAR$eq: kpiYear, GMT_CREAT$orderBy: 'ASC', KPI_TYPE$orderBy: 'ASC' } as const
  return (
    <WholeList of={queryKpiSelf} query={query} empty="您未设置自己的绩效指标">
      {target => (
        <TargetCard target={target}>
          <Cell label="类别">{target.kpiType}</Cell>
        </TargetCard>
      )}
    </WholeList>
  )
}

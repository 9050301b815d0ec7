/*
 * Lets somebody set and correct the targets of another person and then hand them on to the next
 * stage. The chosen person's params travel from screen to screen, and userId and orgId in them
 * decide whom a stored target belongs to. Adding, editing and finishing share the name
 * 'refreshSubKpi', which the list listens to.
 */
import { HeaderButton, useHeader } from '../../components/Header'
import { AddLink, CardList, step, useRows, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteKpiSub, putKpiSub, queryKpiEmployee } from '../../services/operations/kpi'
import { failure, finishStage, sheetOf } from './requests'
import { aboutPerson, Subordinates } from './Subordinates'
import { TargetCard } from './TargetCard'
import { EditTarget, NewTarget } from './TargetForm'

export function ReviseKpiTarget({ params: stage }: ScreenProps<'ReviseKpiTarget'>) {
  return <Subordinates open={person => navigate('SubKpiTargetList', aboutPerson(person, stage))} />
}

export function SubKpiTargetList({ params }: ScreenProps<'SubKpiTargetList'>) {
  const { userId = null, orgId } = params
  const submit = useSubmit()
  const leave = useGoBack()
  const targets = useRows(queryKpiEmployee, { USER_ID$eq: userId, ...sheetOf(params) }, 'refreshSubKpi')
  // The 2 is the stage being finished, the same number that the cards below get as `done`.
  const finish = () =>
    submit(() => finishStage(2, params, userId, targets), { refreshes: 'refreshSubKpi', failure, leave })
  useHeader({ right: <HeaderButton label="提交" onPress={finish} /> })
  // orgId comes before the spread, so a target that has an orgId of its own keeps it.
  return (
    <>
      <AddLink title="添加" onPress={() => navigate('NewSubKpiTarget', params)} />
      <CardList {...targets} empty="TA还未设置自己的绩效指标，请点击上方按钮帮TA添加">
        {target => (
          <TargetCard target={target} done={2} onPress={() => navigate('EditSubKpiTarget', { orgId, ...target })} />
        )}
      </CardList>
    </>
  )
}

export function NewSubKpiTarget({ params }: ScreenProps<'NewSubKpiTarget'>) {
  // The owner is taken from the params and not from whoever is logged in, because the target is
  // stored for somebody else.
  const { userId = null, orgId = null, positionTitle } = params
  return (
    <NewTarget
      review={params}
      position={positionTitle}
      orgIdOf={() => orgId}
      storing={target => step(putKpiSub, { userId, ...target })}
      refreshes="refreshSubKpi"
    />
  )
}

export function EditSubKpiTarget({ params }: ScreenProps<'EditSubKpiTarget'>) {
  const { userId = null, orgId = null } = params
  return (
    <EditTarget
      target={params}
      orgIdOf={() => orgId}
      put={putKpiSub}
      remove={deleteKpiSub}
      userId={userId}
      refreshes="refreshSubKpi"
    />
  )
}

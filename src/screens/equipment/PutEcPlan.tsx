/*
 * Collects who does a care, on which day and between which times, and saves it as a plan. The care
 * item comes with the navigation parameters and has no row of its own. Each row writes its value
 * into the form, and the form's `save` sends it through `putEcPlan`. Saving triggers
 * `refreshEcPlan`, so lists of plans that listen to it load again.
 */
import { StyleSheet, Text } from 'react-native'
import { DateRow, Page, SaveButton, TextRow, useForm } from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { noonOf } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putEcPlan } from '../../services/operations/equipment'

/** A new plan of a care item, or another day for one. */
export function PutEcPlan({ params: { id, ecListId, owner, equipmentName } }: ScreenProps<'PutEcPlan'>) {
  // The last argument describes the plan in words. `equipmentName` is no field of the form, so it
  // is read from the parameters; without an owner, a machine "A" gives "A 保养", as `trim` drops the
  // trailing space.
  const form = useForm(
    putEcPlan,
    { id: null, ecListId: null, owner: null, ecDay: null, ecStart: null, ecEnd: null, status: 0 },
    // its time is chosen anew
    { id, ecListId, owner },
    plan => `${equipmentName ?? ''} 保养 ${plan.owner ?? ''}`.trim(),
  )
  const { values, set, text } = form
  const { ecDay, ecStart, ecEnd } = values
  // The loose `!= null` catches undefined as well as null: `ecListId` comes from the parameters,
  // while the times start as null.
  const isComplete = [ecListId, values.owner, ecDay, ecStart, ecEnd].every(value => value != null)
  return (
    <Page
      buttons={
        <SaveButton
          title="提交"
          disabled={!isComplete}
          save={form.save}
          refreshes="refreshEcPlan"
          failure="保存失败，请重新发送！"
          leave={() => navigate('EquipmentCare')}
        />
      }
    >
      <TextRow label="责任人： " {...text('owner')} />
      <Text style={styles.note}>注意：若需要占用排产时间，请事先与排产负责人确认是否可行，并排入生产计划</Text>
      <DateRow label="日期： " value={ecDay} onChange={day => set({ ecDay: noonOf(day) })} />
      <DateRow label="起始： " mode="time" value={ecStart} onChange={time => set({ ecStart: time.toISOString() })} />
      <DateRow label="结束： " mode="time" value={ecEnd} onChange={time => set({ ecEnd: time.toISOString() })} />
    </Page>
  )
}

const styles = StyleSheet.create({
  note: {
    paddingHorizontal: sizes.edge,
    paddingVertical: 8,
    fontSize: sizes.small,
    lineHeight: 20,
    color: colors.label,
  },
})

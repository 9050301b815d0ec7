import { useRef } from 'react'
import { StyleSheet, Text } from 'react-native'
import { ControlledCheckBox } from '../../components/CheckBox'
import {
  DeleteButton,
  InfoRow,
  Page,
  PickRow,
  SaveButton,
  TextRow,
  useFields,
  useForm,
  type Fields,
} from '../../components/kit'
import type { Result } from '../../components/saving/submit'
import { colors, sizes } from '../../components/theme'
import { unchanged } from '../../models'
import type { Draft, Id } from '../../records/fields'
import type { EmployeeTarget, Review } from '../../records/kpi'
import { succeeded, type Answer, type Save } from '../../services/api'
import type { Look } from '../../services/decisions'
import type { RefreshEvent } from '../../services/events'
import { queryKpiEmployee } from '../../services/operations/kpi'
import { digits } from './digits'
import { dropOrgTarget, keepOrgTarget } from './orgTargets'
import { failure } from './requests'

type Values = Pick<
  Draft<EmployeeTarget>,
  'targetName' | 'targetValue' | 'targetWeight' | 'targetDiscription' | 'isSetOrgKpi'
>

/** The KPIs that the plant measures by itself. */
const usualNames = ['设备综合效率', '销售额'].map(name => ({ label: name, value: name }))

const unitNote = '关于可量化指标的单位格式，金额统一单位为"元"，数量统一单位为"件"，比率统一格式为"小数点后两位"'

const ValueRows = ({ form }: { form: Fields<Omit<Values, 'targetName'>> }) => {
  const isShared = !!form.values.isSetOrgKpi
  return (
    <>
      <TextRow label="预设目标" numeric={isShared} {...form.text('targetValue')} />
      <TextRow label="指标权重" numeric unit="%" clean={digits} {...form.text('targetWeight')} />
      <TextRow label="目标描述" multiline {...form.text('targetDiscription')} />
      {isShared && <Text style={styles.note}>{unitNote}</Text>}
    </>
  )
}

type OrgIdOf = () => Promise<Id | null | undefined> | Id | null | undefined

/** The organisation's target goes first; another try sends only what has not arrived. */
const useShare = (orgIdOf: OrgIdOf, ...restsOn: Look[]) => {
  const kept = useRef<string>(undefined)
  return async (target: Omit<Parameters<typeof keepOrgTarget>[0], 'orgId'>, rest: () => Result | Promise<Result>) => {
    const content = JSON.stringify(target)
    if (kept.current !== content) {
      const answer = await keepOrgTarget({ orgId: await orgIdOf(), ...target }, ...restsOn)
      if (typeof answer === 'string' || !succeeded(answer)) return answer
      kept.current = content
    }
    return rest()
  }
}

interface NewTargetProps {
  review: Review
  /** The position of the person whose target it is: only who runs a department shares targets with it. */
  position: string | null | undefined
  orgIdOf: OrgIdOf
  create: (target: Draft<EmployeeTarget>) => Promise<Answer | undefined>
  refreshes: RefreshEvent
}

export function NewTarget({ review, position, orgIdOf, create, refreshes }: NewTargetProps) {
  const form = useFields<Values>({
    targetName: null,
    targetValue: null,
    targetWeight: null,
    targetDiscription: null,
    isSetOrgKpi: false,
  })
  const { targetName, targetValue, isSetOrgKpi } = form.values
  const sheet = { year: review.kpiYear, kpiType: review.kpiType }
  const save = () => create({ ...sheet, ...form.values })
  const share = useShare(orgIdOf)
  const saveAll = () => (isSetOrgKpi ? share({ ...sheet, targetName, targetValue }, save) : save())
  return (
    <Page buttons={<SaveButton save={saveAll} refreshes={refreshes} failure={failure} />}>
      {(position === '部门经理' || position === '主管') && (
        <ControlledCheckBox
          leftText="同时设为组织目标"
          leftTextStyle={{ color: isSetOrgKpi ? colors.red : colors.faint }}
          containerStyle={styles.check}
          isChecked={!!isSetOrgKpi}
          onClick={() => form.set({ isSetOrgKpi: !isSetOrgKpi })}
        />
      )}
      <TextRow label="指标名称" {...form.text('targetName')} />
      <PickRow
        label="常用指标"
        chosen={usualNames.find(({ value }) => value === targetName)?.label}
        choices={usualNames}
        onChange={name => form.set({ targetName: name })}
        empty="暂无数据"
      />
      <ValueRows form={form} />
    </Page>
  )
}

interface EditTargetProps {
  target: EmployeeTarget
  /** Why it can only be read. */
  closed?: string | false
  orgIdOf: OrgIdOf
  put: Save<Draft<EmployeeTarget>>
  /** Whose it is, where the operation wants to know. */
  of?: Pick<EmployeeTarget, 'userId'>
  remove: (key: { ID$eq: Id }, shown: Draft<EmployeeTarget>) => Promise<Answer | undefined>
  refreshes: RefreshEvent
}

export function EditTarget({ target, closed, orgIdOf, put, of, remove, refreshes }: EditTargetProps) {
  const { id, year, kpiType, targetName, isSetOrgKpi, targetValue, targetWeight, status } = target
  const form = useForm(
    put,
    { id: null, targetValue: null, targetWeight: null, targetDiscription: null, isSetOrgKpi: null },
    target,
  )
  const change = () => form.save(Object.keys(form.changes).length ? of : {}, { targetValue, targetWeight, status })
  const key = { year, kpiType, targetName }
  const isSame = unchanged(queryKpiEmployee, { ID$eq: id }, [target], 'status', 'targetValue', 'targetWeight')
  const share = useShare(orgIdOf, isSame)
  const isShared = isSetOrgKpi && 'targetValue' in form.changes
  const save = () => closed || (isShared ? share({ ...key, targetValue: form.values.targetValue }, change) : change())
  const removeAll = async (own: { ID$eq: Id }, shown: EmployeeTarget) => {
    if (!isSetOrgKpi) return remove(own, shown)
    const answer = await dropOrgTarget({ orgId: await orgIdOf(), ...key }, own.ID$eq, isSame)
    return succeeded(answer) ? remove(own, shown) : answer
  }
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={target}
            disabled={!!closed}
            remove={removeAll}
            question={{ title: '删除指标！', message: '删除后无法恢复，确定删除吗？' }}
            refreshes={refreshes}
            failure={failure}
          />
          <SaveButton save={save} refreshes={refreshes} failure={failure} />
        </>
      }
    >
      <InfoRow label="指标名称">{targetName}</InfoRow>
      <ValueRows form={form} />
    </Page>
  )
}

const styles = StyleSheet.create({
  check: { paddingHorizontal: sizes.edge, backgroundColor: colors.card },
  note: { padding: sizes.edge, fontSize: sizes.small, lineHeight: 20, color: colors.label },
})

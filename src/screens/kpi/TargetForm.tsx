/*
 * Builds the two forms with which a target is added or changed, whoever's it is: the caller hands
 * over how to find the organisation, how to store the row and which event reloads the lists. A
 * save first works out what the organisation's target needs, which may be a refusal in words, no
 * answer, or a list of steps. Then shareAndSave puts the person's own row behind those steps and
 * runs them as one act. Deleting goes the same way, and an existing target is compared with what
 * the screen showed, so that a delayed request cannot overwrite newer work.
 */
import { StyleSheet, Text } from 'react-native'
import { ControlledCheckBox } from '../../components/CheckBox'
import {
  act,
  DeleteButton,
  InfoRow,
  onlyIf,
  Page,
  PickRow,
  SaveButton,
  step,
  type Step,
  still,
  TextRow,
  useFields,
  useForm,
  type Fields,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { isStill } from '../../models'
import type { Draft, Id } from '../../records/fields'
import type { EmployeeTarget, Review } from '../../records/kpi'
import type { Save } from '../../services/api'
import type { Look } from '../../services/decisions'
import type { RefreshEvent } from '../../services/events'
import { queryKpiEmployee, type deleteKpiSelf } from '../../services/operations/kpi'
import { dropOrgTarget, keepOrgTarget } from './orgTargets'
import { failure } from './requests'

/**
 * The fields a new target is typed into. Year and type are left out because they come from the
 * review and are added on saving.
 */
type Values = Pick<
  Draft<EmployeeTarget>,
  'targetName' | 'targetValue' | 'targetWeight' | 'targetDiscription' | 'isSetOrgKpi'
>

/** The KPIs that the plant measures by itself. */
const usualNames = ['设备综合效率', '销售额'].map(name => ({ label: name, value: name }))

const unitNote = '关于可量化指标的单位格式，金额统一单位为"元"，数量统一单位为"件"，比率统一格式为"小数点后两位"'

/**
 * Shared by both forms, which is why the name is not part of it: a new target has a field for it,
 * an existing one shows it read-only.
 */
const ValueRows = ({ form }: { form: Fields<Omit<Values, 'targetName'>> }) => {
  // Switches the value to numeric input and shows the note on units, since keepOrgTarget turns
  // down a value that is not a number.
  const isShared = !!form.values.isSetOrgKpi
  return (
    <>
      <TextRow label="预设目标" numeric={isShared} {...form.text('targetValue')} />
      <TextRow label="指标权重" numeric keyboardType="number-pad" unit="%" {...form.text('targetWeight')} />
      <TextRow label="目标描述" multiline {...form.text('targetDiscription')} />
      {isShared && <Text style={styles.note}>{unitNote}</Text>}
    </>
  )
}

/**
 * Undefined means that no answer came and stops the save silently; null means that the person
 * belongs to no organisation, which keepOrgTarget refuses with a message.
 */
type OrgIdOf = () => Promise<Id | null | undefined> | Id | null | undefined

/** The organisation's target goes first. */
const shareAndSave = (
  shared: Awaited<ReturnType<typeof keepOrgTarget>>,
  name: string | null | undefined,
  row: Step | undefined,
  ...restsOn: Look[]
) => (typeof shared === 'string' || !shared ? shared : act(`绩效指标 ${name ?? ''}`, [...shared, row], ...restsOn))

interface NewTargetProps {
  review: Review
  /** The position of the person whose target it is: only who runs a department shares targets with it. */
  position: string | null | undefined
  orgIdOf: OrgIdOf
  /** The step that stores it for the person whose it is. */
  storing: (target: Draft<EmployeeTarget>) => Promise<Step | undefined> | Step | undefined
  refreshes: RefreshEvent
}

export function NewTarget({ review, position, orgIdOf, storing, refreshes }: NewTargetProps) {
  const form = useFields<Values>({
    targetName: null,
    targetValue: null,
    targetWeight: null,
    targetDiscription: null,
    isSetOrgKpi: false,
  })
  const { targetName, targetValue, isSetOrgKpi } = form.values
  // A review calls its year kpiYear, a target calls it year: { kpiYear: 2020, kpiType: '年度' }
  // becomes { year: 2020, kpiType: '年度' }.
  const sheet = { year: review.kpiYear, kpiType: review.kpiType }
  const save = async () => {
    // Without the tick the list of steps is empty but still truthy, so shareAndSave goes on with
    // the person's row alone. A text or undefined would end the save there.
    const shared = isSetOrgKpi ? await keepOrgTarget({ orgId: await orgIdOf(), ...sheet, targetName, targetValue }) : []
    return shareAndSave(shared, targetName, await storing({ ...sheet, ...form.values }))
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes={refreshes} failure={failure} />}>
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
  /**
   * As it was when the screen opened. Its values fill the form and are also what the stored row is
   * compared with before writing.
   */
  target: EmployeeTarget
  /** Why it can only be read. */
  closed?: string | false
  orgIdOf: OrgIdOf
  put: Save<Draft<EmployeeTarget>>
  remove: Pick<typeof deleteKpiSelf, 'write'>
  /** Whose it is, where the operations want to know. */
  userId?: Id | null
  refreshes: RefreshEvent
}

export function EditTarget({ target, closed, orgIdOf, put, remove, userId, refreshes }: EditTargetProps) {
  // The name is read from the target and cannot be edited: together with year and type it is how
  // the organisation's target is found again.
  const { id, year, kpiType, targetName, isSetOrgKpi } = target
  const form = useForm(
    put,
    { id: null, targetValue: null, targetWeight: null, targetDiscription: null, isSetOrgKpi: null },
    target,
  )
  const { changes } = form
  const key = { year, kpiType, targetName }
  // Status is compared along with the texts, so a target that moved to another stage in the
  // meantime counts as changed even if its wording is the same.
  const seen = still(
    queryKpiEmployee,
    { ID$eq: id },
    [target],
    'status',
    'targetValue',
    'targetWeight',
    'targetDiscription',
  )
  const isSame = () => isStill(seen)
  const save = async () => {
    if (closed) return closed
    // Nothing was edited, so success is reported without sending a request.
    if (!Object.keys(changes).length) return { code: 200 }
    const { targetValue } = changes
    // The organisation keeps the value but neither weight nor description, so changing just those
    // leaves its target alone. Testing with "in" also catches a value that was emptied, which a
    // truth test would miss.
    const isShared = isSetOrgKpi && 'targetValue' in changes
    const shared = isShared ? await keepOrgTarget({ orgId: await orgIdOf(), ...key, targetValue }) : []
    // held up, it must not undo a later change
    const [row] = onlyIf(seen, step(put, { id, userId, ...changes }))
    return shareAndSave(shared, targetName, row, isSame)
  }
  const removeAll = async (own: { ID$eq: Id }) => {
    // If two people of one organisation share the target with 100 and 120, deleting the one with
    // 100 makes this a step that stores 120 for the organisation. With nobody else left it is a
    // step that deletes the organisation's target.
    const shared = isSetOrgKpi ? await dropOrgTarget({ orgId: await orgIdOf(), ...key }, id) : []
    const row = step(remove, { ...own, ...(userId && { USER_ID$eq: userId }) })
    // Undefined means that some answer did not come: then the person's row stays too, as otherwise
    // the organisation could keep a target nobody stands for.
    return shared && act(`删除绩效指标 ${targetName ?? ''}`, [...shared, row], isSame)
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

/*
 * Manages the parts of machines: a filtered list, the detail of one part, a form to change it and
 * a form to enter several at once. A part names its system and its machine, and both forms ask for
 * these two and for the part's own fields through the same row components. Both also save through
 * `putParts`, one with the fields of a single part, the other with an array of parts. Saving and
 * deleting trigger `refreshEquPart`, on which the list loads again.
 */
import {
  BatchItems,
  called,
  Cell,
  ChoiceRow,
  DeleteButton,
  type Fields,
  InfoRow,
  keywordHint,
  named,
  Page,
  PagedList,
  RadioRow,
  RecordCard,
  SaveButton,
  SearchRow,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useItems,
  useRows,
} from '../../components/kit'
import type { EquipmentPart } from '../../records/equipment'
import type { Draft } from '../../records/fields'
import { formatDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putParts, queryEquipment, removeParts } from '../../services/operations/equipment'

/**
 * Shown wherever a system is picked: in the filter of the list and in the forms.
 */
const noSystems = '暂无设备系统数据'

/**
 * The systems are loaded here for the filter, and the radio row gets both the query result and the
 * names taken from its rows. A picked system is compared with `$eq`, as its full name is known;
 * the typed keywords use `$like` and match a fragment.
 */
export function EquPart() {
  const filter = useFilter('parts')
  const systems = useRows('system')
  useAddButton(() => navigate('NewEquPart'))
  return (
    <PagedList
      of="parts"
      rowHeight={80}
      query={{ EQUIPMENT_NAME$orderBy: 'ASC' }}
      reloadOn="refreshEquPart"
      filter={filter}
      filterRows={
        <>
          <RadioRow
            label="所属系统： "
            from={systems}
            choices={named('systemName')(systems.rows)}
            empty={noSystems}
            {...filter.choice('SYSTEM_NAME$eq')}
          />
          <TextRow label="所属设备： " placeholder={keywordHint} {...filter.text('EQUIPMENT_NAME$like')} />
          <TextRow label="组件名称： " placeholder={keywordHint} {...filter.text('PART_NAME$like')} />
        </>
      }
    >
      {part => (
        <RecordCard onPress={() => navigate('EquPartDetail', part)}>
          <Cell label="组件名称">{part.partName}</Cell>
          <Cell label="组件型号">{part.modelMn}</Cell>
          <Cell label="所属设备">{part.equipmentName}</Cell>
          <Cell label="所属系统">{part.systemName}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Works on the record handed over by the list and loads nothing itself. The same record goes to
 * the form when the user edits it.
 */
export function EquPartDetail({ params: part }: ScreenProps<'EquPartDetail'>) {
  useEditButton(() => navigate('PutEquPart', part))
  return (
    <Page buttons={<DeleteButton record={part} remove={removeParts} refreshes="refreshEquPart" />}>
      <InfoRow label="组件名称">{part.partName}</InfoRow>
      <InfoRow label="组件型号">{part.modelMn}</InfoRow>
      <InfoRow label="所属设备">{part.equipmentName}</InfoRow>
      <InfoRow label="所属系统">{part.systemName}</InfoRow>
      <InfoRow label="制造商">{part.manufacturer}</InfoRow>
      <InfoRow label="设计寿命" unit="小时">
        {part.designedLife}
      </InfoRow>
      <InfoRow label="最近维修">{formatDate(part.lastRepairTime)}</InfoRow>
      <InfoRow label="采购联系">{part.purchaseContact}</InfoRow>
    </Page>
  )
}

/** Where parts belong. Both are kept by name. */
const OwnerRows = ({ form, label }: { form: Fields<Draft<EquipmentPart>>; label: string }) => (
  <>
    <ChoiceRow
      label="所属系统"
      title="所属系统： "
      of="system"
      choices={named('systemName')}
      value={form.values.systemName}
      onChange={systemName => form.set({ systemName })}
      empty={noSystems}
    />
    <SearchRow
      label={label}
      placeholder="科目名称关键字"
      search={keyword => queryEquipment({ EQUIPMENT_NAME$like: keyword })}
      choices={rows => called(rows, machine => machine.equipmentName)}
      chosen={form.values.equipmentName}
      onChange={({ equipmentName }) => form.set({ equipmentName })}
    />
  </>
)

/**
 * Takes either a whole form or one entry of a batch, since both offer `text` for the same fields.
 * `lastRepairTime` has no row here, so these rows leave it as it is.
 */
const PartRows = ({ part }: { part: Fields<Draft<EquipmentPart>> }) => (
  <>
    <TextRow label="部件名称" {...part.text('partName')} />
    <TextRow label="设计寿命(小时)" numeric {...part.text('designedLife')} />
    <TextRow label="部件型号" {...part.text('modelMn')} />
    <TextRow label="制造商" {...part.text('manufacturer')} />
    <TextRow label="采购信息" {...part.text('purchaseContact')} />
  </>
)

/**
 * Kept apart from the fields of a part because the batch form asks for the owner once and for the
 * parts repeatedly. The form for one part spreads both into a single record.
 */
const owner = { systemName: null, equipmentName: null }
/**
 * Each entry of a batch starts from this same object, so nothing may write to it; otherwise later
 * entries would begin with leftover values.
 */
const newPart = {
  partName: null,
  lastRepairTime: null,
  designedLife: null,
  purchaseContact: null,
  manufacturer: null,
  modelMn: null,
}

/**
 * Changes an existing part: the blank fields come first and the parameters supply the part's
 * values, its `id` included. It leaves for the list, because the detail still holds the record
 * from before the change.
 */
export function PutEquPart({ params }: ScreenProps<'PutEquPart'>) {
  const form = useForm(putParts, { id: null, ...owner, ...newPart }, params)
  return (
    <Page
      buttons={
        <SaveButton
          save={form.save}
          refreshes="refreshEquPart"
          success="保存成功！"
          leave={() => navigate('EquPart')}
        />
      }
    >
      <OwnerRows form={form} label="设备名称" />
      <PartRows part={form} />
    </Page>
  )
}

/** Several parts of one system of a machine, saved in one go. */
export function NewEquPart() {
  // Holds just the system and the machine that the entries have in common; the parts are kept
  // separately in `parts`.
  const form = useForm(putParts, owner)
  // Starts with one blank entry, so the user can type at once without adding a part first.
  const parts = useItems<Draft<EquipmentPart>>([newPart])
  // Passes the entries to the form's `save` as `partArr`. Two entries make one call with an array
  // of two, not two calls, so the outcome is reported once for the batch.
  const save = () => form.save({ partArr: parts.items })
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshEquPart" />}>
      <OwnerRows form={form} label="所属设备" />
      <BatchItems items={parts.items} onAdd={() => parts.add(newPart)}>
        {(_, index) => <PartRows part={parts.fields(index)} />}
      </BatchItems>
    </Page>
  )
}

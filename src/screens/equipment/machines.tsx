/*
 * Manages the machines: a filtered list, the detail of one machine, a form to change it and a form
 * to enter several for one station. A machine refers to its line by id and to its station by name,
 * so screens that show the line have to look its name up. Both forms share the rows for a
 * machine's own fields and save through `putEquipment`. Saving and deleting trigger
 * `refreshEquList`, on which the list loads again.
 */
import {
  BatchItems,
  Cell,
  ChoiceRow,
  CodeLink,
  DateRow,
  DeleteButton,
  InfoRow,
  keywordHint,
  LineInfoRow,
  LinePickRow,
  LineRow,
  named,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useItems,
  useLineName,
  type Fields,
} from '../../components/kit'
import type { Equipment } from '../../records/equipment'
import type { Draft, Id } from '../../records/fields'
import { formatDate, noonOf } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putEquipment, removeEquipment } from '../../services/operations/equipment'

/**
 * `useLineName` is called once and gives a function that each card uses to turn its `lineId` into
 * a name, with 无 where there is none. Sorting by `LINE_ID` keeps the machines of one line
 * together.
 */
export function EquList() {
  const lineName = useLineName()
  const filter = useFilter('equipment')
  useAddButton(() => navigate('NewEquList'))
  return (
    <PagedList
      of="equipment"
      rowHeight={80}
      query={{ LINE_ID$orderBy: 'ASC' }}
      reloadOn="refreshEquList"
      filter={filter}
      filterRows={
        <>
          <LineRow {...filter.choice('LINE_ID$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_NAME$like')} />
        </>
      }
    >
      {machine => (
        <RecordCard onPress={() => navigate('EquListDetail', machine)}>
          <Cell label="设备名称">{machine.equipmentName}</Cell>
          <Cell label="设备型号">{machine.modelMn}</Cell>
          <Cell label="所属产线">{lineName(machine.lineId) ?? '无'}</Cell>
          <Cell label="所属工位">{machine.opName}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Shows the record handed over by the list. `LineInfoRow` takes the line's id where the other rows
 * take finished text. The id is renamed to `equipmentId` because that is the parameter the code
 * screen is given.
 */
export function EquListDetail({ params: machine }: ScreenProps<'EquListDetail'>) {
  const { id: equipmentId, equipmentName, manufacturer } = machine
  useEditButton(() => navigate('PutEquList', machine))
  return (
    <Page buttons={<DeleteButton record={machine} remove={removeEquipment} refreshes="refreshEquList" />}>
      <InfoRow label="设备名称">{equipmentName}</InfoRow>
      <InfoRow label="固定资产编号">{machine.assetNb}</InfoRow>
      <InfoRow label="固定资产价值">{machine.assetValue}</InfoRow>
      <InfoRow label="设备型号">{machine.modelMn}</InfoRow>
      <LineInfoRow label="所属产线" id={machine.lineId} />
      <InfoRow label="所属工位">{machine.opName}</InfoRow>
      <InfoRow label="制造商">{manufacturer}</InfoRow>
      <InfoRow label="购入日期">{formatDate(machine.purchaseTime) ?? '未填写'}</InfoRow>
      <InfoRow label="设计寿命" unit="小时">
        {machine.designedLife}
      </InfoRow>
      <InfoRow label="售后服务">{machine.afterSaleServiceContact}</InfoRow>
      <CodeLink onPress={() => navigate('GenQRCodeEqu', { equipmentName, manufacturer, equipmentId })} />
    </Page>
  )
}

/**
 * Has neither `lineId` nor `opName`: in the batch form they stand once beside the entries, and in
 * the form for one machine they are shown from the parameters. Every entry of a batch starts from
 * this object, so it must not be written to.
 */
const newMachine = {
  equipmentName: null,
  purchaseTime: null,
  designedLife: null,
  afterSaleServiceContact: null,
  manufacturer: null,
  modelMn: null,
  assetNb: null,
  assetValue: null,
}

/**
 * Works for a whole form and for one entry of a batch alike. The text rows bind to their field
 * through `text`; the purchase date needs its own handler, as the picked day passes through
 * `noonOf` before it is kept.
 */
const MachineRows = ({ machine }: { machine: Fields<Draft<Equipment>> }) => (
  <>
    <TextRow label="设备名称" {...machine.text('equipmentName')} />
    <TextRow label="固定资产编号" {...machine.text('assetNb')} />
    <TextRow label="固定资产价值" numeric {...machine.text('assetValue')} />
    <TextRow label="设计寿命(小时)" numeric {...machine.text('designedLife')} />
    <TextRow label="设备型号" {...machine.text('modelMn')} />
    <DateRow
      label="购入日期"
      value={machine.values.purchaseTime}
      onChange={day => machine.set({ purchaseTime: noonOf(day) })}
    />
    <TextRow label="制造商" {...machine.text('manufacturer')} />
    <TextRow label="售后服务" {...machine.text('afterSaleServiceContact')} />
  </>
)

/**
 * Line and station are read from `params` and shown as plain information, so they cannot be
 * changed here. That is why the parameters are required, unlike in a form that also adds.
 */
export function PutEquList({ params }: ScreenProps<'PutEquList'>) {
  const form = useForm(putEquipment, { id: null, ...newMachine }, params)
  return (
    <Page
      buttons={
        <SaveButton
          save={form.save}
          refreshes="refreshEquList"
          success="保存成功！"
          leave={() => navigate('EquList')}
        />
      }
    >
      <LineInfoRow label="所属产线" id={params.lineId} />
      <InfoRow label="所属工位">{params.opName}</InfoRow>
      <MachineRows machine={form} />
    </Page>
  )
}

/** Several machines of one station, saved in one go. */
export function NewEquList() {
  // Without the casts, TypeScript would infer the type `null` for both fields and reject an id or
  // a name set later.
  const form = useForm(putEquipment, { lineId: null as Id | null, opName: null as string | null })
  const { lineId } = form.values
  // One blank machine to begin with; further ones are added from the same template.
  const machines = useItems<Draft<Equipment>>([newMachine])
  // The machines go along as `equArr`, beside the line and station held by the form. Three entries
  // are thus saved in one call.
  const save = () => form.save({ equArr: machines.items })
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshEquList" />}>
      <LinePickRow
        label="所属产线："
        value={lineId}
        // a station belongs to one line
        onChange={id => form.set({ lineId: id, opName: null })}
      />
      <ChoiceRow
        label="所属工位："
        of="lineStation"
        query={{ LINE_ID$eq: lineId }}
        choices={named('opName')}
        {...form.choice('opName')}
        empty="暂无数据"
        closes
      />
      <BatchItems items={machines.items} onAdd={() => machines.add(newMachine)}>
        {(_, index) => <MachineRows machine={machines.fields(index)} />}
      </BatchItems>
    </Page>
  )
}

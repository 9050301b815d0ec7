/*
 * Screens for the parts that a product uses at a station: a filtered list, a detail page, a form
 * for one existing row and a form that creates several rows together. The tapped row travels as a
 * navigation parameter from the list to the detail page and on to the edit form, so neither of
 * them queries it again. Saving and deleting name refreshPrdBom, the event on which the list
 * reloads. Both forms build on PartRows and newPart, so a new part field has to be added to both
 * of these.
 */
import { useState } from 'react'
import {
  BatchItems,
  Cell,
  DeleteButton,
  InfoRow,
  keywordHint,
  LineInfoRow,
  LineRow,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  SwitchRow,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useItems,
  useLineName,
  type Fields,
} from '../../components/kit'
import { yesNo, type Draft, type Id } from '../../records/fields'
import type { BomChildRow } from '../../records/production'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putPbom, queryProductLineInfo, removePbom } from '../../services/operations/production'
import { LineAndStation } from './LineAndStation'

export function PrdBom() {
  const lineName = useLineName()
  const filter = useFilter('pbom')
  useAddButton(() => navigate('NewPrdBom'))
  // Sorting by line, then station, then product keeps the parts of one product at one station
  // together. The product number filter compares with $eq, the station name with $like.
  return (
    <PagedList
      of="pbom"
      rowHeight={60}
      query={{ LINE_ID$orderBy: 'ASC', OP_NAME$orderBy: 'ASC', PARENT_NB$orderBy: 'ASC' }}
      reloadOn="refreshPrdBom"
      filter={filter}
      filterRows={
        <>
          <LineRow label="产线名称： " {...filter.choice('LINE_ID$eq')} />
          <TextRow label="产品编号： " placeholder={keywordHint} {...filter.text('PARENT_NB$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_NAME$like')} />
        </>
      }
    >
      {part => (
        <RecordCard onPress={() => navigate('PrdBomDetail', part)}>
          <Cell label="产线">{lineName(part.lineId)}</Cell>
          <Cell label="产品">{part.parentName}</Cell>
          <Cell label="工位">{part.opName}</Cell>
          <Cell label="子件">{part.childName}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Shows the row exactly as the list handed it over and gives the same object to the edit form.
 */
export function PrdBomDetail({ params: part }: ScreenProps<'PrdBomDetail'>) {
  useEditButton(() => navigate('EditPrdBom', part))
  return (
    <Page buttons={<DeleteButton record={part} remove={removePbom} refreshes="refreshPrdBom" />}>
      <LineInfoRow id={part.lineId} />
      <InfoRow label="产品名称">{part.parentName}</InfoRow>
      <InfoRow label="产品编号">{part.parentNb}</InfoRow>
      <InfoRow label="工位名称">{part.opName}</InfoRow>
      <InfoRow label="是否开始工序">{yesNo(part.isFirstOp)}</InfoRow>
      <InfoRow label="子件名称">{part.childName}</InfoRow>
      <InfoRow label="子件编号">{part.childNb}</InfoRow>
      <InfoRow label="子件数量">{part.childAmount}</InfoRow>
      <InfoRow label="子件单位">{part.childUnit}</InfoRow>
      <InfoRow label="子件成本" unit="元">
        {part.childBomCost}
      </InfoRow>
      <InfoRow label="子件是否直接物料">{yesNo(part.isDirMt)}</InfoRow>
      <InfoRow label="子件是否自制">{yesNo(part.isChildMake)}</InfoRow>
      <InfoRow label="子件是否有库存">{yesNo(part.hasChildStock)}</InfoRow>
      <InfoRow label="子件交付周期（分钟）">{part.childDeliveryLt}</InfoRow>
      <InfoRow label="配送车代号">{part.trainNb}</InfoRow>
      <InfoRow label="送料站点编号">{part.lfSiteSn}</InfoRow>
      <InfoRow label="线上最大库存">{part.siteMaxStock}</InfoRow>
      <InfoRow label="线上安全库存">{part.siteSafetyStock}</InfoRow>
    </Page>
  )
}

/** What a station uses of one part; the same rows whether it is new or changed. */
const PartRows = ({ part }: { part: Fields<Draft<BomChildRow>> }) => (
  <>
    <TextRow label="子件名称" {...part.text('childName')} />
    <TextRow label="子件编号" {...part.text('childNb')} />
    <TextRow label="子件数量" numeric {...part.text('childAmount')} />
    <TextRow label="子件单位" {...part.text('childUnit')} />
    <TextRow label="子件成本（元）" numeric {...part.text('childBomCost')} />
    <SwitchRow label="子件是否直接物料？" {...part.flag('isDirMt')} />
    <SwitchRow label="子件是否有库存？" {...part.flag('hasChildStock')} />
    <SwitchRow label="子件是否有线边超市？" {...part.flag('hasLrs')} />
    <SwitchRow label="子件是否自制？" {...part.flag('isChildMake')} />
    <TextRow label="子件交付周期(分钟)" numeric {...part.text('childDeliveryLt')} />
    <TextRow label="配送车代号" {...part.text('trainNb')} />
    <TextRow label="送料站点编号" numeric {...part.text('lfSiteSn')} />
    <TextRow label="线边最大库存" numeric {...part.text('siteMaxStock')} />
    <TextRow label="线边安全库存" numeric {...part.text('siteSafetyStock')} />
  </>
)

/**
 * Starting values for a part in both forms. The flags are 0 or 1 rather than booleans, and isDirMt
 * is the one that starts switched on.
 */
const newPart: Draft<BomChildRow> = {
  childName: null,
  childNb: null,
  childAmount: null,
  childBomCost: null,
  childUnit: null,
  isChildMake: 0,
  hasChildStock: 0,
  hasLrs: 0,
  childDeliveryLt: null,
  trainNb: null,
  lfSiteSn: null,
  siteSafetyStock: null,
  siteMaxStock: null,
  isDirMt: 1,
}

export function EditPrdBom({ params }: ScreenProps<'EditPrdBom'>) {
  // The form covers the id and the part's own fields. Line, product, station and the first-step
  // flag are shown from params and can't be changed here.
  const form = useForm(putPbom, { id: null, ...newPart }, params)
  // Leaves for the list instead of stepping back, because the detail page would still hold the row
  // from before the change.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshPrdBom" leave={() => navigate('PrdBom')} />}>
      <LineInfoRow label="产线" id={params.lineId} />
      <InfoRow label="产品">{params.parentName}</InfoRow>
      <InfoRow label="工位">{params.opName}</InfoRow>
      <InfoRow label="是否第一工序">{yesNo(params.isFirstOp)}</InfoRow>
      <PartRows part={form} />
    </Page>
  )
}

/** The parts that one product needs at one station, saved in one go. */
export function NewPrdBom() {
  // Just for display: the unit is looked up from the product number and is not passed to save.
  const [unit, setUnit] = useState<string | null>()
  // Holds what the parts of the batch have in common. The casts give lineId and opName a type
  // wider than null, since LineAndStation later sets an id and a name through head.set.
  const head = useForm(putPbom, {
    id: null,
    lineId: null as Id | null,
    parentName: null,
    parentNb: null,
    opName: null as string | null,
    isFirstOp: 0,
  })
  const { lineId, opName } = head.values
  // Starts with one blank part, so there is something to fill in before the add button is used.
  const parts = useItems([newPart])
  // The shared head and the list of parts meet only here, with the list under the key bomData.
  const save = () => head.save({ bomData: parts.items })
  // Runs when the product number field loses focus, not on each keystroke.
  const findUnit = async () => {
    // The number may match several lines' records; the unit of the first one is taken. If the
    // answer is missing or has no rows, the optional chain yields undefined and the red prompt to
    // enter a product number comes back, replacing the unit of an earlier number.
    const answer = await queryProductLineInfo({ MATERIAL_NB$eq: head.values.parentNb })
    setUnit(answer?.dataSource?.[0]?.unit)
  }
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshPrdBom" />}>
      <LineAndStation
        line={lineId}
        station={opName}
        onChange={(line, station) => head.set({ lineId: line, opName: station })}
      />
      <SwitchRow label="是否第一工序" {...head.flag('isFirstOp')} />
      <TextRow label="产品名称" {...head.text('parentName')} />
      <TextRow label="产品编号" {...head.text('parentNb')} onBlur={findUnit} />
      <InfoRow label="产品单位" tone="red">
        {unit ?? '请输入产品编号'}
      </InfoRow>
      <BatchItems items={parts.items} onAdd={() => parts.add(newPart)}>
        {(_, index) => <PartRows part={parts.fields(index)} />}
      </BatchItems>
    </Page>
  )
}

/*
 * Screens for the checks made before work starts at a station: a filtered list, a detail page with
 * deletion, a form for one existing item and a form that creates several items together. The list
 * hands its row to the detail page, and that hands it to the edit form, so neither reads it again.
 * The batch form keeps the shared fields apart from the list of items and joins them on saving.
 * The list reloads on refreshStartCheck, which both forms and the deletion name.
 */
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
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useItems,
  useLineName,
} from '../../components/kit'
import type { Draft, Id } from '../../records/fields'
import type { StartCheckItem } from '../../records/production'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteStartCheck, putStartCheck } from '../../services/operations/production'
import { LineAndStation } from './LineAndStation'

export function StartCheck() {
  const lineName = useLineName()
  const filter = useFilter('startCheck')
  useAddButton(() => navigate('NewStartCheck'))
  // The newest items come first. Line and material are matched with $eq, the station name with
  // $like.
  return (
    <PagedList
      of="startCheck"
      rowHeight={80}
      query={{ GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshStartCheck"
      filter={filter}
      filterRows={
        <>
          <LineRow label="产线名称： " {...filter.choice('LINE_ID$eq')} />
          <TextRow label="物料编号： " placeholder={keywordHint} {...filter.text('MATERIAL_NB$eq')} />
          <TextRow label="工位名称： " placeholder={keywordHint} {...filter.text('OP_STATION$like')} />
        </>
      }
    >
      {item => (
        <RecordCard onPress={() => navigate('StartCheckDetail', item)}>
          <Cell label="产线名称">{lineName(item.lineId)}</Cell>
          <Cell label="产品编号">{item.materialNb}</Cell>
          <Cell label="工位名称">{item.opStation}</Cell>
          <Cell label="检查类型">{item.checkType}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function StartCheckDetail({ params: item }: ScreenProps<'StartCheckDetail'>) {
  // Passes on the whole row, because the edit form also shows its line, material and station,
  // which are not among the form's own fields.
  useEditButton(() => navigate('EditStartCheck', item))
  return (
    <Page
      buttons={
        <DeleteButton
          record={item}
          remove={deleteStartCheck}
          refreshes="refreshStartCheck"
          failure="操作失败，请重新尝试！"
        />
      }
    >
      <LineInfoRow id={item.lineId} />
      <InfoRow label="物料编号">{item.materialNb}</InfoRow>
      <InfoRow label="工位名称">{item.opStation}</InfoRow>
      <InfoRow label="检查类型">{item.checkType}</InfoRow>
      <InfoRow label="检查序号">{item.sequence}</InfoRow>
      <InfoRow label="检查项目">{item.checkPoint}</InfoRow>
      <InfoRow label="判定标准">{item.checkSpecs}</InfoRow>
      <InfoRow label="检查方法">{item.checkMethod}</InfoRow>
      <InfoRow label="反映计划">{item.reactPlan}</InfoRow>
    </Page>
  )
}

export function EditStartCheck({ params }: ScreenProps<'EditStartCheck'>) {
  const form = useForm(
    putStartCheck,
    {
      id: null,
      checkPoint: null,
      checkType: null,
      checkMethod: null,
      checkSpecs: null,
      reactPlan: null,
      sequence: null,
    },
    params,
  )
  // Goes to the list rather than back to the detail page, whose params still hold the values from
  // before the change.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshStartCheck" leave={() => navigate('StartCheck')} />}>
      <LineInfoRow id={params.lineId} />
      <InfoRow label="物料编号">{params.materialNb}</InfoRow>
      <InfoRow label="工位名称">{params.opStation}</InfoRow>
      <TextRow label="检查类型" {...form.text('checkType')} />
      <TextRow label="检查序号" numeric {...form.text('sequence')} />
      <TextRow label="检查项目" {...form.text('checkPoint')} />
      <TextRow label="判定标准" {...form.text('checkSpecs')} />
      <TextRow label="反应计划" {...form.text('reactPlan')} />
    </Page>
  )
}

/** The check items of one line, station and product, saved in one go. */
export function NewStartCheck() {
  // There is no id, since this form just creates; existing items are changed in EditStartCheck.
  // Check type and sequence belong to the head, so they are entered once for the whole batch and
  // not per item.
  const head = useForm(putStartCheck, {
    lineId: null as Id | null,
    opStation: null as string | null,
    materialNb: null,
    checkType: null,
    sequence: null,
  })
  // The blank item serves twice: as the first entry of the batch and as the one that the add
  // button appends.
  const empty: Draft<StartCheckItem> = { checkPoint: null, checkSpecs: null, checkMethod: null, reactPlan: null }
  const checks = useItems([empty])
  const { lineId, opStation } = head.values
  // The items travel under the key scData, next to the fields of the head.
  const save = () => head.save({ scData: checks.items })
  // LineAndStation reports line and station together, and both are set in one call. When the line
  // changes the station arrives as null, so a station of the former line can't stay behind. The
  // record calls this field opStation, whereas the bom form stores the same choice as opName.
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshStartCheck" />}>
      <LineAndStation
        line={lineId}
        station={opStation}
        onChange={(line, station) => head.set({ lineId: line, opStation: station })}
      />
      <TextRow label="产品编号" keyboardType="numeric" {...head.text('materialNb')} />
      <TextRow label="检查序号" numeric {...head.text('sequence')} />
      <TextRow label="检查类型" {...head.text('checkType')} />
      <BatchItems items={checks.items} onAdd={() => checks.add(empty)}>
        {(_, index) => {
          // Ties the four rows to one item by its position: in the second block index is 1, so
          // what is typed there goes to the second item.
          const check = checks.fields(index)
          return (
            <>
              <TextRow label="检查项目" {...check.text('checkPoint')} />
              <TextRow label="判定标准" {...check.text('checkSpecs')} />
              <TextRow label="检查方法" {...check.text('checkMethod')} />
              <TextRow label="反应计划" {...check.text('reactPlan')} />
            </>
          )
        }}
      </BatchItems>
    </Page>
  )
}

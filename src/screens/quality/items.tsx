/*
 * Maintains what is to be inspected on each material. The list is sorted by material number and
 * can be narrowed by category and material name; a card leads to a detail page, and that to
 * editing or deletion. New items are entered as a batch for one material and category, while
 * editing deals with one item at a time. Saving and deleting raise refreshInsList, which reloads
 * the list.
 */
import {
  BatchItems,
  Cell,
  ChoiceRow,
  DeleteButton,
  InfoRow,
  keywordHint,
  named,
  Page,
  PagedList,
  RadioRow,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useItems,
  useRows,
} from '../../components/kit'
import type { Draft } from '../../records/fields'
import type { InspectionItem } from '../../records/quality'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putInspectInfo, removeInspectInfo } from '../../services/operations/quality'

/**
 * Shown both in the list's filter and in the form for new items when there is no category to
 * choose from.
 */
const noCategories = '暂无检验类别信息'

export function InsList() {
  const filter = useFilter('inspectInfo')
  // Loaded apart from the list and used just for the choices of the category filter.
  const categories = useRows('inspectType')
  useAddButton(() => navigate('NewInsList'))
  return (
    <PagedList
      of="inspectInfo"
      rowHeight={80}
      query={{ MATERIAL_NB$orderBy: 'ASC' }}
      reloadOn="refreshInsList"
      filter={filter}
      filterRows={
        <>
          <RadioRow
            label="检验类别： "
            from={categories}
            choices={named('insType')(categories.rows)}
            empty={noCategories}
            {...filter.choice('INS_TYPE$eq')}
          />
          <TextRow label="物料名称： " placeholder={keywordHint} {...filter.text('MATERIAL_NAME$like')} />
        </>
      }
    >
      {item => (
        <RecordCard onPress={() => navigate('InsListDetail', item)}>
          <Cell label="物料名称">{item.materialName}</Cell>
          <Cell label="物料编号">{item.materialNb}</Cell>
          <Cell label="检验项目">{item.insName}</Cell>
          <Cell label="检验类别">{item.insType}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/** What is inspected on one material under one category, saved in one go. */
export function NewInsList() {
  // Serves twice: as the first row of the batch and as the start of every row added later.
  const empty: Draft<InspectionItem> = { insName: null, insSpec: null }
  // The batch has state of its own beside the form: the form holds what all items have in common,
  // the rows hold what differs.
  const rows = useItems([empty])
  const form = useForm(putInspectInfo, { materialName: null, materialNb: null, insType: null })
  // Joins the two states when the button is pressed. Three rows for one material make a single
  // save with the material and category once and an insArr of three entries, so the items are not
  // sent one by one.
  const save = () => form.save({ insArr: rows.items })
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshInsList" />}>
      <TextRow label="物料名称" {...form.text('materialName')} />
      <TextRow label="物料编号" {...form.text('materialNb')} />
      <ChoiceRow
        label="检验类别："
        of="inspectType"
        choices={named('insType')}
        empty={noCategories}
        {...form.choice('insType')}
      />
      <BatchItems items={rows.items} onAdd={() => rows.add(empty)}>
        {(_, index) => {
          // The fields are bound by position, so typing in the second row changes entry 1 of the
          // batch; the item passed as the first argument is not needed.
          const item = rows.fields(index)
          return (
            <>
              <TextRow label="检验项目" {...item.text('insName')} />
              <TextRow label="检验要求" {...item.text('insSpec')} />
            </>
          )
        }}
      </BatchItems>
    </Page>
  )
}

export function InsListDetail({ params: item }: ScreenProps<'InsListDetail'>) {
  // The edit form needs the whole item, as it also shows the material number and category that it
  // does not let the user change.
  useEditButton(() => navigate('PutInsList', item))
  return (
    <Page buttons={<DeleteButton record={item} remove={removeInspectInfo} refreshes="refreshInsList" />}>
      <InfoRow label="物料名称">{item.materialName}</InfoRow>
      <InfoRow label="物料编号">{item.materialNb}</InfoRow>
      <InfoRow label="检验类别">{item.insType}</InfoRow>
      <InfoRow label="检验项目">{item.insName}</InfoRow>
      <InfoRow label="检验要求">{item.insSpec}</InfoRow>
    </Page>
  )
}

export function PutInsList({ params: item }: ScreenProps<'PutInsList'>) {
  // Only the two texts can be edited. Material number and category are read from the params and
  // have no key in the form's blank; to move an item to another material it has to be entered
  // anew.
  const form = useForm(putInspectInfo, { id: null, insName: null, insSpec: null }, item)
  // Goes back to the list and skips the detail page, whose params still hold the texts from before
  // the save.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshInsList" leave={() => navigate('InsList')} />}>
      <InfoRow label="物料编号">{item.materialNb}</InfoRow>
      <InfoRow label="检验类别">{item.insType}</InfoRow>
      <TextRow label="检验项目" {...form.text('insName')} />
      <TextRow label="检验要求" {...form.text('insSpec')} />
    </Page>
  )
}

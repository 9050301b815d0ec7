/*
 * Keeps the inspection categories: a list, newest first, and one form that adds, renames or
 * deletes a category. Tapping a card opens the form with that record, the add button opens it with
 * none, and both saving and deleting raise refreshInsType, on which the list reloads.
 */
import {
  Cell,
  DeleteButton,
  deletionInForm,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useForm,
} from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putInspectType, removeInspectType } from '../../services/operations/quality'

export function InsType() {
  useAddButton(() => navigate('PutInsType'))
  return (
    <PagedList of="inspectType" rowHeight={60} query={{ GMT_CREAT$orderBy: 'DESC' }} reloadOn="refreshInsType">
      {category => (
        <RecordCard onPress={() => navigate('PutInsType', category)}>
          <Cell label="类别名称">{category.insType}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PutInsType({ params }: ScreenProps<'PutInsType'>) {
  // The name is the only thing to type; the id tells an existing category from a new one.
  const form = useForm(putInspectType, { id: null, insType: null }, params)
  // The delete button names the record by ID$eq, but removeInspectType expects id, so the key is
  // translated on the way; the shown values pass through untouched.
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={params}
            remove={({ ID$eq: id }, shown) => removeInspectType({ id }, shown)}
            refreshes="refreshInsType"
            {...deletionInForm}
          />
          <SaveButton save={form.save} refreshes="refreshInsType" />
        </>
      }
    >
      <TextRow label="类别名称" {...form.text('insType')} />
    </Page>
  )
}

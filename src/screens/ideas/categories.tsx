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
import { deleteKaizenCat, putKaizenCat } from '../../services/operations/kaizen'

export function KaizenCat() {
  useAddButton(() => navigate('PutKc'))
  return (
    <PagedList of="kaizenCat" rowHeight={80} query={{ GMT_CREAT$orderBy: 'DESC' }} reloadOn="refreshKc">
      {category => (
        <RecordCard onPress={() => navigate('PutKc', category)}>
          <Cell label="类别名称（简）">{category.catName}</Cell>
          <Cell label="类别名称（全）">{category.catEname}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function PutKc({ params }: ScreenProps<'PutKc'>) {
  const form = useForm(putKaizenCat, { id: null, catName: null, catEname: null }, params)
  return (
    <Page
      buttons={
        <>
          <DeleteButton record={params} remove={deleteKaizenCat} refreshes="refreshKc" {...deletionInForm} />
          <SaveButton save={form.save} refreshes="refreshKc" />
        </>
      }
    >
      <TextRow label="类别名称（简）" {...form.text('catName')} />
      <TextRow label="类别名称（全）" {...form.text('catEname')} />
    </Page>
  )
}

import {
  Cell,
  DeleteButton,
  InfoRow,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useEditButton,
  useForm,
} from '../../components/kit'
import { goBack, navigate, type ScreenProps } from '../../services/navigation'
import { deleteAndonCat, putAndonCat } from '../../services/operations/andon'

export function AndonCat() {
  useAddButton(() => navigate('PutAc'))
  return (
    <PagedList of="andonCat" rowHeight={50} query={{ GMT_CREAT$orderBy: 'DESC' }} reloadOn="refreshAc">
      {category => (
        <RecordCard onPress={() => navigate('AcDetail', category)}>
          <Cell label="按灯类别(简)">{category.andonCatName}</Cell>
          <Cell label="按灯类别(全)">{category.andonCatEname}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

export function AcDetail({ params: category }: ScreenProps<'AcDetail'>) {
  useEditButton(() => navigate('PutAc', category))
  return (
    <Page
      buttons={
        <DeleteButton
          record={category}
          remove={deleteAndonCat}
          refreshes="refreshAc"
          question={{ title: '提示', message: '删除后不可恢复，确定删除吗？', buttons: ['取消', '确定'] }}
        />
      }
    >
      <InfoRow label="按灯类别（简）">{category.andonCatName}</InfoRow>
      <InfoRow label="按灯类别（全）">{category.andonCatEname}</InfoRow>
    </Page>
  )
}

export function PutAc({ params }: ScreenProps<'PutAc'>) {
  const form = useForm(putAndonCat, { id: null, andonCatEname: null, andonCatName: null }, params)
  return (
    <Page
      buttons={
        <SaveButton
          save={form.save}
          refreshes="refreshAc"
          leave={() => (params ? navigate('AcDetail', form.values) : goBack())}
        />
      }
    >
      <TextRow label="按灯类别（简）" {...form.text('andonCatName')} />
      <TextRow label="按灯类别（全）" {...form.text('andonCatEname')} />
    </Page>
  )
}

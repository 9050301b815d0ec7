import {
  BatchItems,
  Cell,
  DeleteButton,
  deletionInForm,
  Heading,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  TextRow,
  useAddButton,
  useForm,
  useItems,
} from '../../components/kit'
import type { Draft } from '../../records/fields'
import type { RatingSheetRow } from '../../records/kaizen'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteKaizenRatingSheet, putKaizenRatingSheet } from '../../services/operations/kaizen'

export function KaizenRatingSheet() {
  useAddButton(() => navigate('NewKrs'))
  return (
    <PagedList
      of="kaizenRatingSheet"
      rowHeight={80}
      query={{ SUBJECT$orderBy: 'ASC', WEIGHT$orderBy: 'ASC', GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshKrs"
    >
      {option => (
        <RecordCard onPress={() => navigate('EditKrs', option)}>
          <Cell label="题目描述">{option.subject}</Cell>
          <Cell label="权重得分">{option.weight}</Cell>
          <Cell label="选项描述">{option.options}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

const newOption: Pick<Draft<RatingSheetRow>, 'options' | 'weight'> = { options: null, weight: null }

/** A question with its answers, saved in one go. */
export function NewKrs() {
  const form = useForm(putKaizenRatingSheet, { id: null, subject: null })
  const options = useItems([newOption])
  const save = () => form.save({ optionArr: options.items })
  return (
    <Page buttons={<SaveButton save={save} refreshes="refreshKrs" />}>
      <TextRow label="填写题目" multiline {...form.text('subject')} />
      <Heading>输入选项</Heading>
      <BatchItems items={options.items} addTitle="增加选项" onAdd={() => options.add(newOption)}>
        {(_, index) => (
          <>
            <TextRow label="选项" placeholder="请输入选项描述" multiline {...options.fields(index).text('options')} />
            <TextRow label="分数" placeholder="请输入总分数" numeric {...options.fields(index).text('weight')} />
          </>
        )}
      </BatchItems>
    </Page>
  )
}

export function EditKrs({ params }: ScreenProps<'EditKrs'>) {
  const form = useForm(putKaizenRatingSheet, { id: null, subject: null, options: null, weight: null }, params)
  return (
    <Page
      buttons={
        <>
          <DeleteButton record={params} remove={deleteKaizenRatingSheet} refreshes="refreshKrs" {...deletionInForm} />
          <SaveButton save={form.save} refreshes="refreshKrs" />
        </>
      }
    >
      <TextRow label="主题" multiline {...form.text('subject')} />
      <TextRow label="选项" multiline {...form.text('options')} />
      <TextRow label="分数" numeric {...form.text('weight')} />
    </Page>
  )
}

/*
 * Lists the rating items by GMT_CREAT in descending order, with one form to add several at once
 * and another to change or delete one. Both forms save through putMeetingRatingSheet, the first
 * with an array of items, the second with a single record. Saving and deleting pass on the
 * refreshKmrs key that the list reloads on.
 */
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
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteMeetingRatingSheet, putMeetingRatingSheet } from '../../services/operations/meetings'

export function Kmrs() {
  useAddButton(() => navigate('NewKmrs'))
  return (
    <PagedList of="meetingRatingSheet" rowHeight={80} query={{ GMT_CREAT$orderBy: 'DESC' }} reloadOn="refreshKmrs">
      {item => (
        <RecordCard onPress={() => navigate('EditKmrs', item)}>
          <Cell label="评估单项">{item.options}</Cell>
          <Cell label="不符扣分">{item.deductCents}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * Serves as the first row and as each row added, so it must not be written to in place. The type
 * is spelled out because null alone would leave no room for text.
 */
const blank: { options: string | null; deductCents: string | null } = { options: null, deductCents: null }

export function NewKmrs() {
  const { items, add, fields } = useItems([blank])
  // The form holds nothing but the id; the rows live in useItems and join it as optionArr when
  // saving.
  const form = useForm(putMeetingRatingSheet, { id: null })
  return (
    <Page buttons={<SaveButton save={() => form.save({ optionArr: items })} refreshes="refreshKmrs" />}>
      <Heading>输入选项</Heading>
      <BatchItems items={items} onAdd={() => add(blank)} addTitle="增加选项">
        {(_, index) => (
          <>
            <TextRow label="选项" placeholder="请输入选项描述" multiline {...fields(index).text('options')} />
            <TextRow label="扣分" placeholder="请输入扣分" numeric {...fields(index).text('deductCents')} />
          </>
        )}
      </BatchItems>
    </Page>
  )
}

export function EditKmrs({ params }: ScreenProps<'EditKmrs'>) {
  // The item tapped in the list arrives as params, both as the record to edit and as the one to
  // delete.
  const form = useForm(putMeetingRatingSheet, { id: null, options: null, deductCents: null }, params)
  return (
    <Page
      buttons={
        <>
          <DeleteButton record={params} remove={deleteMeetingRatingSheet} refreshes="refreshKmrs" {...deletionInForm} />
          <SaveButton save={form.save} refreshes="refreshKmrs" />
        </>
      }
    >
      <TextRow label="选项" multiline {...form.text('options')} />
      <TextRow label="扣分" numeric {...form.text('deductCents')} />
    </Page>
  )
}

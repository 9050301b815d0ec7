/*
 * Takes the inspection results of one delivery, item by item. The first page lists the items that
 * have not passed, and tapping one opens an empty result form for it. Saving raises refreshIIS, so
 * the items load again and one that has passed drops off the list.
 */
import { BackButton, useHeader } from '../../components/Header'
import { CardList, Cell, Heading, Page, RecordCard, SaveButton, useForm, useRows } from '../../components/kit'
import { inspectionResults, isFaulty, isPassed } from '../../records/quality'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putIir } from '../../services/operations/quality'
import { ResultRows } from './result'

/**
 * For a delivery with no inspection items at all, as opposed to one whose items have all passed.
 */
const noItems = '系统未查询到该产品相关检验信息，请联系相关负责人确认是否已经录入系统'

/** What is still to be inspected on a delivery, or was found wrong. */
export function IISreport({ params: { id = null } }: ScreenProps<'IISreport'>) {
  const items = useRows('iir', { RM_FLOW_ID$eq: id }, 'refreshIIS')
  // This page is reached from a scan as well as from the detail page, and the button leads to the
  // list in both cases.
  useHeader({ left: <BackButton onPress={() => navigate('IIS')} /> })
  // Places are given before the passed items are filtered out, so numbers do not shift as work
  // goes on: of five items with the first and third passed, 2, 4 and 5 remain. The place is split
  // off again before the item is handed to the form.
  return (
    <CardList
      {...items}
      rows={items.rows.map((item, index) => ({ ...item, place: index + 1 })).filter(item => !isPassed(item))}
      empty={items.rows.length ? '检验项目均已符合要求' : noItems}
    >
      {({ place, ...item }) => (
        <>
          <Heading>{`检验类目${place}: ${item.insType ?? ''}`}</Heading>
          <RecordCard onPress={() => navigate('PutIisReport', item)}>
            <Cell label="物料名称：">{item.materialName}</Cell>
            <Cell label="物料编号：">{item.materialNb}</Cell>
            <Cell label="检查对项：">{item.insName}</Cell>
            <Cell label="技术要求：">{item.insSpec}</Cell>
            {isFaulty(item) && <Cell label="检验结果：">{inspectionResults[0]}</Cell>}
          </RecordCard>
        </>
      )}
    </CardList>
  )
}

/** Starts empty whatever was reported before: a new report takes the place of the old one. */
export function PutIisReport({ params }: ScreenProps<'PutIisReport'>) {
  // The earlier result and description are not put into the form; they are kept for the save,
  // which sends them beside the new values.
  const { id, insResult, ncDisc } = params
  // Of the old report only the id is carried over, so that the new values go to the same item.
  const form = useForm(putIir, {
    id: id ?? null,
    insResult: null,
    ncDisc: null,
    ncNb: null,
    sampleSize: null,
    insImg: '[]',
  })
  // The first argument is the complete new report, the second what was on record when the page was
  // opened.
  const save = () => form.save(form.values, { insResult, ncDisc })
  return (
    <Page buttons={<SaveButton title="提交" save={save} refreshes="refreshIIS" failure="保存失败，请重新提交！" />}>
      <ResultRows form={form} pictures={{ folder: 'IIS', ...form.choice('insImg') }} />
    </Page>
  )
}

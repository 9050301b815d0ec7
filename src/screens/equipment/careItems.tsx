/*
 * Covers the care items of machines: a filtered list, the detail of one item with its plans of the
 * year, and the form that adds or changes one. The record travels through navigation from the list
 * to the detail and on to the form, so neither loads the item itself. Saving and deleting trigger
 * the refresh events of items and of plans. A new plan is started from the detail, which hands
 * over the item's id and machine name.
 */
import { Button } from '../../components/Button'
import {
  Cell,
  CodeLink,
  DataTable,
  DeleteButton,
  InfoRow,
  Missing,
  Page,
  PagedList,
  RecordCard,
  SaveButton,
  Section,
  TextRow,
  useAddButton,
  useEditButton,
  useFilter,
  useForm,
  useRows,
} from '../../components/kit'
import { formatDate, formatTime } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteEcList, putEcList } from '../../services/operations/equipment'
import { deletion } from './deletion'

/** The plans show names of their item. */
const refreshes = ['refreshEcList', 'refreshEcPlan'] as const

/**
 * The filter rows and the list share `filter`: each row is bound to a condition named after a
 * column and a comparison, such as `LINE_NAME$like`. The add button opens the form without
 * parameters, which makes it a new item.
 */
export function ECList() {
  const filter = useFilter('ecList')
  const hint = '请输入关键字'
  useAddButton(() => navigate('PutEcList'))
  return (
    <PagedList
      of="ecList"
      rowHeight={80}
      reloadOn="refreshEcList"
      filter={filter}
      filterRows={
        <>
          <TextRow label="产线名称： " placeholder={hint} {...filter.text('LINE_NAME$like')} />
          <TextRow label="设备名称： " placeholder={hint} {...filter.text('EQUIPMENT_NAME$like')} />
          <TextRow label="检查点： " placeholder={hint} {...filter.text('CHECK_POINT$like')} />
          <TextRow label="检查频率： " placeholder={hint} {...filter.text('CHECK_FREQUENCY$like')} />
        </>
      }
    >
      {item => (
        <RecordCard onPress={() => navigate('EcListDetail', item)}>
          <Cell label="区域名称">
            {item.lineName} - {item.opStation}
          </Cell>
          <Cell label="检查点">{item.checkPoint}</Cell>
          <Cell label="设备名称">{item.equipmentName}</Cell>
          <Cell label="检查项">{item.checkItems}</Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}

/**
 * `remove` calls `plans.unchanged('checkReport')` when the deletion is carried out, not when the
 * button is drawn, and passes the result to `deleteEcList` along with the key and the shown
 * record. The rows fall back with `||`, so an empty text or a `needTime` of 0 is shown as 暂无 too.
 */
export function EcListDetail({ params: item }: ScreenProps<'EcListDetail'>) {
  const { id, lineName, opStation, equipmentName, checkPoint } = item
  // they go with it, and a report may be among them by now
  const plans = useRows('ecPlan', { EC_LIST_ID$eq: id, STATUS$eq: 0 })
  useEditButton(() => navigate('PutEcList', item))
  return (
    <Page
      buttons={
        <>
          <DeleteButton
            record={item}
            remove={(key, shown) => deleteEcList(key, shown, plans.unchanged('checkReport'))}
            refreshes={refreshes}
            {...deletion}
          />
          <Button title="新建保养计划" onPress={() => navigate('PutEcPlan', { ecListId: id, equipmentName })} />
        </>
      }
    >
      <InfoRow label="目标区域： ">{lineName || '暂无'}</InfoRow>
      <InfoRow label="目标工位： ">{opStation || '暂无'}</InfoRow>
      <InfoRow label="目标设备： ">{equipmentName || '暂无'}</InfoRow>
      <InfoRow label="检查点位： ">{checkPoint || '暂无'}</InfoRow>
      <InfoRow label="检查内容： ">{item.checkItems || '暂无'}</InfoRow>
      <InfoRow label="检查方法： ">{item.checkMethod || '暂无'}</InfoRow>
      <InfoRow label="修复方法： ">{item.repairMethod || '暂无'}</InfoRow>
      <InfoRow label="所需时长： " unit=" 分钟">
        {item.needTime || '暂无'}
      </InfoRow>
      <InfoRow label="检查频率： ">{item.checkFrequency || '暂无'}</InfoRow>
      <CodeLink onPress={() => navigate('GenQRCodeEc', { lineName, opStation, equipmentName, checkPoint, id })} />
      <YearPlans item={id} />
    </Page>
  )
}

/** The last second of last year: the plans of this year come after it. */
const lastYear = () => new Date(new Date().getFullYear(), 0, 1, 0, 0, -1)

/**
 * Takes the item's id and loads its plans separately from those the detail gathers for deletion:
 * these are bound by date, those by status.
 */
function YearPlans({ item }: { item: ScreenProps<'EcListDetail'>['params']['id'] }) {
  // In 2025, `lastYear()` is 31 December 2024, 23:59:59 local time, so with `$gt` a plan at
  // midnight of 1 January still counts. There is no upper bound. The page holds 24 plans in
  // ascending order, so with more than that the earliest 24 are shown.
  const thisYear = {
    EC_LIST_ID$eq: item,
    EC_DAY$gt: lastYear(),
    EC_DAY$orderBy: 'ASC',
    current_page: 1,
    size_page: 24,
  } as const
  // Listens to `refreshEcPlan`, so a plan saved in the plan form turns up here when the user comes
  // back to this screen.
  const plans = useRows('ecPlan', thisYear, 'refreshEcPlan')
  // `Missing` receives the whole result of the query and the text for an empty one; the table is
  // drawn once there are rows. A time that cannot be given becomes an empty text, so a plan
  // without times shows just the dash.
  return (
    <Section title="年度计划： ">
      <Missing {...plans} empty="暂无保养计划" />
      {plans.rows.length > 0 && (
        <DataTable
          rows={plans.rows}
          columns={[
            ['责任人', plan => plan.owner],
            ['日期', plan => formatDate(plan.ecDay), 1.4],
            ['时段', plan => `${formatTime(plan.ecStart) ?? ''} - ${formatTime(plan.ecEnd) ?? ''}`, 2],
          ]}
        />
      )}
    </Section>
  )
}

/**
 * An item with nothing filled in. It stands outside the component, so each render hands `useForm`
 * the same object.
 */
const blank = {
  id: undefined,
  lineName: undefined,
  opStation: undefined,
  checkPoint: undefined,
  checkFrequency: undefined,
  checkItems: undefined,
  checkMethod: undefined,
  repairMethod: undefined,
  equipmentName: undefined,
  needTime: undefined,
}

/**
 * Serves for adding and for changing: the list opens it without parameters, the detail with the
 * item. `id` has no row on the page; it comes in with the parameters of an existing item and is
 * undefined for a new one. After saving, it goes to the list and not to the detail, whose record
 * is the one handed over before the change.
 */
export function PutEcList({ params }: ScreenProps<'PutEcList'>) {
  const form = useForm(putEcList, blank, params)
  const { text } = form
  return (
    <Page
      buttons={
        <SaveButton
          title="新建保养项"
          save={form.save}
          refreshes={refreshes}
          failure="保存失败，请重新发送！"
          leave={() => navigate('ECList')}
        />
      }
    >
      <TextRow label="目标区域： " {...text('lineName')} />
      <TextRow label="目标工位： " {...text('opStation')} />
      <TextRow label="目标设备： " {...text('equipmentName')} />
      <TextRow label="检查点位： " {...text('checkPoint')} />
      <TextRow label="检查内容： " {...text('checkItems')} />
      <TextRow label="检查方法： " multiline {...text('checkMethod')} />
      <TextRow label="修复方法： " multiline {...text('repairMethod')} />
      <TextRow label="所需时长： " numeric unit="分钟" {...text('needTime')} />
      <TextRow label="检查频率： " {...text('checkFrequency')} />
    </Page>
  )
}

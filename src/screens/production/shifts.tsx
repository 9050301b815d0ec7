/*
 * Screens for the working hours of production lines: a list, a detail page and one form that
 * creates a record when opened without params and edits the given one otherwise. Rows are handed
 * from screen to screen through navigation, and the list reloads on refreshWrt.
 */
import {
  Cell,
  InfoRow,
  LineInfoRow,
  LinePickRow,
  Page,
  RecordCard,
  SaveButton,
  TextRow,
  WholeList,
  useAddButton,
  useEditButton,
  useForm,
  useLineName,
} from '../../components/kit'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putWrt } from '../../services/operations/production'

export function PrdShift() {
  const lineName = useLineName()
  useAddButton(() => navigate('PutPrdShift'))
  return (
    <WholeList of="wrt" reloadOn="refreshWrt">
      {shift => (
        <RecordCard onPress={() => navigate('PrdShiftDetail', shift)}>
          <Cell label="产线名称">{lineName(shift.lineId)}</Cell>
          <Cell label="每日班次" unit="班">
            {shift.shifts}
          </Cell>
          <Cell label="每班时长" unit="分钟">
            {shift.shiftDurance}
          </Cell>
          <Cell label="休息时长" unit="分钟">
            {shift.breakTimeLength}
          </Cell>
        </RecordCard>
      )}
    </WholeList>
  )
}

export function PrdShiftDetail({ params: shift }: ScreenProps<'PrdShiftDetail'>) {
  useEditButton(() => navigate('PutPrdShift', shift))
  return (
    <Page>
      <LineInfoRow id={shift.lineId} />
      <InfoRow label="班制" unit=" 班">
        {shift.shifts}
      </InfoRow>
      <InfoRow label="单班时长" unit=" 分钟">
        {shift.shiftDurance}
      </InfoRow>
      <InfoRow label="休息时长" unit=" 分钟">
        {shift.breakTimeLength}
      </InfoRow>
    </Page>
  )
}

export function PutPrdShift({ params }: ScreenProps<'PutPrdShift'>) {
  // Shifts are a count per day, while the shift and break lengths are minutes: two shifts of eight
  // hours are entered as 2 and 480.
  const form = useForm(
    putWrt,
    { id: null, lineId: null, shifts: null, shiftDurance: null, breakTimeLength: null },
    params,
  )
  // Returns to the list after saving, because a detail page opened earlier would still show the
  // row it was given then.
  return (
    <Page buttons={<SaveButton save={form.save} refreshes="refreshWrt" leave={() => navigate('PrdShift')} />}>
      <LinePickRow label="产线名称" {...form.choice('lineId')} />
      <TextRow label="每日班次" numeric {...form.text('shifts')} />
      <TextRow label="每班时长" numeric placeholder="请输入（分钟）" {...form.text('shiftDurance')} />
      <TextRow label="休息时长" numeric placeholder="请输入（分钟）" {...form.text('breakTimeLength')} />
    </Page>
  )
}

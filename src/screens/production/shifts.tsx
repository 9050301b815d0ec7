import {
  Cell,
  InfoRow,
  Page,
  PickRow,
  RecordCard,
  SaveButton,
  TextRow,
  WholeList,
  useAddButton,
  useEditButton,
  useFields,
  useLineName,
  useLines,
} from '../../components/records'
import { sameId, type Draft } from '../../records/fields'
import type { LineShiftRecord } from '../../records/production'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putWrt } from '../../services/operations/production'

export function PrdShift() {
  const lineName = useLineName()
  useAddButton(() => navigate('PutPrdShift'))
  return (
    <WholeList model="wrt" reloadOn="refreshWrt">
      {shift => (
        <RecordCard onPress={() => navigate('PrdShiftDetail', { lineName: lineName(shift.lineId), ...shift })}>
          <Cell label="产线名称">{lineName(shift.lineId)}</Cell>
          <Cell label="每日班次">{shift.shifts}班</Cell>
          <Cell label="每班时长">{shift.shiftDurance}分钟</Cell>
          <Cell label="休息时长">{shift.breakTimeLength}分钟</Cell>
        </RecordCard>
      )}
    </WholeList>
  )
}

export function PrdShiftDetail({ params: shift }: ScreenProps<'PrdShiftDetail'>) {
  useEditButton(() => navigate('PutPrdShift', shift))
  return (
    <Page>
      <InfoRow label="产线名称">{shift.lineName}</InfoRow>
      <InfoRow label="班制">{shift.shifts} 班</InfoRow>
      <InfoRow label="单班时长">{shift.shiftDurance} 分钟</InfoRow>
      <InfoRow label="休息时长">{shift.breakTimeLength} 分钟</InfoRow>
    </Page>
  )
}

export function PutPrdShift({ params }: ScreenProps<'PutPrdShift'>) {
  const lines = useLines()
  const form = useFields<Draft<LineShiftRecord>>(
    { id: null, lineId: null, shifts: null, shiftDurance: null, breakTimeLength: null },
    params,
  )
  return (
    <Page
      buttons={
        <SaveButton save={() => putWrt(form.values)} refreshes="refreshWrt" leave={() => navigate('PrdShift')} />
      }
    >
      <PickRow
        label="产线名称"
        title="所属产线： "
        chosen={lines.find(line => sameId(line.lineId, form.values.lineId))?.lineName}
        choices={lines.map(line => ({ label: line.lineName ?? '', value: line.lineId }))}
        onPick={lineId => form.set({ lineId })}
        empty="暂无产线信息"
      />
      <TextRow label="每日班次" numeric {...form.text('shifts')} />
      <TextRow label="每班时长" numeric placeholder="请输入（分钟）" {...form.text('shiftDurance')} />
      <TextRow label="休息时长" numeric placeholder="请输入（分钟）" {...form.text('breakTimeLength')} />
    </Page>
  )
}

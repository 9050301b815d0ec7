import { useState } from 'react'
import { ActionButton, Cell, Page, PagedList, RecordCard, TextRow, useFields } from '../../components/kit'
import { colors } from '../../components/theme'
import { labelOf } from '../../records/fields'
import { deviationStatuses } from '../../records/warehouse'
import { succeeded } from '../../services/api'
import { formatDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putInvDev } from '../../services/operations/warehouse'
import { Segments } from './shared'
import { difference } from './rules'

const states = [
  { label: '处理中', value: [1, 3] },
  { label: '已完成', value: [2, 4] },
  { label: '所有', value: undefined },
]

/** What the counts of all stores found. */
export function InvDev() {
  const [state, setState] = useState(states[0].value)
  return (
    <>
      <Segments choices={states} value={state} onChange={setState} />
      <PagedList of="invDev" rowHeight={100} query={state ? { STATUS$in: state } : {}} reloadOn="refreshInvDev">
        {deviation => (
          <RecordCard onPress={() => navigate('InvDevReport', deviation)}>
            <Cell label="物料名称">{deviation.materialName}</Cell>
            <Cell label="物料编号">{deviation.materialNb}</Cell>
            <Cell label="盘点状态">{labelOf(deviationStatuses, deviation.status, '盘盈，处理完成')}</Cell>
            <Cell label="差异数量">{difference(deviation.systemAmount, deviation.checkedAmount)}</Cell>
            <Cell label="盘点人员">{deviation.creator}</Cell>
            <Cell label="盘点日期">{formatDate(deviation.gmtCreat)}</Cell>
          </RecordCard>
        )}
      </PagedList>
    </>
  )
}

const outcomes = [
  { label: '仍旧异常', value: false },
  { label: '恢复正常', value: true },
]

/** Closes a deviation by telling how it came about. */
export function InvDevReport({ params }: ScreenProps<'InvDevReport'>) {
  const [isSolved, setSolved] = useState(false)
  // as it is stored, also after a first report from here
  const [{ id, status, reason = null, action = null, preventMeasure = null }, setStored] = useState(params)
  const stored = { reason, action, preventMeasure }
  const form = useFields(stored)
  const send = async () => {
    const report = { id, ...form.values, status: Number(status) === 1 ? 2 : Number(status) === 3 ? 4 : status }
    const answer = await putInvDev(report, { ...stored, status })
    if (succeeded(answer)) setStored(report)
    return answer
  }
  return (
    <Page
      buttons={
        <ActionButton
          title="提交报告"
          isForm
          disabled={!isSolved}
          act={send}
          refreshes="refreshInvDev"
          success="操作成功"
          failure="操作失败，请重新尝试！"
        />
      }
    >
      <Segments choices={outcomes} value={isSolved} onChange={setSolved} color={isSolved ? colors.blue : colors.red} />
      <TextRow label="误差原因" multiline {...form.text('reason')} />
      <TextRow label="纠正措施" multiline {...form.text('action')} />
      <TextRow label="预防措施" multiline {...form.text('preventMeasure')} />
    </Page>
  )
}

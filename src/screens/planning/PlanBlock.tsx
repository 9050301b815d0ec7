import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import {
  DateRow,
  Failed,
  fieldsOf,
  InfoRow,
  LinePickRow,
  Missing,
  OpenRow,
  Panel,
  PickRow,
  TextRow,
  useRows,
} from '../../components/kit'
import { readRows } from '../../models'
import { sameId } from '../../records/fields'
import { formatDate } from '../../services/dates'
import { showToast } from '../../services/toast'
import { isKnown, madeChildren, secondsOf, type PlanItem } from './handPlan'
import { ScheduleTable } from './ScheduleTable'

interface PlanBlockProps {
  item: PlanItem
  /** The item before it, whose parts it can make. */
  parent: PlanItem | undefined
  change: (how: (item: PlanItem) => PlanItem) => void
}

/** The rows of one run. */
export function PlanBlock({ item, parent, change }: PlanBlockProps) {
  const [showsRecords, setShowsRecords] = useState(false)
  /** Whether the line has answered all that it was asked. */
  const [answered, setAnswered] = useState<boolean>()
  const { unit, weight, scheduleDay } = item
  const set = (some: Partial<PlanItem>) => change(now => ({ ...now, ...some }))
  const fields = fieldsOf(item, set)

  /** What the line needs for the product. */
  const choose = async (some: Partial<PlanItem> = {}) => {
    const { lineId, materialNb } = { ...item, ...some }
    set({ ...some, ct: 0, pbomdata: undefined })
    setAnswered(undefined)
    if (lineId === null) return
    // an answer that comes late belongs to an earlier choice
    const take = (found: Partial<PlanItem>) =>
      change(now => (sameId(now.lineId, lineId) && now.materialNb === materialNb ? { ...now, ...found } : now))
    const products = await readRows('productLineInfo', { LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb })
    if (products?.length) take({ ct: Number(products[0].ct) })
    else showToast('获取‘ct数据‘失败，请检查基础数据！')
    const pbomdata = await readRows('pbom', { LINE_ID$eq: lineId, PARENT_NB$eq: materialNb, IS_DIR_MT$eq: 1 })
    if (pbomdata) take({ pbomdata })
    else showToast('获取‘BOM数据’失败，将无法生成采购需求及原料配送信息！')
    setAnswered(!!products && !!pbomdata)
  }

  return (
    <View style={styles.block}>
      <PickRow
        label="产品名称"
        title="产品名称： "
        chosen={item.materialName}
        choices={madeChildren(parent).map(part => ({ label: part.childName ?? '', value: part }))}
        onChange={part =>
          void choose({
            materialNb: part.childNb,
            materialName: part.childName,
            unit: part.childUnit,
            weight: Number(part.childAmount),
            isFg: false,
          })
        }
        empty="暂无BOM信息"
        closes
      />
      <LinePickRow
        label="产线名称"
        value={item.lineId}
        onChange={(lineId, lineName) => void choose({ lineId, lineName })}
        closes
      />
      {answered === false && <Failed onRetry={() => void choose()} />}
      {answered && !isKnown(item) && (
        <InfoRow label="循环时间" tone="red">
          未知，请检查基础数据
        </InfoRow>
      )}
      <DateRow label="排产日期" value={scheduleDay} onChange={day => set({ scheduleDay: day.getTime() })} />
      <OpenRow label="排产记录" chosen="查询" onPress={() => setShowsRecords(true)} />
      <TextRow label={`排产数量 (${unit ?? ''} x ${weight})`} numeric {...fields.text('scheduleAmount')} />
      <InfoRow label="计划时长 (小时)">{(secondsOf(item) / 3600).toFixed(2)}</InfoRow>
      <TextRow label="生产序号" numeric {...fields.text('prdSequence')} />
      <Panel
        visible={showsRecords}
        onClose={() => setShowsRecords(false)}
        title={`${item.lineName ?? ''} ${formatDate(scheduleDay) ?? ''} 排产记录`}
      >
        <Records lineId={item.lineId} scheduleDay={scheduleDay} />
      </Panel>
    </View>
  )
}

/** What is planned on the line that day already. */
function Records({ lineId, scheduleDay }: Pick<PlanItem, 'lineId' | 'scheduleDay'>) {
  const planned = useRows('mps', { LINE_ID$eq: lineId, SCHEDULE_DAY$eq: formatDate(scheduleDay) })
  return (
    <>
      <ScheduleTable rows={planned.rows} place="排产序号" />
      <Missing {...planned} empty="暂无相关排产信息" />
    </>
  )
}

const styles = StyleSheet.create({ block: { marginTop: 12 } })

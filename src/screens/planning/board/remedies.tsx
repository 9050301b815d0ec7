import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../../components/Button'
import {
  InfoRow,
  LineRow,
  Missing,
  Page,
  RadioRow,
  SaveButton,
  Section,
  TextRow,
  together,
  TypedMomentRow,
  useFields,
  useLoad,
  useRows,
} from '../../../components/kit'
import { RadioGroup } from '../../../components/RadioGroup'
import { colors, sizes } from '../../../components/theme'
import { useNow } from '../../../components/useNow'
import { numberOf, type Id } from '../../../records/fields'
import type { MpsRow } from '../../../records/planning'
import { newtoFixed } from '../../../services/common'
import { formatDate } from '../../../services/dates'
import { navigate, type ScreenProps } from '../../../services/navigation'
import { inWorktime, queryMpsLength } from '../../../services/operations/planning'
import { showToast } from '../../../services/toast'
import { inMinutes, isPieces } from '../schedule/capacity'
import { dayParts, typedDay } from '../schedule/days'
import { MatchCard } from '../MatchCard'
import { Working } from '../Working'
import { compare, dateFault, planAnew, readLineDay, restOf, workLonger, type LineDay } from './remedy'

const toBoard = () => navigate('PrdPlan')
const failure = '操作失败，请重新尝试'

const longer = { label: '当日顺延加班方式', value: 0 }
const anew = { label: '调整生产计划方式', value: 1 }

/** What becomes of the pieces that a run still lacks. */
export function RescheduleWay({ params }: ScreenProps<'RescheduleWay'>) {
  const [way, setWay] = useState<number>()
  const today = formatDate(useNow())
  // pieces may have been made since the board was read
  const found = useRows('mps', { ID$eq: params.id })
  const run = found.rows.at(0) ?? params
  const shifts = useRows('wrt', { LINE_ID$eq: params.lineId })
  const idle = useRows(queryMpsLength, { lineIds: params.lineId, start: today, end: today, ...inWorktime(0) })
  const isToday = formatDate(run.scheduleDay) === today
  const rest = restOf(run)
  const setting = shifts.rows.at(0)
  const planAgain = () => {
    navigate('NewReschedulePlan', { ...run, restAmount: rest.amount })
  }
  return (
    <Page
      buttons={
        way === longer.value ? (
          <SaveButton
            title="确定加班"
            // midnight may have passed since the way was chosen
            disabled={!isToday}
            save={() => workLonger(run.id!)}
            failure={failure}
            leave={toBoard}
          />
        ) : (
          <Button title="下一步" disabled={way === undefined} onPress={planAgain} />
        )
      }
    >
      <Section title="选择调整方式： ">
        <RadioGroup choices={isToday ? [longer, anew] : [anew]} value={way} onChange={setWay} />
      </Section>
      {!isToday && (
        <InfoRow label={longer.label} tone="red">
          *仅限当日操作，无法选择*
        </InfoRow>
      )}
      {way === longer.value && (
        <>
          <Missing {...together([found, shifts, idle])} />
          <InfoRow label="当日已实施的排班模式为：">
            {setting && `${setting.shifts}班${newtoFixed(Number(setting.shiftDurance) / 60, 2)}小时工作制`}
          </InfoRow>
          <InfoRow label="当日额外需加班时间约为：">{inMinutes(rest.length)}分钟</InfoRow>
          <InfoRow label="非生产时段计划停机时长： ">{inMinutes(idle.rows.at(0)?.mpsLength)}分钟</InfoRow>
        </>
      )}
    </Page>
  )
}

export interface NewReschedulePlanParams extends MpsRow {
  restAmount: number
}

/** The rest of a run, or whatever else a planner wants made, on a day and a line of his choice. */
export function NewReschedulePlan({ params: run }: ScreenProps<'NewReschedulePlan'>) {
  const [day, setDay] = useState(() => dayParts(Date.now()))
  const form = useFields({
    orderNb: run?.orderNb ?? null,
    demand: (run?.restAmount ?? null) as string | number | null,
    materialNb: run?.materialNb ?? null,
    lineId: run?.lineId ?? (null as Id | null),
  })
  const orders = useRows('order', { ORDER_NB$eq: run?.orderNb ?? null })
  const scheduleDay = typedDay(day)
  // a cancelled order may have the same number
  const order = orders.rows.find(({ status }) => Number(status) !== 3)
  const fault = run && scheduleDay && dateFault(scheduleDay, formatDate(run.scheduleDay), formatDate(order?.shipDate))
  const goOn = () => {
    const { orderNb, materialNb, lineId } = form.values
    const demand = numberOf(form.values.demand) ?? 0
    if (!orderNb) return showToast('请输入订单号')
    if (!run && !isPieces(demand)) return showToast('请输入正确的计划数量')
    if (!materialNb) return showToast('请输入物料号')
    if (!scheduleDay) return showToast('请输入正确的日期')
    if (lineId === null) return showToast('请选择计划产线')
    navigate('NewRescheduleConfirm', { run, orderNb, materialNb, lineId, demand, scheduleDay })
  }
  return (
    <Page buttons={<Button title="下一步" disabled={!!fault || orders.busy} onPress={goOn} />}>
      {run ? (
        <>
          <InfoRow label="订单编号：">{run.orderNb}</InfoRow>
          <InfoRow label="计划数量：">{run.restAmount}</InfoRow>
          <InfoRow label="物料代号：">{run.materialNb}</InfoRow>
        </>
      ) : (
        <>
          <TextRow label="订单编号：" placeholder="请输入订单号" {...form.text('orderNb')} />
          <TextRow label="计划数量：" placeholder="请输入计划数量" numeric {...form.text('demand')} />
          <TextRow label="物料代号：" placeholder="请输入物料号" {...form.text('materialNb')} />
        </>
      )}
      <TypedMomentRow label="计划日期： " units={['年', '月', '日']} values={day} onChange={setDay} />
      <LineRow label="计划产线： " {...form.choice('lineId')} />
      {fault && <Text style={styles.fault}>{fault}</Text>}
    </Page>
  )
}

const hours = [
  { label: '加班', value: 1 },
  { label: '不加班', value: 0 },
]

/** Says whether the line has the time, and plans the run. */
export function NewRescheduleConfirm({ params: remedy }: ScreenProps<'NewRescheduleConfirm'>) {
  const { value: line, ...from } = useLoad<LineDay | null>(() => readLineDay(remedy))
  const [extraWork, setExtraWork] = useState<number>()
  const isLonger = extraWork === 1
  const times = line && compare(line, remedy.demand)
  const free = times && (isLonger ? times.overtime : times.regular)
  const fits = !!times && times.need <= free!
  return (
    <Page
      buttons={
        <SaveButton
          disabled={!fits}
          isForm={false}
          save={() => planAnew(remedy, line!, isLonger)}
          success="操作成功"
          failure={failure}
          leave={toBoard}
        />
      }
    >
      <Working {...from} />
      {line === null && <Text style={styles.fault}> 该产线目前不能生产该型号产品！</Text>}
      {times && (
        <MatchCard
          line={{
            ...line.product,
            ...line.shifts,
            demandCapacity: times.need,
            restCapacity: free!,
            notFeasible: !fits,
          }}
          unit="M"
        />
      )}
      {times && !fits && (
        <View style={styles.hours}>
          <RadioRow label="" choices={hours} value={extraWork} onChange={setExtraWork} />
        </View>
      )}
    </Page>
  )
}

const styles = StyleSheet.create({
  fault: { padding: sizes.edge, fontSize: sizes.text, lineHeight: 22, color: colors.red },
  hours: { marginTop: sizes.gap },
})

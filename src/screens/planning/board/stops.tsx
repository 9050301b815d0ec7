/*
 * Plans a time in which a line stands still, on two screens. The first collects the day, type,
 * line, length and sequence, checks them and hands them on as navigation params. The second saves
 * them on opening, without a further question. Before that it works out the line's free time on
 * that day from its capacity and what is booked, both in seconds, while the length is typed and
 * handed on in minutes. A successful save refreshes 'refreshMps', which the first screen listens
 * to.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { ActivityIndicator, StyleSheet, Text } from 'react-native'
import { Button } from '../../../components/Button'
import {
  act,
  Failed,
  LineRow,
  Page,
  TypedMomentRow,
  RadioRow,
  step,
  TextRow,
  useFields,
  useLineName,
  useSubmit,
} from '../../../components/kit'
import { colors, sizes } from '../../../components/theme'
import { readRows } from '../../../models'
import { choicesOf, labelOf, numberOf, type Id } from '../../../records/fields'
import { scheduleTypes, stopSequences, stopTypesShort } from '../../../records/planning'
import { isLate } from '../../../services/decisions'
import { listen } from '../../../services/events'
import { navigate, type ScreenProps } from '../../../services/navigation'
import { queryMpsLength, saveMps } from '../../../services/operations/planning'
import { showToast } from '../../../services/toast'
import { dayCapacity, wholeSeconds } from '../schedule/capacity'
import { dayParts, dayStamp, typedDay } from '../schedule/days'

export interface IdleConfirmParams {
  lineId: Id
  lineName: string | null | undefined
  scheduleType: number
  /** Minutes. */
  scheduleLength: number
  /** As "2027-01-20". */
  scheduleDay: string
  prdSequence: number
}

/** A time in which a line will not produce. */
export function NewIdlePlan() {
  // The day lives outside the form, so form.clear leaves it alone: several stops for one day can
  // be entered in a row.
  const [day, setDay] = useState(() => dayParts(Date.now()))
  // null means not chosen yet. The length stays the typed text until goOn turns it into a number.
  const form = useFields({
    scheduleType: null as number | null,
    lineId: null as Id | null,
    scheduleLength: null as string | null,
    prdSequence: null as number | null,
  })
  const nameOf = useLineName()
  // who comes back from a stop that is planned enters the next one
  const clear = useEffectEvent(form.clear)
  // Subscribes once and returns what listen gives back as the cleanup. Through the effect event it
  // still calls the clear of the latest render.
  useEffect(() => listen('refreshMps', () => clear()), [])

  const goOn = () => {
    const { scheduleType, lineId, prdSequence } = form.values
    const scheduleDay = typedDay(day)
    const scheduleLength = numberOf(form.values.scheduleLength) ?? 0
    if (!scheduleDay) return showToast('请输入正确的日期')
    // The choices are compared with null, not tested for truth, so a 0 counts as chosen. The first
    // check that fails ends goOn, so one message shows at a time.
    if (scheduleType === null) return showToast('请选择计划类别')
    if (lineId === null) return showToast('请选择计划产线')
    // An empty field has become 0 above. Written this way round, the test refuses 0, negative
    // numbers and NaN alike.
    if (!(scheduleLength > 0)) return showToast('请输入计划时长')
    if (prdSequence === null) return showToast('请选择实施区间')
    navigate('IdleConfirm', {
      lineId,
      lineName: nameOf(lineId),
      scheduleType,
      scheduleLength,
      scheduleDay,
      prdSequence,
    })
  }
  return (
    <Page buttons={<Button title="下一步" onPress={goOn} />}>
      <Text style={styles.notice}>若停机计划不需要占用排产时段，切勿填写！</Text>
      <TypedMomentRow label="计划日期： " units={['年', '月', '日']} values={day} onChange={setDay} />
      <RadioRow label="计划类别： " choices={choicesOf(scheduleTypes).slice(1)} {...form.choice('scheduleType')} />
      <LineRow label="计划产线： " {...form.choice('lineId')} />
      <TextRow
        label="计划时长"
        numeric
        placeholder="请输入(不含正常休息时间)"
        unit="分钟"
        {...form.text('scheduleLength')}
      />
      <RadioRow label="实施区间： " choices={stopSequences} {...form.choice('prdSequence')} />
    </Page>
  )
}

/** The seconds in which a line has nothing to do on a day. */
const readFree = async ({ lineId, scheduleDay }: IdleConfirmParams) => {
  // Start and end are the same day, so one day is summed. If either read brings nothing, the
  // result is undefined, which is not the same as no free time.
  const booked = await readRows(queryMpsLength, { lineIds: [lineId], start: scheduleDay, end: scheduleDay })
  const lines = booked && (await readRows('wrt', { LINE_ID$eq: lineId }))
  // No booked row for the day counts as 0 seconds, which leaves the whole capacity free.
  return lines && dayCapacity(lines[0]) - Number(booked[0]?.mpsLength ?? 0)
}

/** Plans the stop as soon as it opens, if the line has the time. */
export function IdleConfirm({ params: stop }: ScreenProps<'IdleConfirm'>) {
  const submit = useSubmit()
  // Only 'failed' offers a retry, and only 'planned' enables the button back to the plan page.
  const [state, setState] = useState<'busy' | 'planned' | 'full' | 'failed'>('busy')
  const plan = async () => {
    setState('busy')
    const { lineId, lineName, scheduleType, scheduleDay, prdSequence } = stop
    // Minutes become seconds here, the unit of readFree: 90 minutes are 5400.
    const scheduleLength = wholeSeconds(60 * stop.scheduleLength)
    const row = { lineId, lineName, scheduleType, scheduleDay: dayStamp(scheduleDay), scheduleLength, prdSequence }
    const fits = async () => {
      const free = await readFree(stop)
      // The free time must exceed the stop. With 5400 seconds free, 90 minutes are refused and 89
      // minutes (5340) fit.
      return free === undefined ? undefined : free > scheduleLength
    }
    const name = `${lineName ?? ''} ${scheduleDay} ${labelOf(stopTypesShort, scheduleType)} ${stop.scheduleLength}分钟`
    const answer = await act(name, [step(saveMps, row)], fits)
    if (isLate(answer)) return setState('full')
    // The answer is already there, so submit only reports it and refreshes; nothing is sent twice.
    // A full day has returned before this and shows its own text.
    const isPlanned = await submit(() => answer, { failure: '操作失败，请重新尝试', refreshes: 'refreshMps' })
    setState(isPlanned ? 'planned' : 'failed')
  }
  const open = useEffectEvent(plan)
  // The empty list keeps the renders that setState causes from planning the stop again. A retry
  // calls plan directly, because an effect event may only be called from effects.
  useEffect(() => void open(), [])
  return (
    <Page
      buttons={<Button title="返回“生产计划”页" disabled={state !== 'planned'} onPress={() => navigate('PrdPlan')} />}
    >
      {state === 'busy' && <ActivityIndicator style={styles.result} color={colors.faint} />}
      {state === 'failed' && <Failed onRetry={() => void plan()} />}
      {state === 'planned' && <Text style={styles.result}>成功添加停机计划，点击下方按钮返回计划主页</Text>}
      {state === 'full' && <Text style={styles.result}>添加失败，剩余时间不足，请返回调整参数</Text>}
    </Page>
  )
}

const styles = StyleSheet.create({
  notice: { padding: sizes.edge, fontSize: sizes.text, lineHeight: 22, color: colors.red },
  result: { padding: 40, textAlign: 'center', fontSize: sizes.large, lineHeight: 26, color: colors.text },
})

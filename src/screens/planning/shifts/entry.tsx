/*
 * Two screens arrange shifts by hand. The first collects a line and a day and hands both on as
 * navigation params. The second reads the teams and the time figures for that pair, and keeps four
 * slots in one `useItems` state, which the rows in the swiper edit place by place. Saving goes
 * through that state, checks the slots that were touched and stores them in a single `act`.
 */
import { View } from 'react-native'
import { Button } from '../../../components/Button'
import {
  act,
  Choices,
  DateRow,
  type Fields,
  InfoRow,
  type Loading,
  Missing,
  named,
  Page,
  RadioRow,
  SaveButton,
  Section,
  step,
  together,
  useFields,
  useItems,
  useRows,
} from '../../../components/kit'
import { RadioGroup } from '../../../components/RadioGroup'
import { Swiper } from '../../../components/Swiper'
import { useNow } from '../../../components/useNow'
import { choicesOf, labelOf, numberOf, type Id } from '../../../records/fields'
import { shifts } from '../../../records/planning'
import type { TeamMemberRow } from '../../../records/production'
import { formatDate, timeFormat } from '../../../services/dates'
import { navigate, type ScreenProps } from '../../../services/navigation'
import { putWork, queryArrangeLength, queryDayMpsLength } from '../../../services/operations/planning'
import { inMinutes } from '../schedule/capacity'
import { dayStamp } from '../schedule/days'
import { lineChoices } from './weeks'

export interface ArrangeConfirmParams {
  /** The line. */
  orgId: Id
  /** As "2027-01-20". */
  scheduleDay: string
}

/** A line and a day whose shifts are to be arranged. */
export function NewWorkArrange() {
  // Null stands for "not chosen yet". The button stays disabled while either value is null, which
  // is what makes the `!` in its `onPress` hold.
  const { values, ...form } = useFields({ orgId: null as Id | null, scheduleDay: null as string | null })
  const { orgId, scheduleDay } = values
  const now = useNow()
  // `later` runs from 0 to 29, so the choices begin with the day of `now` itself.
  const days = Array.from({ length: 30 }, (_, later) => formatDate(dayStamp(now, later)) ?? '')
  return (
    <Page
      buttons={
        <Button
          title="确定"
          disabled={orgId === null || scheduleDay === null}
          onPress={() => navigate('ArrangeConfirm', { orgId: orgId!, scheduleDay: scheduleDay! })}
        />
      }
    >
      <Section title="排产产线：">
        <Choices of="arrangeOrg" choices={lineChoices} {...form.choice('orgId')} empty="暂无产线数据" />
      </Section>
      <Section title="排产日期：">
        <RadioGroup choices={days.map(day => ({ label: day, value: day }))} {...form.choice('scheduleDay')} />
      </Section>
    </Page>
  )
}

/**
 * Null in each field marks a slot that nobody has touched; `save` relies on this to tell empty
 * slots from half-filled ones.
 */
const emptySlot = {
  shiftNb: null as number | null,
  shiftTeam: null as string | null,
  shiftStart: null as string | null,
  shiftEnd: null as string | null,
}
type Slot = typeof emptySlot

/**
 * Gives the first fault of a slot in the order of its rows, or undefined when it is complete. The
 * times are compared as text, which is right only as long as `timeFormat` writes the largest unit
 * first and in fixed width. Equal times are refused too.
 */
const faultOf = ({ shiftNb, shiftTeam, shiftStart, shiftEnd }: Slot) =>
  shiftNb === null
    ? '请选择班次'
    : !shiftTeam
      ? '请选择排产班组'
      : !shiftStart || !shiftEnd
        ? '请选择起始和结束时间'
        : shiftEnd <= shiftStart
          ? '结束时间须晚于起始时间'
          : undefined

/** Up to four shifts of one line on one day, beside what the line has to do then. */
export function ArrangeConfirm({ params }: ScreenProps<'ArrangeConfirm'>) {
  const { orgId, scheduleDay } = params
  const { items, fields } = useItems(Array.from({ length: 4 }, () => emptySlot))
  const teams = useRows('arrangeTeam', { ORG_ID: orgId })
  const save = async () => {
    // Keeps places instead of slots, so that a message names the slot as the user sees it: with
    // the first and third filled this is [0, 2], and a fault in the latter is reported for 排班3.
    // One value is enough to count as filled.
    const filled = items.flatMap((slot, place) => (Object.values(slot).some(value => value !== null) ? [place] : []))
    if (!filled.length) return '请填写排班信息'
    // Every filled slot is checked before a step is built, so one fault keeps all of them from
    // being sent.
    for (const place of filled) {
      const fault = faultOf(items[place])
      if (fault) return `排班${place + 1}：${fault}`
    }
    const slots = filled.map(place => items[place])
    const names = slots.map(({ shiftNb, shiftTeam }) => `${labelOf(shifts, shiftNb)}${shiftTeam}组`)
    // One `putWork` step for each filled slot, with the line and the day repeated beside its own
    // four fields.
    return act(
      `${scheduleDay} ${names.join('、')}`,
      slots.map(slot => step(putWork, { orgId, scheduleDay, ...slot })),
    )
  }
  return (
    <Page
      buttons={
        <SaveButton
          save={save}
          success="操作成功"
          failure="操作失败，请重新尝试"
          leave={() => navigate('WorkArrange')}
        />
      }
    >
      <Figures {...params} />
      <Swiper title="左右滑动, 选择排班">
        {items.map((_, place) => (
          <SlotRows key={place} number={place + 1} slot={fields(place)} teams={teams} scheduleDay={scheduleDay} />
        ))}
      </Swiper>
    </Page>
  )
}

/**
 * All three queries ask for the same line, and two of them use the day as both start and end, so
 * they cover that day alone.
 */
const Figures = ({ orgId, scheduleDay }: ArrangeConfirmParams) => {
  const planned = useRows(queryDayMpsLength, { lineIds: orgId, start: scheduleDay, end: scheduleDay })
  const settings = useRows('wrt', { LINE_ID$eq: orgId })
  const arranged = useRows(queryArrangeLength, { ORG_ID: orgId, START: scheduleDay, END: scheduleDay })
  const line = settings.rows.at(0)
  const { prdLength, bfSdLenght, afSdLenght } = planned.rows.at(0) ?? {}
  // Net minutes of a shift: 480 with a break of 60 gives 420. A missing figure counts as 0, but
  // without a settings row the result is undefined.
  const shift = line && (numberOf(line.shiftDurance) ?? 0) - (numberOf(line.breakTimeLength) ?? 0)
  return (
    <>
      <Missing {...together([planned, settings, arranged])} />
      <InfoRow label="生产班制">{line?.shifts} 班</InfoRow>
      <InfoRow label="单班时间">{shift} 分钟</InfoRow>
      <InfoRow label="排产时长">
        {`生产 ${inMinutes(prdLength, 0)} 分钟\n前计划停机 ${inMinutes(bfSdLenght, 0)} 分钟\n后计划停机 ${inMinutes(afSdLenght, 0)} 分钟`}
      </InfoRow>
      <InfoRow label="已经排班">{inMinutes(arranged.rows.at(0)?.arrangeLength, 0)} 分钟</InfoRow>
    </>
  )
}

interface SlotRowsProps {
  number: number
  slot: Fields<Slot>
  teams: Loading & { rows: TeamMemberRow[] }
  scheduleDay: string
}

/**
 * Both times may lie between the stamp of the chosen day and one minute before the stamp two days
 * on: for 2027-01-20, a minute short of that of 2027-01-22.
 */
const SlotRows = ({ number, slot, teams, scheduleDay }: SlotRowsProps) => {
  // a night shift ends on the day after
  const [earliest, latest] = [new Date(dayStamp(scheduleDay)), new Date(dayStamp(scheduleDay, 2) - 60_000)]
  const { shiftStart, shiftEnd } = slot.values
  // `as const` keeps `mode` a literal type when it is spread into the rows. Both rows get the same
  // range; that the end comes after the start is left to `faultOf`.
  const time = { mode: 'datetime', earliest, latest } as const
  return (
    <View>
      <RadioRow label={`选择排班${number}`} choices={choicesOf(shifts)} {...slot.choice('shiftNb')} />
      <RadioRow
        label={`排产班组${number}`}
        from={teams}
        choices={named('teamName')(teams.rows)}
        {...slot.choice('shiftTeam')}
        empty="暂无数据"
      />
      <DateRow
        label={`起始时间${number}`}
        value={shiftStart}
        onChange={moment => slot.set({ shiftStart: timeFormat(moment) })}
        {...time}
      />
      <DateRow
        label={`结束时间${number}`}
        value={shiftEnd}
        onChange={moment => slot.set({ shiftEnd: timeFormat(moment) })}
        {...time}
      />
    </View>
  )
}

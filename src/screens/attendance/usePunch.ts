import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { ask } from '../../components/ask'
import { act, readMe, step, useSubmit } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { readRows, useSlice } from '../../models'
import { readPlace } from '../../platform/place'
import type { Place, PlaceProblem } from '../../platform/placeTypes'
import { timeText, type PunchRule } from '../../records/attendance'
import type { Id } from '../../records/fields'
import type { EmployeeRecord } from '../../records/people'
import { isEarly, isLate as comesLate, workday } from '../../records/punctuality'
import { calculateLineDistance } from '../../services/common'
import { endOfDay, formatDate } from '../../services/dates'
import { isLate } from '../../services/decisions'
import type { Routes } from '../../services/navigation'
import { putPunchRecord, queryMyGeoRule, queryPunchRecord } from '../../services/operations/attendance'
import { showToast } from '../../services/toast'
import { wgs84ToBd09 } from './coordinates'

interface Plan {
  rule: PunchRule
  me: EmployeeRecord
  /** The record that the punch ends; without one it begins a new day. */
  openId?: Id | null
}

const noRule = '获取打卡区域数据失败，请检查网络，重新尝试'
const noFile = '未能读取您的人事档案，无法打卡'

/** What the punch needs to know, or why there can be none. */
const prepare = async (params: Routes['PunchInOut'], userId: Id | undefined): Promise<Plan | string> => {
  const rule = (await readRows(queryMyGeoRule, { userId }))?.at(0)
  if (!Number(rule?.geoLatitude)) return noRule
  const me = await readMe()
  if (!me) return noFile
  return { rule: rule!, me, openId: params.punchStatus ? params.punchId : undefined }
}

/** Only those are measured by the clock who do not work at the lines. */
const flag = ({ isDirectLabor }: EmployeeRecord, isWrong: boolean) =>
  isWrong && String(isDirectLabor) === '0' ? -1 : 1

const punchIn = ({ rule, me }: Plan, now: Date) => {
  const { departmentName, realName: employeeName, userId: employeeId } = me
  const day = workday(rule, now)
  const lastSecond = endOfDay(day).getTime()
  // the record is found again and paid by its date, which around midnight may not be that of the working day
  const punchDate = new Date(Math.min(Math.max(now.getTime(), day.getTime()), lastSecond)).toISOString()
  const mark = flag(me, comesLate(rule, now))
  const body = { departmentName, punchDate, employeeName, employeeId, punchIn: mark }
  return { mark, body, field: 'punchIn', of: { EMPLOYEE_ID$eq: employeeId, PUNCH_DATE$eq: formatDate(day) } } as const
}

const punchOut = ({ rule, me, openId: id }: Plan, now: Date) => {
  const mark = flag(me, isEarly(rule, now))
  return { mark, body: { id, punchOut: mark }, field: 'punchOut', of: { ID$eq: id } } as const
}

/** Looks every two seconds where the user is, and punches once as soon as he is inside the fence. */
export function usePunch(params: Routes['PunchInOut']) {
  const { userId } = useSlice('login')
  const [plan, setPlan] = useState<Plan>()
  const [failure, setFailure] = useState<string>()
  const [stage, setStage] = useState<'measuring' | 'sending' | 'failed' | 'punched'>('measuring')
  const [place, setPlace] = useState<Place>()
  const [problem, setProblem] = useState<PlaceProblem>()
  const [remark, setRemark] = useState<'late' | 'early' | 'elsewhere'>()
  const submit = useSubmit()
  const leave = useGoBack()
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  const start = async () => {
    setFailure(undefined)
    const next = await prepare(params, userId)
    if (!isOpen.current) return
    if (typeof next !== 'string') return setPlan(next)
    setFailure(next)
    showToast(next)
  }
  const startNow = useEffectEvent(start)
  useEffect(() => void startNow(), [])

  const punch = async (of: Plan) => {
    setStage('sending')
    // the day would be over with it: somebody may only want to see whether he has punched in
    if (of.openId && isEarly(of.rule, new Date())) {
      const message = `下班时间为 ${timeText(of.rule.geoTimeOut, 2)}，确定现在下班打卡吗？`
      if ((await ask({ title: '还未到下班时间', message, buttons: ['取消', '确定'] })) !== 1) return leave()
    }
    const { mark, body, field, of: question } = (of.openId ? punchOut : punchIn)(of, new Date())
    if (mark === -1) setRemark(of.openId ? 'early' : 'late')
    // who has come or left by another phone did so then
    const isFirst = async () => {
      const records = await readRows(queryPunchRecord, question)
      return records && !records.some(record => Number(record[field]))
    }
    const send = async () => {
      const answer = await act(
        of.openId ? '下班打卡' : '上班打卡',
        [{ ...step(putPunchRecord, body)!, among: question }],
        isFirst,
      )
      if (!isLate(answer)) return answer
      setRemark('elsewhere')
      return { code: 200 }
    }
    setStage((await submit(send, { failure: '打卡失败，请检查网络' })) ? 'punched' : 'failed')
  }
  /** Whether the user has arrived. */
  const look = useEffectEvent((found: Place | PlaceProblem) => {
    setProblem(typeof found === 'string' ? found : undefined)
    if (typeof found === 'string') return false
    const here = wgs84ToBd09(found)
    setPlace(here)
    return distanceTo(plan!.rule, here) < Number(plan!.rule.geoRadius)
  })
  const punchNow = useEffectEvent(() => void punch(plan!))
  const isMeasuring = !!plan && stage === 'measuring'
  useEffect(() => {
    if (!isMeasuring) return
    let isReading = false
    let asks = true
    const timer = setInterval(async () => {
      if (isReading) return
      isReading = true
      const found = await readPlace(asks)
      isReading = false
      // an Android phone would put the question to who has said no again every two seconds
      asks = false
      if (isOver || !look(found)) return
      stop()
      punchNow()
    }, 2000)
    let isOver = false
    const stop = () => {
      isOver = true
      clearInterval(timer)
    }
    return stop
  }, [isMeasuring])

  const rule = plan?.rule
  const away = rule && place && Math.ceil(distanceTo(rule, place) - Number(rule.geoRadius))
  return { rule, place, problem, away, failure, stage, remark, start }
}

const distanceTo = ({ geoLongitude, geoLatitude }: PunchRule, { longitude, latitude }: Place) =>
  calculateLineDistance(longitude, latitude, Number(geoLongitude), Number(geoLatitude))

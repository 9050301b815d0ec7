/*
 * Files a new leave application. Submitting checks the input, then the allowance and the user's
 * personnel record, and a check that fails returns a text in place of sending. HoursLeft shows
 * what remains while the form is filled in, but refusal reads the figures afresh on submitting;
 * both calculate with the same helpers from allowance.
 */
import { useState } from 'react'
import {
  act,
  DateRow,
  InfoRow,
  Page,
  PickRow,
  readMe,
  SaveButton,
  Section,
  step,
  TextRow,
  useForm,
  useRows,
} from '../../components/kit'
import { PictureStrip } from '../../components/PictureStrip'
import { readRows, useSlice } from '../../models'
import { leaveTypes } from '../../records/attendance'
import { exact } from '../../records/fields'
import { formatDate, formatDateTime, getFirstDayOfYear, getLastDayOfYear } from '../../services/dates'
import {
  putLeaveApplicationRecord,
  queryMyLeaveApplication,
  queryMyPayLeave,
} from '../../services/operations/attendance'
import { allowedHours, isLimited, usedHours } from './allowance'

const failure = '发送失败，请重新发送！'

const thisYear = () => {
  const now = new Date()
  return { ABSENSE_DATE$ge: getFirstDayOfYear(now), ABSENSE_DATE$le: formatDateTime(getLastDayOfYear(now)) }
}

/** Hours may have been used or granted since the form was opened: what counts is how it stands now. */
const refusal = async (type: number, start: number) => {
  if (!isLimited(type)) return undefined
  const [applications, allowance] = await Promise.all([
    readRows(queryMyLeaveApplication),
    readRows(queryMyPayLeave, thisYear()),
  ])
  // If either list could not be read, nothing is known about the hours, so the application is held
  // back rather than let through.
  if (!applications || !allowance) return failure
  // With 40 hours granted and 32 used something is left; with 40 and 40 it is refused. Without an
  // allowance row, the types that depend on one have 0 hours and are refused as well.
  const isLeft = allowedHours(type, allowance[0]) > usedHours(type, applications, start)
  return isLeft ? undefined : '对不起，带薪假期已经用完，请申请无薪假'
}

export function PutLa() {
  const { userId } = useSlice('login')
  // Passed as a function, Date.now sets the state on the first render alone, so the proposed start
  // stays at the moment of opening.
  const [opened] = useState(Date.now)
  const [pictures, setPictures] = useState<string[]>([])
  const form = useForm(putLeaveApplicationRecord, {
    absenseType: undefined,
    absenseLength: '',
    absenseDate: opened,
    absenseReason: '',
  })
  const { absenseType, absenseLength, absenseDate } = form.values as {
    absenseType?: number
    absenseLength: string
    absenseDate: number
  }

  const submit = async () => {
    // Compared with undefined because 0 is a valid type.
    if (absenseType === undefined) return '请选择假期类型'
    if (Number(absenseLength) < 0) return '“请假时长”不能为负数'
    const [refused, me] = await Promise.all([refusal(absenseType, absenseDate), readMe()])
    if (refused) return refused
    if (!me) return '未能读取您的人事档案，请重新发送！'
    const { departmentName, realName: employeeName } = me
    const specialEvidence = JSON.stringify(pictures)
    const person = { departmentName, employeeId: userId, employeeName }
    // The form's values are spread first, so they cannot override the person, the pictures or
    // status 0, at which both approvals are waiting.
    return act(`${formatDate(absenseDate)} ${leaveTypes[absenseType]} ${absenseLength}小时`, [
      step(putLeaveApplicationRecord, { ...form.values, ...person, specialEvidence, status: 0 }),
    ])
  }
  // Without a type the index is -1, which finds no label, so the row is given nothing as chosen.
  return (
    <Page buttons={<SaveButton title="提交申请" save={submit} refreshes="refreshLeaveApplication" failure={failure} />}>
      <PickRow
        label="假期类型： "
        unchosen="请选择"
        chosen={leaveTypes[absenseType ?? -1]}
        choices={leaveTypes.map((label, value) => ({ label, value }))}
        onChange={type => form.set({ absenseType: type })}
        empty=""
      />
      {absenseType !== undefined && isLimited(absenseType) && <HoursLeft type={absenseType} start={absenseDate} />}
      <TextRow label="请假时长： " numeric unit="小时" {...form.text('absenseLength')} />
      <DateRow
        label="起始时间： "
        mode="datetime"
        value={absenseDate}
        onChange={moment => form.set({ absenseDate: moment.getTime() })}
      />
      <TextRow label="请假原因：" multiline {...form.text('absenseReason')} />
      <Section title="证明材料：">
        <PictureStrip pictures={pictures} onChange={setPictures} folder="Leave" />
      </Section>
    </Page>
  )
}

const HoursLeft = ({ type, start }: { type: number; start: number }) => {
  const applications = useRows(queryMyLeaveApplication)
  const allowance = useRows(queryMyPayLeave, thisYear)
  // Rows still loading or failed could pass for 0 hours and give a false figure; until both lists
  // are there the value stays undefined.
  const isKnown = [applications, allowance].every(({ busy, failed }) => !busy && !failed)
  const left = exact(allowedHours(type, allowance.rows[0]) - usedHours(type, applications.rows, start))
  // More may be used than granted: 40 less 48 gives -8, shown as 0.
  return (
    <InfoRow label="剩余假期" unit=" 小时">
      {isKnown ? Math.max(0, left) : undefined}
    </InfoRow>
  )
}

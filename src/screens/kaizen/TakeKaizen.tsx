/*
 * Gathers goal, region, department and end date, then claims the project in the user's name. The
 * save is one act of two steps: the project gets its leader, dates and status 1, and the leader is
 * entered as a team member. The user is read at the press, and without one nothing is sent.
 */
import { useState } from 'react'
import { DatePicker } from '../../components/DatePicker'
import {
  act,
  called,
  Choices,
  Heading,
  OpenRow,
  Page,
  readMe,
  SaveButton,
  Section,
  step,
  TextRow,
} from '../../components/kit'
import { useNow } from '../../components/useNow'
import type { OrgUnit } from '../../records/people'
import { endOfDay, formatDate } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { claimKaizen, putTeam } from '../../services/operations/kaizen'

/**
 * The value is the whole unit and not its id, because the claim sends both id and orgName.
 */
const units = (rows: OrgUnit[]) => called(rows, unit => unit.orgName)

/** Makes the user the leader of a project that nobody has claimed yet. */
export function TakeKaizen({ params: { id, title } }: ScreenProps<'TakeKaizen'>) {
  const now = useNow()
  // Stays undefined until a day is picked; a picked day is stored as the milliseconds of its end,
  // so that the whole day still counts.
  const [endDate, setEndDate] = useState<number>()
  const [isPicking, setPicking] = useState(false)
  const [object, setObject] = useState('')
  const [region, setRegion] = useState<OrgUnit>()
  const [department, setDepartment] = useState<OrgUnit>()

  const save = async () => {
    const me = await readMe()
    if (!me) return undefined
    // Read once, so that start and fallback end are the same number: without a picked day both
    // hold the moment of the press.
    const startDate = Date.now()
    // isAccept 1 enters the leader as already accepted, without an invitation; NewMember reads
    // that as being in the team and will not invite him.
    return act(`领取 ${title}`, [
      step(claimKaizen, {
        id,
        currentStage: 0,
        startDate,
        endDate: endDate ?? startDate,
        regionId: region?.id,
        departmentId: department?.id,
        region: region?.orgName,
        department: department?.orgName,
        status: 1,
        object,
        pmName: me.realName,
        pmId: me.userId,
        pmPic: me.headImgUrl,
      }),
      step(putTeam, {
        kaizenId: id,
        kaizenTitle: title,
        memberName: me.realName,
        memberId: me.userId,
        teamRole: '项目组长',
        memberDepartment: me.departmentName,
        positionTitle: me.positionTitle,
        isAccept: 1,
      }),
    ])
  }
  return (
    <Page
      buttons={
        <SaveButton
          title="提交"
          save={save}
          success="成功领取，请转到‘我的改善’进行编辑"
          failure="操作失败，请重新尝试！"
          refreshes={['refreshKz', 'refreshMyKaizen']}
        />
      }
    >
      <TextRow
        label="填写改善目标(不可变更项，请慎重填写)"
        placeholder="输入改善目标"
        multiline
        value={object}
        onChangeText={setObject}
      />
      <Section title="选择项目试点区域(不可变更项，请慎重填写)">
        <Choices of="region" choices={units} value={region} onChange={setRegion} />
      </Section>
      <Section title="选择项目归属(不可变更项，请慎重填写)">
        <Choices of="department" choices={units} value={department} onChange={setDepartment} />
      </Section>
      <Heading>填写项目完成日期(不可变更项，请慎重填写)</Heading>
      <OpenRow label="完成日期" chosen={`${formatDate(endDate ?? now)} 前完成`} onPress={() => setPicking(true)} />
      <DatePicker
        visible={isPicking}
        mode="date"
        value={endDate ?? now}
        onChange={day => setEndDate(endOfDay(day).getTime())}
        onClose={() => setPicking(false)}
      />
    </Page>
  )
}

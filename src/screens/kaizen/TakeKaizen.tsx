import { useState } from 'react'
import { DatePicker } from '../../components/DatePicker'
import {
  called,
  Choices,
  Heading,
  OpenRow,
  Page,
  readMe,
  SaveButton,
  Section,
  TextRow,
  useSteps,
} from '../../components/kit'
import { saveOnce } from '../../components/saving/bookings'
import { readRows } from '../../models'
import { sameId } from '../../records/fields'
import type { EmployeeRecord, OrgUnit } from '../../records/people'
import { endOfDay, formatDate } from '../../services/dates'
import type { ScreenProps } from '../../services/navigation'
import { claimKaizen, putTeam } from '../../services/operations/kaizen'

const units = (rows: OrgUnit[]) => called(rows, unit => unit.orgName)

const leaderRole = '项目组长'

/** Makes the user the leader of a project that nobody has claimed yet. */
export function TakeKaizen({ params: { id, title } }: ScreenProps<'TakeKaizen'>) {
  const [startDate] = useState(() => Date.now())
  const [endDate, setEndDate] = useState(startDate)
  const [isPicking, setPicking] = useState(false)
  const [object, setObject] = useState('')
  const [region, setRegion] = useState<OrgUnit>()
  const [department, setDepartment] = useState<OrgUnit>()
  const inTurn = useSteps()

  const claim = async (me: EmployeeRecord) => {
    const answer = await claimKaizen({
      id,
      currentStage: 0,
      startDate,
      endDate,
      regionId: region?.id,
      departmentId: department?.id,
      region: region?.orgName,
      department: department?.orgName,
      status: 1,
      object,
      pmName: me.realName,
      pmId: me.userId,
      pmPic: me.headImgUrl,
    })
    if (Number(answer?.code) !== 304) return answer
    // taken, but maybe by this very user, whom the answer did not reach
    const [project] = (await readRows('oneKaizen', { ID$eq: id })) ?? []
    return sameId(project?.pmId, me.userId) ? { code: 200 } : answer
  }
  const enterTeam = async (me: EmployeeRecord) => {
    // whoever adopted the finding may stand in the team already, but not as its leader
    const entered = await readRows('team', { KAIZEN_ID$eq: id, MEMBER_ID$eq: me.userId })
    if (!entered) return undefined
    if (entered.some(({ teamRole }) => teamRole === leaderRole)) return { code: 200 }
    return saveOnce(putTeam, {
      kaizenId: id,
      kaizenTitle: title,
      memberName: me.realName,
      memberId: me.userId,
      teamRole: leaderRole,
      memberDepartment: me.departmentName,
      positionTitle: me.positionTitle,
      isAccept: 1,
    })
  }
  const save = async () => {
    const me = await readMe()
    return (
      me &&
      inTurn([
        ['claim', () => claim(me)],
        ['team', () => enterTeam(me)],
      ])
    )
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
      <OpenRow label="完成日期" chosen={`${formatDate(endDate)} 前完成`} onPress={() => setPicking(true)} />
      <DatePicker
        visible={isPicking}
        mode="date"
        value={endDate}
        onChange={day => setEndDate(endOfDay(day).getTime())}
        onClose={() => setPicking(false)}
      />
    </Page>
  )
}

/*
 * Gathers duty, role and hours once and puts them into one invitation object that both ways of
 * inviting share. Search collects people over several searches and sends them in one request,
 * while Scan stores a single member from a code. Both ask readTeam right before they send, so that
 * whoever has an open invitation or is in the team already is left out, and both send nothing when
 * the team could not be read.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Button } from '../../components/Button'
import { ControlledCheckBox } from '../../components/CheckBox'
import { LongList } from '../../components/LongList'
import {
  act,
  ActionButton,
  Choices,
  failureText,
  Missing,
  Page,
  people,
  saveOnce,
  Section,
  step,
  TextRow,
  useFields,
  useRows,
} from '../../components/kit'
import { NotSent, scanCode } from '../../components/scan'
import { useGoBack } from '../../components/screenContext'
import { SegmentedControl } from '../../components/SegmentedControl'
import { colors, sizes } from '../../components/theme'
import { readRows, type FilterOf } from '../../models'
import type { Code } from '../../records/codes'
import { sameId, type Draft, type Id } from '../../records/fields'
import type { TeamMember } from '../../records/kaizen'
import type { EmployeeRecord } from '../../records/people'
import { succeeded } from '../../services/api'
import type { ScreenProps } from '../../services/navigation'
import { putTeam, putTeamBt } from '../../services/operations/kaizen'
import { showToast } from '../../services/toast'
import { byId } from './shared'

/**
 * The const assertion keeps the values as the literals 'send' and 'scan', which setWay demands;
 * without it they would be plain strings.
 */
const ways = [
  { label: '发送组队邀请', value: 'send' },
  { label: '面对面组队', value: 'scan' },
] as const

/** Invites people into a project's team: several at once, or the one whose code is scanned. */
export function NewMember({ params: { id, title } }: ScreenProps<'NewMember'>) {
  const [way, setWay] = useState<'send' | 'scan'>('send')
  const form = useFields<Draft<TeamMember>>({})
  // isAccept 0 marks an invitation without an answer, which is how readTeam reads it back.
  const invitation = { kaizenId: id, kaizenTitle: title, isAccept: 0, ...form.values }
  return (
    <Page>
      <TextRow
        label="对方在项目中将担任的职责"
        placeholder="职责描述"
        multiline
        maxLength={60}
        {...form.text('teamDuty')}
      />
      <TextRow label="对方担任的角色：" placeholder="输入角色" maxLength={20} {...form.text('teamRole')} />
      <TextRow
        label="需对方贡献工作时间："
        placeholder="小时数"
        numeric
        maxLength={10}
        {...form.text('timeContributed')}
      />
      <View style={styles.ways}>
        <SegmentedControl choices={ways} value={way} onChange={setWay} />
      </View>
      {/* keeps who was chosen while the other way is looked at */}
      <View style={way !== 'send' && styles.hidden}>
        <Search invitation={invitation} />
      </View>
      {way === 'scan' && <Scan invitation={invitation} />}
    </Page>
  )
}

type InvitationProps = { invitation: Draft<TeamMember> }

/**
 * Indexed by isAccept: 0 gives the first text and 1 the second. Another value, such as 2, finds no
 * entry and so counts as no reason.
 */
const reasons = ['已受邀，尚未答复', '已在团队中']

/** Answers a function that tells why somebody needs no invitation. Whoever refused can be asked again. */
const readTeam = async (kaizenId: Draft<TeamMember>['kaizenId']) => {
  const team = await readRows('team', { KAIZEN_ID$eq: kaizenId })
  // One person can have several rows. With isAccept 2 and then 0 the map yields undefined and the
  // first text, and find skips the gap, so the open invitation still counts.
  const whyNot = (userId: Id | null | undefined) =>
    team
      ?.filter(({ memberId }) => sameId(memberId, userId))
      .map(({ isAccept }) => reasons[Number(isAccept)])
      .find(Boolean)
  // An empty team still gives the function, since an empty array is truthy; a missing one comes
  // through as it is, and the callers take that as a sign to stop.
  return team && whyNot
}

/** People found by department or name. */
function Search({ invitation }: InvitationProps) {
  const [department, setDepartment] = useState<Id>()
  const [name, setName] = useState('')
  const [asked, setAsked] = useState<FilterOf<'employee'>>()
  // nobody as long as nothing was asked
  const found = useRows('employee', asked ?? { ID$eq: null })
  // Whole records are kept, not just ids, because names and user ids are still needed after a
  // later search has replaced the rows.
  const [chosen, setChosen] = useState<EmployeeRecord[]>([])
  const [invited, setInvited] = useState<EmployeeRecord[]>([])

  const search = () => {
    if (!name && !department) return showToast('部门与姓名，至少要输入一项！')
    // Spreading an empty string or undefined adds nothing, so a name alone gives just
    // REAL_NAME$like.
    setAsked({ ...(name && { REAL_NAME$like: name }), ...(department && { DEPARTMENT_ID$eq: department }) })
  }
  const flip = (person: EmployeeRecord) => {
    const others = chosen.filter(({ id }) => !sameId(id, person.id))
    setChosen(isIn(chosen, person) ? others : [...chosen, person])
  }
  const send = async () => {
    if (!chosen.length) return '请先选择邀请对象！'
    const whyNot = await readTeam(invitation.kaizenId)
    if (!whyNot) return undefined
    // Example: of A, B and C only B is in the team. A and C become invitees, B lands in members,
    // and known reads B已在团队中.
    const invitees = chosen.filter(({ userId }) => !whyNot(userId))
    const members = chosen.filter(person => !invitees.includes(person))
    const known = members.map(({ realName, userId }) => `${realName}${whyNot(userId)}`).join('；')
    // With nobody left to invite, the reasons are the whole reply and no request goes out.
    if (!invitees.length) return known
    const answer = await act(`邀请 ${invitees.map(({ realName }) => realName).join('、')}`, [
      step(putTeamBt, { ...invitation, invitees: JSON.stringify(invitees) }),
    ])
    if (succeeded(answer)) {
      setInvited([...invited, ...invitees])
      // Those who needed no invitation stay ticked; the invited ones leave the choice, so a second
      // press does not send to them again.
      setChosen(members)
      showToast(`邀请发送成功！${known}`)
    }
    return answer
  }
  return (
    <>
      <Section title="选择部门">
        <Choices of="department" choices={byId} value={department} onChange={setDepartment} empty="缺少部门信息" />
      </Section>
      <TextRow
        label="姓名"
        placeholder="输入人员姓名(可选)"
        maxLength={10}
        value={name}
        onChangeText={setName}
        onSubmitEditing={search}
      />
      <View style={styles.button}>
        <Button title="搜索成员" tone="plain" onPress={search} />
      </View>
      <Section title="人员">
        <Missing {...found} empty={asked && '没有找到人员'} />
        {/* who was chosen in an earlier search stays in sight */}
        <LongList
          items={people([...chosen.filter(person => !isIn(found.rows, person)), ...found.rows])}
          textOf={({ label }) => label}
        >
          {shown => (
            <View style={styles.people}>
              {shown.map(({ label, value: person }) => (
                <ControlledCheckBox
                  key={person.id}
                  leftText={label}
                  isChecked={isIn(chosen, person)}
                  onClick={() => flip(person)}
                  containerStyle={styles.person}
                />
              ))}
            </View>
          )}
        </LongList>
        <ActionButton title="发送邀请" isForm act={send} failure="发送失败，请重新尝试" />
      </Section>
      {invited.length > 0 && (
        <Section title="已邀请人员">
          <View style={styles.people}>
            {invited.map(({ id, realName }) => (
              <Text key={id} style={styles.name}>
                {realName}
              </Text>
            ))}
          </View>
        </Section>
      )}
    </>
  )
}

/** The person stands beside the leader and shows his own code. */
function Scan({ invitation }: InvitationProps) {
  const leave = useGoBack()
  // Runs as the refuse check of scanCode: text turns the person down, undefined raises no
  // objection, and NotSent carries a failed save. The invitation is therefore stored inside the
  // check, not after it.
  const invite = async ({ id, name, department }: Code<'person'>) => {
    const whyNot = await readTeam(invitation.kaizenId)
    // A team that could not be read leaves known undefined as well, so whyNot is tested once more
    // below before anything is saved.
    const known = whyNot?.(id)
    if (known) return `${name}${known}`
    const member = { ...invitation, memberId: id, memberName: name, memberDepartment: department }
    const answer = whyNot && (await saveOnce(putTeam, member))
    return succeeded(answer) ? undefined : new NotSent(failureText(answer, '发送失败，请重新扫描'))
  }
  const scan = async () => {
    const wrong = '扫描失败，请将手机对准二维码重新尝试'
    if (await scanCode('person', { wrong, refuse: invite })) leave()
  }
  return (
    <View style={styles.button}>
      <Button title="扫描对方二维码" onPress={scan} />
    </View>
  )
}

/**
 * Matches by id and not by object, because another search may bring the same person as a new
 * record and the tick has to survive that.
 */
const isIn = (people: readonly EmployeeRecord[], person: EmployeeRecord) =>
  people.some(({ id }) => sameId(id, person.id))

const styles = StyleSheet.create({
  ways: { paddingHorizontal: sizes.edge, paddingTop: sizes.gap },
  hidden: { display: 'none' },
  button: { padding: sizes.edge },
  people: { flexDirection: 'row', flexWrap: 'wrap', columnGap: sizes.gap },
  person: { width: 120 },
  name: { fontSize: sizes.text, lineHeight: 28, color: colors.text },
})

/*
 * Screens for teams and their members: a list of teams, a page with one team's punch rule and
 * members, and a form that adds members. A team exists only through its member rows, so it is
 * found by unit name and team name together, and adding people under new names is what creates
 * one. Two events keep the screens current: refreshPrdTeam for the list of teams, refreshTeamd for
 * the members and rule on the detail page.
 */
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { ControlledCheckBox } from '../../components/CheckBox'
import { LongList } from '../../components/LongList'
import { IconButton } from '../../components/IconButton'
import {
  AddFrom,
  AddLink,
  called,
  Cell,
  ChoiceRow,
  Heading,
  InfoRow,
  Missing,
  named,
  Page,
  people,
  PickRow,
  RecordCard,
  Row,
  SaveButton,
  TextRow,
  together,
  useAddButton,
  useForm,
  useRows,
  useSubmit,
  WholeList,
} from '../../components/kit'
import { colors, sizes } from '../../components/theme'
import { timeText, type TeamPunchRule } from '../../records/attendance'
import { sameId, type Id } from '../../records/fields'
import type { OrgUnit } from '../../records/people'
import type { TeamMemberRow } from '../../records/production'
import { succeeded } from '../../services/api'
import { refresh } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryAtGr } from '../../services/operations/attendance'
import { putOrgTeam, queryOrgTeam, removeOrgTeam } from '../../services/operations/production'
import { showToast } from '../../services/toast'

/**
 * Adds a message on failure and returns the answer unchanged, so the list can still deal with the
 * failure itself. The type is that of queryOrgTeam, which lets the wrapper stand in for it.
 */
const queryTeams: typeof queryOrgTeam = async filter => {
  const answer = await queryOrgTeam(filter)
  if (!succeeded(answer)) showToast('未获取到出勤班组数据！')
  return answer
}

// A team has no record of its own: it is what its members' rows have in common
const teams = {
  sql$select: ['DISTINCT ORG_ID as orgId, ORG_NAME as orgName, TEAM_NAME as teamName'],
  sql$groupBy: 'ORG_ID, ORG_NAME, TEAM_NAME',
  ORG_NAME$orderBy: 'ASC',
  TEAM_NAME$orderBy: 'ASC',
} as const

/**
 * The grouped query folds member rows into teams: three members with the same unit and team name
 * give one card.
 */
export function PrdTeam() {
  useAddButton(() => navigate('PutPrdTeam'))
  return (
    <WholeList of={queryTeams} query={teams} reloadOn="refreshPrdTeam">
      {team => (
        <RecordCard onPress={() => navigate('PrdTeamDetail', team)}>
          <Cell label="功能单元：">{team.orgName}</Cell>
          <Cell label="班组：">{team.teamName}</Cell>
        </RecordCard>
      )}
    </WholeList>
  )
}

export function PrdTeamDetail({ params: team }: ScreenProps<'PrdTeamDetail'>) {
  const { orgName, teamName } = team
  // Reads the member rows themselves, without grouping, because removal needs the id of each row.
  const members = useRows(
    queryOrgTeam,
    { ORG_NAME$eq: orgName, TEAM_NAME$eq: teamName, WORK_STATION$orderBy: 'ASC' },
    'refreshTeamd',
  )
  const rules = useRows(queryAtGr, { orgName, teamName }, 'refreshTeamd')
  // Only the first rule is used. The type says undefined because the list is empty while loading
  // and when the team has no rule.
  const rule: TeamPunchRule | undefined = rules.rows[0]
  const submit = useSubmit()
  useAddButton(() => navigate('PutPrdTeam', team))
  // The list of teams asks again however this screen is left: its last member may be gone
  useEffect(() => () => refresh('refreshPrdTeam'), [])

  const removeMember = ({ id, memberId, workStation }: TeamMemberRow) => {
    const question = { message: '确定删除该班组成员吗？' }
    // Wrapped in a function, so nothing is sent until submit calls it. The row is selected by its
    // own id; member and station go along as a second argument.
    const remove = () => removeOrgTeam({ ID$eq: id }, { memberId, workStation })
    return submit(remove, { question, refreshes: 'refreshTeamd', failure: '删除失败！' })
  }

  // This early return has to stay below the hooks, since React needs the same hooks in the same
  // order on every render. It covers loading and failure as well as a team whose last member has
  // just been removed.
  if (!members.rows.length) return <Missing {...members} empty="暂无数据" />
  // The rule area has three cases: a rule is shown and opens for editing, a read that is running
  // or has failed offers nothing, and a finished read without a rule offers to add one. Without
  // the middle case a second rule could be started while the first is still loading.
  return (
    <Page>
      <Heading>考勤规则</Heading>
      <Missing {...rules} />
      {rule ? (
        <Pressable role="button" onPress={() => navigate('PutAtGr', rule)}>
          <InfoRow label="打卡地点">{rule.geoLocation}</InfoRow>
          <InfoRow label="上班时间">{timeText(rule.geoTimeIn)}</InfoRow>
          <InfoRow label="下班时间">{timeText(rule.geoTimeOut)}</InfoRow>
        </Pressable>
      ) : rules.busy || rules.failed ? null : (
        <AddLink title="添加" onPress={() => navigate('PutAtGr', { teamName, orgName })} />
      )}
      <Heading>考勤小组</Heading>
      {members.rows.map(member => (
        <Row key={member.id} label={`工位　${member.workStation ?? ''}`}>
          <Text style={styles.member}>组员　{member.memberName}</Text>
          <View style={styles.remove}>
            <IconButton
              icon="circle-with-minus"
              label={`删除${member.memberName}`}
              color={colors.red}
              size={22}
              onPress={() => removeMember(member)}
            />
          </View>
        </Row>
      ))}
    </Page>
  )
}

/**
 * Someone picked but not yet saved; the station stays null until it is chosen in the person's row.
 */
interface Member {
  memberName: string | null | undefined
  memberId: Id | null | undefined
  workStation: string | null
}

/** New members for a team that is there already or begins with them. */
export function PutPrdTeam({ params: team }: ScreenProps<'PutPrdTeam'>) {
  const form = useForm(putOrgTeam, { orgId: null, orgName: null, teamName: null }, team)
  // Holds just the people being added. It starts empty for an existing team too, whose present
  // members are not listed here.
  const [members, setMembers] = useState<Member[]>([])
  // a team outside the lines goes on with the people and stations that were offered before
  const [line, setLine] = useState(team?.orgId)
  // Sets the station of one person and leaves the other entries as they are. It works from the
  // latest state, so two quick changes don't overwrite each other.
  const place = (memberId: Member['memberId'], workStation: string) =>
    setMembers(now => now.map(member => (member.memberId === memberId ? { ...member, workStation } : member)))
  // A given team has its unit and code shown as fixed text; otherwise both are entered. People
  // receives the form's current values, so for a new team the check for existing members follows
  // what has been typed.
  return (
    <Page
      buttons={
        <SaveButton
          save={() => form.save({ teamArr: members })}
          refreshes="refreshPrdTeam"
          leave={() => navigate('PrdTeam')}
        />
      }
    >
      {team ? (
        <>
          <InfoRow label="组织单元">{team.orgName}</InfoRow>
          <InfoRow label="班组代号">{team.teamName}</InfoRow>
        </>
      ) : (
        <>
          <UnitRow
            chosen={form.values.orgName}
            onChange={({ id, orgName }) => {
              form.set({ orgId: id, orgName })
              // If the unit outside the lines is the very first choice, line stays undefined, and
              // People then offers staff who are not direct labour.
              if (id) setLine(id)
            }}
          />
          <TextRow label="班组代号" placeholder="请输入班组代号" {...form.text('teamName')} />
        </>
      )}
      <Heading>小组成员</Heading>
      {members.map(({ memberId, memberName, workStation }) => (
        <ChoiceRow
          key={memberId}
          label={memberName ?? ''}
          title="所属产线： "
          unchosen="选择工位"
          of="lineStation"
          query={{ LINE_ID$eq: line }}
          choices={named('opName')}
          value={workStation}
          onChange={station => place(memberId, station)}
          empty="暂无产线信息"
          closes
        />
      ))}
      <AddFrom title="增加成员" heading="选择成员： ">
        {() => <People team={form.values} line={line} members={members} onChange={setMembers} />}
      </AddFrom>
    </Page>
  )
}

/** A team that works for no production line. */
const outside: OrgUnit = { id: null, orgName: '其他' }

const UnitRow = ({ chosen, onChange }: { chosen: string | null | undefined; onChange: (unit: OrgUnit) => void }) => {
  const from = useRows('region')
  // The extra unit is added once lines have arrived. Until then the list stays empty, so the row
  // doesn't offer it as the sole choice while loading or after a failure.
  const units = from.rows.length ? [...from.rows, outside] : []
  return (
    <PickRow
      label="组织单元"
      title="所属产线： "
      from={from}
      chosen={chosen}
      choices={called(units, unit => unit.orgName)}
      onChange={onChange}
      empty="暂无产线信息"
      closes
    />
  )
}

/**
 * The list of members belongs to PutPrdTeam. People reports a changed one as a new array through
 * onChange and doesn't alter the one it was given.
 */
interface PeopleProps {
  team: { orgName: string | null | undefined; teamName: string | null | undefined }
  line: Id | null | undefined
  members: Member[]
  onChange: (members: Member[]) => void
}

/** Those of the line or, without one, all who do not work in production, unless they belong to the team already. */
const People = ({ team: { orgName, teamName }, line, members, onChange }: PeopleProps) => {
  const staff = useRows('employee', line ? { ORG_ID$eq: line } : { IS_DIRECT_LABOR$eq: 0 })
  const team = useRows(queryOrgTeam, { ORG_NAME$eq: orgName, TEAM_NAME$eq: teamName })
  // A Set tells the number 12 from the text "12", so ids are turned into text here and in the
  // lookups below.
  const there = new Set(team.rows.map(({ memberId }) => String(memberId)))
  // whom a colleague has added meanwhile can still be taken out here
  for (const { memberId } of members) there.delete(String(memberId))
  // Nobody is offered until the team has been read; otherwise people who already belong to it
  // could be ticked in the meantime.
  const free = team.busy ? [] : staff.rows.filter(({ userId }) => !there.has(String(userId)))
  if (!free.length) return <Missing {...together([staff, team])} empty="暂无工委信息" />
  return (
    <LongList items={people(free)} textOf={({ label }) => label}>
      {shown =>
        shown.map(({ label, value: { id, userId, realName } }) => {
          // The list without this person shows both whether they are in it and what unticking
          // should leave. With members 3 and 5, person 5 leaves one other, fewer than two, and so
          // is ticked; for person 8 both remain, so a click appends them.
          const others = members.filter(member => !sameId(member.memberId, userId))
          const isMember = others.length < members.length
          // Membership goes by userId, while id merely serves as the key of the checkbox.
          const add = { memberName: realName, memberId: userId, workStation: null }
          return (
            <ControlledCheckBox
              key={id}
              leftText={label}
              isChecked={isMember}
              onClick={() => onChange(isMember ? others : [...members, add])}
            />
          )
        })
      }
    </LongList>
  )
}

const styles = StyleSheet.create({
  member: { flex: 1, textAlign: 'right', fontSize: sizes.text, lineHeight: 20, color: colors.text },
  remove: { marginRight: -11 },
})

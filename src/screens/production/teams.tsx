import { useCallback, useEffect, useState } from 'react'
import { Pressable, StyleSheet, Text } from 'react-native'
import { ask } from '../../components/ask'
import { ControlledCheckBox } from '../../components/CheckBox'
import { IconButton } from '../../components/IconButton'
import {
  AddLink,
  CardList,
  Cell,
  Empty,
  Heading,
  InfoRow,
  Page,
  Panel,
  PickRow,
  RecordCard,
  Row,
  SaveButton,
  TextRow,
  useAddButton,
  useFields,
} from '../../components/records'
import { colors } from '../../components/theme'
import { dispatch, useSlice } from '../../models'
import type { TeamPunchRule } from '../../records/attendance'
import { sameId, type Draft, type Id } from '../../records/fields'
import type { EmployeeRecord, OrgUnit } from '../../records/people'
import type { TeamMemberRow } from '../../records/production'
import { listen, refresh } from '../../services/events'
import { succeeded } from '../../services/families'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryAtGr } from '../../services/operations/attendance'
import { putOrgTeam, queryOrgTeam, removeOrgTeam } from '../../services/operations/production'
import { showToast } from '../../services/toast'

export function PrdTeam() {
  const [teams, setTeams] = useState<TeamMemberRow[]>([])
  const load = useCallback(async () => {
    // A team has no record of its own: it is what its members' rows have in common
    const answer = await queryOrgTeam({
      sql$select: ['DISTINCT ORG_ID as orgId, ORG_NAME as orgName, TEAM_NAME as teamName'],
      sql$groupBy: 'ORG_ID, ORG_NAME, TEAM_NAME',
      ORG_NAME$orderBy: 'ASC',
      TEAM_NAME$orderBy: 'ASC',
    })
    if (succeeded(answer)) setTeams(answer?.dataSource ?? [])
    else showToast('未获取到出勤班组数据！')
  }, [])
  useEffect(() => void load(), [load])
  useEffect(() => listen('refreshPrdTeam', load), [load])
  useAddButton(() => navigate('PutPrdTeam'))
  return (
    <CardList rows={teams} onRefresh={load} empty="暂无数据">
      {team => (
        <RecordCard onPress={() => navigate('PrdTeamDetail', team)}>
          <Cell label="功能单元：">{team.orgName}</Cell>
          <Cell label="班组：">{team.teamName}</Cell>
        </RecordCard>
      )}
    </CardList>
  )
}

/** 30600 seconds after midnight are 8:30. */
const clock = (seconds = 0) => `${Math.floor(seconds / 3600)}:${Math.floor((seconds % 3600) / 60)}`

export function PrdTeamDetail({ params: team }: ScreenProps<'PrdTeamDetail'>) {
  const { orgName, teamName } = team
  const [members, setMembers] = useState<TeamMemberRow[]>([])
  const [groups, setGroups] = useState<TeamPunchRule[]>([])
  const load = useCallback(async () => {
    const found = await queryOrgTeam({ ORG_NAME$eq: orgName, TEAM_NAME$eq: teamName, WORK_STATION$orderBy: 'ASC' })
    if (succeeded(found)) setMembers(found?.dataSource ?? [])
    const rules = await queryAtGr({ orgName, teamName })
    if (succeeded(rules)) setGroups(rules?.dataSource ?? [])
  }, [orgName, teamName])
  useEffect(() => void load(), [load])
  useEffect(() => listen('refreshTeamd', load), [load])
  useAddButton(() => navigate('PutPrdTeam', team))
  // The list of teams asks again however this screen is left: its last member may be gone
  useEffect(() => () => refresh('refreshPrdTeam'), [])

  const removeMember = async ({ id }: TeamMemberRow) => {
    const question = { title: '温馨提示', message: '确定删除该班组成员吗？', buttons: ['稍后再说', '确定'] }
    if ((await ask(question)) !== 1) return
    if (succeeded(await removeOrgTeam({ ID$eq: id }))) await load()
    else showToast('删除失败！')
  }

  if (members.length === 0) return <Empty>暂无数据</Empty>
  const rule = groups[0]
  return (
    <Page>
      <Heading>考勤规则</Heading>
      {rule ? (
        <Pressable accessibilityRole="button" onPress={() => navigate('PutAtGr', rule)}>
          <InfoRow label="打卡地点">{rule.geoLocation}</InfoRow>
          <InfoRow label="上班时间">{clock(rule.geoTimeIn ?? 0)}</InfoRow>
          <InfoRow label="下班时间">{clock(rule.geoTimeOut ?? 0)}</InfoRow>
        </Pressable>
      ) : (
        <AddLink title="添加" onPress={() => navigate('PutAtGr', { teamName, orgName })} />
      )}
      <Heading>考勤小组</Heading>
      {members.map(member => (
        <Row key={member.id} label={`工位　${member.workStation ?? ''}`}>
          <Text style={styles.member}>组员　{member.memberName}</Text>
          <IconButton
            icon="circle-with-minus"
            label={`删除${member.memberName}`}
            color={colors.red}
            onPress={() => void removeMember(member)}
          />
        </Row>
      ))}
    </Page>
  )
}

interface Member {
  memberName: string | null | undefined
  memberId: Id | null | undefined
  workStation: string | null
}

export function PutPrdTeam({ params: team }: ScreenProps<'PutPrdTeam'>) {
  const form = useFields<Draft<TeamMemberRow>>({ orgId: null, orgName: null, teamName: null }, team)
  const [members, setMembers] = useState<Member[]>([])
  const [choosing, setChoosing] = useState(false)
  const { regionData } = useSlice('region')
  const { employeeData } = useSlice('employee')
  const { lineStationData } = useSlice('lineStation')

  const loadPeople = (line: Id) => {
    dispatch({ type: 'employee/fetch', payload: { ORG_ID$eq: line } })
    dispatch({ type: 'lineStation/fetch', payload: { LINE_ID$eq: line } })
  }
  const line = team?.orgId
  useEffect(() => {
    dispatch({ type: 'region/fetch' })
    if (line) loadPeople(line)
    else dispatch({ type: 'employee/fetch', payload: { IS_DIRECT_LABOR$eq: 0 } })
    return () => {
      dispatch({ type: 'employee/clear' })
      dispatch({ type: 'lineStation/clear' })
    }
  }, [line])

  const tick = ({ userId, realName }: EmployeeRecord, on: boolean) =>
    setMembers(now => {
      const others = now.filter(member => !sameId(member.memberId, userId))
      if (!on) return others
      return others.length < now.length ? now : [...now, { memberName: realName, memberId: userId, workStation: null }]
    })

  return (
    <Page
      buttons={
        <SaveButton
          save={() => putOrgTeam({ ...form.values, teamArr: JSON.stringify(members) })}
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
          <PickRow
            label="组织单元"
            title="所属产线： "
            chosen={form.values.orgName}
            choices={
              regionData.length
                ? [...regionData, outside].map(unit => ({ label: unit.orgName ?? '', value: unit }))
                : []
            }
            onPick={({ id, orgName }) => {
              form.set({ orgId: id, orgName })
              if (id) loadPeople(id)
            }}
            empty="暂无产线信息"
            closes
          />
          <TextRow label="班组代号" placeholder="请输入班组代号" {...form.text('teamName')} />
        </>
      )}
      <Heading>小组成员</Heading>
      {members.map(member => (
        <PickRow
          key={member.memberId}
          label={member.memberName ?? ''}
          title="所属产线： "
          chosen={member.workStation}
          unchosen="选择工位"
          choices={lineStationData.map(({ opName }) => ({ label: opName ?? '', value: opName ?? '' }))}
          onPick={workStation =>
            setMembers(now => now.map(other => (other === member ? { ...other, workStation } : other)))
          }
          empty="暂无产线信息"
          closes
        />
      ))}
      <AddLink title="增加成员" onPress={() => setChoosing(true)} />
      <Panel visible={choosing} onClose={() => setChoosing(false)}>
        <Heading>选择成员： </Heading>
        {employeeData.map(employee => (
          <ControlledCheckBox
            key={employee.id}
            leftText={employee.realName ?? ''}
            isChecked={members.some(member => sameId(member.memberId, employee.userId))}
            onClick={() => tick(employee, !members.some(member => sameId(member.memberId, employee.userId)))}
          />
        ))}
        {employeeData.length === 0 && <Empty>暂无工委信息</Empty>}
      </Panel>
    </Page>
  )
}

/** A team that works for no production line. */
const outside: OrgUnit = { id: null, orgName: '其他' }

const styles = StyleSheet.create({
  member: { flex: 1, textAlign: 'right', color: colors.text },
})

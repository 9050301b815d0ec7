import { useEffect, useEffectEvent, useState } from 'react'
import { Button } from '../../components/Button'
import { InfoRow, Missing, Page, useMe } from '../../components/kit'
import { readRows } from '../../models'
import { labelOf, yesNo, type Id } from '../../records/fields'
import { gendersShort } from '../../records/people'
import { formatDate } from '../../services/dates'
import { listen } from '../../services/events'
import { navigate } from '../../services/navigation'

const nothing = '暂无'

/** The name in the first row, or that it could not be read. */
const nameIn = <N extends string>(rows: readonly { [K in N]?: string | null }[] | undefined, field: N) =>
  rows ? rows[0]?.[field] : '加载失败'

const nameOfOrg = async (id: Id) => nameIn(await readRows('org', { ID$eq: id }), 'orgName')
const nameOfPerson = async (id: Id) => nameIn(await readRows('employee', { USER_ID$eq: id }), 'realName')

/** The name that belongs to an id, once it has been looked up. */
function useName(id: Id | null | undefined, lookUp: (id: Id) => Promise<string | null | undefined>) {
  const [name, setName] = useState<string | null>()
  useEffect(() => {
    if (id) void lookUp(id).then(setName)
  }, [id, lookUp])
  return name
}

export function MyInfo() {
  const { me, ...own } = useMe()
  const orgName = useName(me?.orgId, nameOfOrg)
  const managerName = useName(me?.managerId, nameOfPerson)
  const reload = useEffectEvent(() => void own.load())
  useEffect(() => listen('refreshEmployee', () => reload()), [])
  if (!me && (own.busy || own.failed || own.reason)) return <Missing {...own} />
  return (
    <Page buttons={<Button title="编辑个人信息" onPress={() => navigate('EditMyInfo', me)} />}>
      <InfoRow label="真实姓名">{me ? me.realName : nothing}</InfoRow>
      <InfoRow label="性别">{labelOf(gendersShort, me?.gender, nothing)}</InfoRow>
      <InfoRow label="电话号码">{me?.mobile || nothing}</InfoRow>
      <InfoRow label="出生日期">{formatDate(me?.birthday) ?? nothing}</InfoRow>
      <InfoRow label="直属上级组织">{orgName || nothing}</InfoRow>
      <InfoRow label="所属部门">{me?.departmentName || nothing}</InfoRow>
      <InfoRow label="直属领导">{managerName || nothing}</InfoRow>
      <InfoRow label="岗位类别">{me?.positionCat || nothing}</InfoRow>
      <InfoRow label="岗位职称">{me?.positionTitle || nothing}</InfoRow>
      <InfoRow label="岗位级别">{me?.positionLevel ?? nothing}</InfoRow>
      <InfoRow label="是否改善主裁">{yesNo(me?.isKaizenJudgerMajor)}</InfoRow>
      <InfoRow label="是否直接员工">{yesNo(me?.isDirectLabor)}</InfoRow>
    </Page>
  )
}

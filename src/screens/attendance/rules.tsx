import {
  Cell,
  checkAgain,
  DeleteButton,
  InfoRow,
  LoadedChoices,
  Page,
  RecordCard,
  SaveButton,
  Section,
  useEditButton,
  useForm,
  useRows,
  WholeList,
} from '../../components/kit'
import { timeText, type PunchRule } from '../../records/attendance'
import { unchanged } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { navigate, type ScreenProps } from '../../services/navigation'
import { deleteGeoRule, putAtGr, queryAtGr, queryGeoRule } from '../../services/operations/attendance'

export const GrTab = () => (
  <WholeList of={queryGeoRule} reloadOn="refreshGr" empty="暂无记录">
    {rule => (
      <RecordCard onPress={() => navigate('GRDetail', rule)}>
        <Cell label="打卡地点" wide>
          {rule.geoLocation}
        </Cell>
        <Cell label="上班时间">{timeText(rule.geoTimeIn)}</Cell>
        <Cell label="下班时间">{timeText(rule.geoTimeOut)}</Cell>
      </RecordCard>
    )}
  </WholeList>
)

export function GRDetail({ params: rule }: ScreenProps<'GRDetail'>) {
  useEditButton(() => navigate('PutGR', rule))
  const groups = useRows(queryAtGr)
  const bound = groups.rows.filter(({ geoId }) => sameId(geoId, rule.id))
  const teams = bound.map(({ orgName, teamName }) => `${orgName} - ${teamName}`).join('、')
  return (
    <Page
      buttons={
        <DeleteButton
          record={rule}
          disabled={groups.busy}
          // a team that is bound to the rule meanwhile would have none
          remove={({ ID$eq: id }, shown) => deleteGeoRule({ id }, shown, groups.unchanged('geoId'))}
          question={{ message: `${teams && `${teams}按此规则打卡。`}删除后不可恢复，是否删除？` }}
          refreshes="refreshGr"
        />
      }
    >
      <InfoRow label="打卡地点">{rule.geoLocation}</InfoRow>
      <InfoRow label="定位经度">{rule.geoLongitude}</InfoRow>
      <InfoRow label="定位纬度">{rule.geoLatitude}</InfoRow>
      <InfoRow label="有效半径" unit=" 米">
        {rule.geoRadius}
      </InfoRow>
      <InfoRow label="上班时间">{timeText(rule.geoTimeIn)}</InfoRow>
      <InfoRow label="下班时间">{timeText(rule.geoTimeOut)}</InfoRow>
      <InfoRow label="违约罚金" unit=" 元">
        {rule.unpunctualPenalty}
      </InfoRow>
    </Page>
  )
}

const describe = ({ geoTimeIn, geoTimeOut, geoLocation }: PunchRule) =>
  `上班时间 ${timeText(geoTimeIn)}　下班时间 ${timeText(geoTimeOut)}\n打卡地点 ${geoLocation ?? ''}`

/** Binds a production team to a punch rule. */
export function PutAtGr({ params: group }: ScreenProps<'PutAtGr'>) {
  const { orgName, teamName } = group
  const rules = useRows(queryGeoRule)
  const form = useForm(putAtGr, { id: undefined, geoId: null, teamName: null, orgName: null }, group)
  const { geoId } = form.values
  const isChosen = rules.rows.some(({ id }) => sameId(id, geoId))
  const save = async () => {
    const answer = await form.save({}, unchanged(queryGeoRule, { ID$eq: geoId as Id }, [{ id: geoId }], 'id'))
    return checkAgain(answer, rules, '该考勤规则已被删除，请重新选择')
  }
  return (
    <Page buttons={<SaveButton save={save} disabled={!isChosen} refreshes="refreshTeamd" />}>
      <InfoRow label="组织名称">{orgName}</InfoRow>
      <InfoRow label="考勤小组">{teamName}</InfoRow>
      <Section title="考勤规则">
        <LoadedChoices
          from={rules}
          choices={rules.rows.map(rule => ({ label: describe(rule), value: rule.id }))}
          value={geoId}
          onChange={geoId => form.set({ geoId })}
          empty="暂无考勤规则，请先添加！"
        />
      </Section>
    </Page>
  )
}

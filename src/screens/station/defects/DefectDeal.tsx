import { Pressable, StyleSheet, View } from 'react-native'
import { Cell, Missing, Page, PagedList, useRows } from '../../../components/kit'
import { PersonBadge } from '../../../components/PersonBadge'
import { card, colors, pressed, sizes } from '../../../components/theme'
import { useSlice } from '../../../models'
import type { Id } from '../../../records/fields'
import type { LineDefectRecord } from '../../../records/quality'
import { formatDateTime } from '../../../services/dates'
import { navigate } from '../../../services/navigation'
import { queryOrgTeam } from '../../../services/operations/production'

/** The defects that wait at the lines of the user's teams, the oldest first. */
export function DefectDeal() {
  const { userId } = useSlice('login')
  const teams = useRows(queryOrgTeam, { MEMBER_ID$eq: userId })
  const lineIds = teams.rows.map(({ orgId }) => orgId).filter((id): id is Id => !!id)
  if (!lineIds.length)
    return (
      <Page onRefresh={teams.load}>
        <Missing {...teams} rows={lineIds} empty="暂无" />
      </Page>
    )
  return (
    <PagedList
      of="ldr"
      rowHeight={80}
      query={{ LINE_ID$in: lineIds, STATUS$eq: 0, GMT_CREAT$orderBy: 'ASC' }}
      reloadOn="refreshLdr"
      reloadOnReturn
    >
      {defect => <DefectCard defect={defect} />}
    </PagedList>
  )
}

const materialOf = ({ defectCat, materialName }: LineDefectRecord) =>
  Number(defectCat) === 1 ? materialName : Number(defectCat) === 2 ? '本工位半成品' : '上游半成品'

const DefectCard = ({ defect }: { defect: LineDefectRecord }) => (
  <Pressable
    role="button"
    onPress={() => navigate('DefectReport', defect)}
    style={state => [card, styles.card, pressed(state)]}
  >
    <PersonBadge name={defect.reporter} size={48} color={colors.link} />
    <View style={styles.cells}>
      <Cell label="来源">{`${defect.lineName ?? ''} - ${defect.stationName ?? ''}`}</Cell>
      <Cell label="类别">{defect.defectType}</Cell>
      <Cell label="物料">{materialOf(defect)}</Cell>
      <Cell label="料号">{defect.materialNb}</Cell>
      <Cell label="时间">{formatDateTime(defect.gmtCreat)?.slice(5, 16)}</Cell>
      <Cell label="数量">{defect.defectAmount}</Cell>
    </View>
  </Pressable>
)

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  cells: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
})

/*
 * Renders two screens from constants in the module: a greeting above a list that sets the person's
 * level against the required one, and the details of one assessment. Nothing is fetched and no
 * state is kept, so the figures change just with the code. The items navigate to QualifyDetail
 * without params, so the same assessment appears whichever of them is pressed.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Glyph } from '../../components/Glyph'
import type { GlyphName } from '../../components/glyphs'
import { CardList, Cell, Chevron, DataTable, Heading, Page, RecordCard, Section } from '../../components/kit'
import { card, colors, pressed, sizes } from '../../components/theme'
import { navigate } from '../../services/navigation'

/**
 * The fields double as the props of QualificationItem, into which each row is spread. With image
 * typed as GlyphName, the compiler refuses a name that the glyphs do not have.
 */
interface Qualification {
  image: GlyphName
  position: string
  region: string
  myLevel: number
  positionRequire: number
}

/** An example: no operation of the backend tells these figures yet. */
const overview = { positions: 9, regions: 4 }
/**
 * The figures in `overview` agree with these rows but are not computed from them. Nine rows have
 * myLevel at or above positionRequire, such as 3 against 2, and those nine lie in four regions; 1
 * against 3 does not count. Whoever changes a level or adds a row has to adjust `overview` by
 * hand.
 */
const qualifications: Qualification[] = [
  { image: 'wrench', position: '装配操作', region: '生产领域', myLevel: 3, positionRequire: 2 },
  { image: 'cube', position: '包装操作', region: '生产领域', myLevel: 2, positionRequire: 2 },
  { image: 'people', position: '班组管理', region: '生产领域', myLevel: 1, positionRequire: 3 },
  { image: 'bars', position: '生产统计', region: '生产领域', myLevel: 2, positionRequire: 2 },
  { image: 'quality', position: '过程检验', region: '质量领域', myLevel: 2, positionRequire: 2 },
  { image: 'magnifier', position: '来料检验', region: '质量领域', myLevel: 1, positionRequire: 2 },
  { image: 'scores', position: '质量改进', region: '质量领域', myLevel: 3, positionRequire: 3 },
  { image: 'hammer', position: '日常点检', region: '设备领域', myLevel: 3, positionRequire: 2 },
  { image: 'monitor', position: '故障处理', region: '设备领域', myLevel: 1, positionRequire: 3 },
  { image: 'warehouse', position: '仓库收发', region: '物流领域', myLevel: 2, positionRequire: 1 },
  { image: 'truck', position: '线边配送', region: '物流领域', myLevel: 2, positionRequire: 2 },
  { image: 'scan', position: '库存盘点', region: '物流领域', myLevel: 2, positionRequire: 2 },
  { image: 'teacher', position: '岗位带教', region: '生产领域', myLevel: 1, positionRequire: 2 },
]

/**
 * JSX drops the line break and indentation before the figure, so the space has to be written as a
 * string, or the figure would stick to the words before it. Use this inside a Text: React Native
 * does not accept bare strings elsewhere, and the nested Text takes colour and line height from
 * the outer one.
 */
const count = (number: number, unit: string) => (
  <>
    {' '}
    <Text style={styles.count}>{number}</Text> {unit}
  </>
)

/**
 * QualificationItem is a const declared further down. That works because it is looked up on
 * rendering, when the whole module has run; calling it while the module loads would throw.
 */
export const MyQualification = () => (
  <View style={styles.page}>
    <View style={styles.head}>
      <Text style={styles.greeting}>恭喜!</Text>
      <Text style={styles.greeting}>
        您在{count(overview.positions, '个岗位')}中的{count(overview.regions, '个领域')}
      </Text>
      <Text style={styles.greeting}>达到了公司的用人要求</Text>
    </View>
    <View style={styles.heads}>
      <Text style={styles.heading}>素质列表</Text>
      <Text style={styles.column}>我的等级</Text>
      <Text style={styles.column}>岗位要求</Text>
    </View>
    <CardList rows={qualifications}>{item => <QualificationItem {...item} />}</CardList>
  </View>
)

/**
 * pressed(state) comes last in the array, so its styles win over card and item. The spaces around
 * VS stand in a string because JSX trims those at the end of a line. The levels are shown side by
 * side, and nothing here marks one that falls short.
 */
const QualificationItem = ({ image, position, region, myLevel, positionRequire }: Qualification) => (
  <Pressable
    role="button"
    onPress={() => navigate('QualifyDetail')}
    style={state => [card, styles.item, pressed(state)]}
  >
    <View style={styles.picture}>
      <Glyph name={image} size={26} color={colors.blue} />
    </View>
    <View style={styles.names}>
      <Text style={styles.position}>{position}</Text>
      <Text style={styles.region}>{region}</Text>
    </View>
    <Text style={styles.levels}>
      {myLevel}级{'     VS     '}
      {positionRequire}级
    </Text>
    <Chevron />
  </Pressable>
)

interface Subject {
  subject: string
  requireLevel: number
  status: number
  maxLevel: number
}

/**
 * satisfies checks both arrays against Subject where they are written, so a misspelt or missing
 * field is reported here and not first at the tables below.
 */
const assessment = {
  assessor: '张三',
  date: '2026-9-1',
  assessed: '李四',
  position: '装配操作',
  region: '生产领域',
  level: 3,
  knowledge: [
    { subject: '安全生产知识', requireLevel: 2, status: 2, maxLevel: 5 },
    { subject: '产品质量标准', requireLevel: 2, status: 3, maxLevel: 5 },
    { subject: '作业指导书', requireLevel: 3, status: 3, maxLevel: 5 },
  ] satisfies Subject[],
  skill: [
    { subject: '零件装配', requireLevel: 3, status: 3, maxLevel: 5 },
    { subject: '工具使用', requireLevel: 2, status: 2, maxLevel: 5 },
    { subject: '异常处理', requireLevel: 2, status: 1, maxLevel: 5 },
  ] satisfies Subject[],
}

/**
 * Knowledge and skill go through the same table component, so a change to its columns shows in
 * both.
 */
export const QualifyDetail = () => (
  <Page>
    <Heading>评估详情</Heading>
    <RecordCard>
      <Cell label="评估人">{assessment.assessor}</Cell>
      <Cell label="评估日期">{assessment.date}</Cell>
      <Cell label="被评估人">{assessment.assessed}</Cell>
      <Cell label="评估岗位">{assessment.position}</Cell>
      <Cell label="考核领域">{assessment.region}</Cell>
      <Cell label="评估等级">{assessment.level}</Cell>
    </RecordCard>
    <Subjects title="认知" subjects={assessment.knowledge} />
    <Subjects title="技能" subjects={assessment.skill} />
  </Page>
)

/**
 * A column pairs a title with a function that picks the value from a row, so another field of
 * Subject needs just one more entry. The rows are readonly, as the table has no reason to change
 * them.
 */
const Subjects = ({ title, subjects }: { title: string; subjects: readonly Subject[] }) => (
  <Section title={title}>
    <DataTable
      rows={subjects}
      columns={[
        ['识别科目', row => row.subject, 2],
        ['要求', row => row.requireLevel],
        ['状态', row => row.status],
      ]}
    />
  </Section>
)

/**
 * flex 1 gives `names` the room that the icon, levels and chevron leave. In a browser a flex item
 * does not shrink below its content by default; minWidth 0 lifts that, so a long name cannot push
 * the levels out of the card.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  head: { padding: sizes.edge, gap: 4, backgroundColor: colors.blue },
  greeting: { fontSize: sizes.large, lineHeight: 32, color: colors.card },
  count: { fontSize: 26, fontWeight: 'bold' },
  heads: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.gap,
    paddingTop: 14,
    paddingHorizontal: sizes.edge + sizes.gap,
  },
  heading: { flex: 1, fontSize: sizes.large, fontWeight: '600', color: colors.text },
  column: { fontSize: sizes.small, color: colors.label },
  item: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap },
  picture: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: sizes.smallRadius,
    backgroundColor: colors.page,
  },
  names: { flex: 1, minWidth: 0 },
  position: { fontSize: sizes.text, lineHeight: 22, fontWeight: 'bold', color: colors.text },
  region: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  levels: { fontSize: sizes.small, color: colors.text },
})

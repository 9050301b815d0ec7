/*
 * Shows a project to its readers: a summary page, a page of basic facts, and a gallery of pictures
 * for each stage. The summary loads the project's row once and hands it on, to the basic page as
 * `stages` and to a gallery as its parameters, so neither of them queries for it again. What the
 * route parameters already carry, such as title and goal, shows at once, while the sponsor and the
 * way into a stage wait for that row.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { IconButton } from '../../components/IconButton'
import { Empty, Heading, InfoRow, Missing, Page, Section, useRows } from '../../components/kit'
import { colors, column, sizes } from '../../components/theme'
import type { ProjectStages } from '../../records/kaizen'
import { formatDate } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import { HeadLine, MeetingScores, Paragraph, ProjectHead, Team, Title } from './shared'
import { splitKeys, StagePicture, stages, StageStrip, type Stage } from './stages'
import { TrackedTasks } from './tasks'

/** A project made from a finding, for everybody to read. */
export function Project({ params }: ScreenProps<'Project'>) {
  const records = useRows('project', { KAIZEN_ID$eq: params.id })
  // Undefined until the row has arrived, or when there is none for this id. A stage that the
  // project has reached then gets no `open`, and its entry in the strip stays disabled until there
  // is a row to hand over.
  const [record] = records.rows
  return (
    <Page>
      <Title>{params.title}</Title>
      <InfoRow label="项目总目标：">{params.object}</InfoRow>
      <InfoRow label="项目发起人：">{record?.sponsor}</InfoRow>
      <InfoRow label="项目负责人：">{params.pmName}</InfoRow>
      <View style={styles.more}>
        <IconButton
          icon="dots-three-horizontal"
          label="项目基本信息"
          color={colors.blue}
          onPress={() => navigate('Basic', { ...params, stages: record })}
        />
      </View>
      <Section title="项目报告">
        <Missing {...records} />
        <StageStrip
          project={params}
          entry={({ view }, reached) =>
            reached
              ? { title: '点击查看详情', open: record && (() => navigate(view, record)) }
              : { title: '空白待更新' }
          }
        />
      </Section>
      <MeetingScores projectId={params.id} />
      <TrackedTasks projectId={params.id} />
    </Page>
  )
}

/** What the project is about, what it costs and brings, and who works on it. */
export function Basic({ params }: ScreenProps<'Basic'>) {
  // The button that leads here works before the summary has its row, so `record` may be undefined.
  // The fields taken from it then fall back to the placeholder or to what the project itself
  // carries.
  const { stages: record } = params
  // The text "0" needs its own test because it is truthy, unlike the number 0. Both show as 待更新,
  // without a unit, while 5000 with 元 becomes 5000元.
  const known = (value: unknown, unit = '') => (value && value !== '0' ? `${String(value)}${unit}` : '待更新')
  return (
    <Page>
      <ProjectHead project={params}>
        <HeadLine>{params.pmName}</HeadLine>
        <HeadLine>{params.region}</HeadLine>
      </ProjectHead>
      <Section title="项目简介">
        <Paragraph>{record?.chanceDisc || params.chanceDisc}</Paragraph>
      </Section>
      <Heading>关键指标</Heading>
      <InfoRow label="目标:">{known(params.object)}</InfoRow>
      <InfoRow label="范围:">{known(params.region)}</InfoRow>
      <InfoRow label="周期:">
        {known(formatDate(params.startDate))} 至 {known(formatDate(params.endDate))}
      </InfoRow>
      <InfoRow label="投入:">{known(record?.investByCash, '元')}</InfoRow>
      <InfoRow label="收益:">{known(record?.revenueByCash, '元/年')}</InfoRow>
      <Heading>项目里程碑</Heading>
      {stages.map(({ name, milestone }) => (
        <InfoRow key={name} label={name}>
          {record?.[milestone] || '时间待更新'}
        </InfoRow>
      ))}
      <Team projectId={params.id} />
    </Page>
  )
}

/** The pictures of one stage, one below the other. */
const gallery = (stage: Stage) =>
  function StageGalleryView({ params }: { params: ProjectStages | undefined }) {
    // Undefined parameters are allowed: they come out of `splitKeys` as an empty list, which shows
    // the notice instead of pictures.
    const keys = splitKeys(params?.[stage.pictures])
    return (
      <ScrollView contentContainerStyle={[column, styles.gallery]}>
        {keys.length === 0 && <Empty>暂无定义相关信息</Empty>}
        {keys.map((key, index) => (
          <StagePicture key={index} reference={key} />
        ))}
      </ScrollView>
    )
  }
/**
 * The names are bound by position, so they must stand in the order of `stages`. Swapping two
 * entries there without swapping them here would show one stage's pictures under the other's
 * screen.
 */
export const [Define, Measure, Analysis, Implement, Control] = stages.map(gallery)

const styles = StyleSheet.create({
  more: { alignItems: 'center', backgroundColor: colors.card },
  gallery: { gap: 4, padding: 4, paddingBottom: sizes.edge },
})

/*
 * Lists the projects led by the signed-in user below a head with figures and a filter. The value
 * of a filter segment is itself a piece of query, spread beside the user's id into the query of
 * the list. The figures come from rows of their own, which the list also gets as its summary. On a
 * card the status decides whether editing or settling comes next, or whether only the scores are
 * left to show.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { ListHead } from '../../components/cards/ListHead'
import { Progress } from '../../components/cards/Progress'
import { Glyph } from '../../components/Glyph'
import { PagedList, useAddButton, useRows } from '../../components/kit'
import { card, colors, pressed, sizes } from '../../components/theme'
import { useSlice } from '../../models'
import type { KaizenProject } from '../../records/kaizen'
import { formatDateTime } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { brief } from './shared'
import { allSaved } from './stages'

/**
 * Choosing 进行中 makes the query { PM_ID$eq: userId, STATUS$le: 2 }; 全部 adds no condition.
 */
const segments = [
  { label: '全部', value: {} },
  { label: '进行中', value: { STATUS$le: 2 } },
  { label: '已完结', value: { STATUS$eq: 3 } },
]

/** The projects that the user leads, each with its next step. */
export function MyKaizen() {
  const { userId } = useSlice('login')
  // Holds the value object of a segment itself, not a copy, so the selected segment can be
  // recognised by identity.
  const [range, setRange] = useState<object>(segments[0].value)
  const kpi = useRows('myKaizenKpi')
  // Undefined until the row has come; the head shows 0 for its figures meanwhile.
  const figures = kpi.rows.at(0)
  useAddButton(() => navigate('NewCI'))
  return (
    <View style={styles.page}>
      <ListHead
        figures={[
          ['进行中', figures?.kaizenOngoing || 0],
          ['已完成', figures?.kaizenFinished || 0],
          ['年度目标', figures?.kaizenTarget || 0],
        ]}
        from={kpi}
        title="项目列表"
        segments={segments}
        value={range}
        onChange={setRange}
      />
      <PagedList
        of="myKaizen"
        rowHeight={100}
        headHeight={300}
        query={{ PM_ID$eq: userId, ...range }}
        reloadOn="refreshMyKaizen"
        summary={kpi}
        empty="暂无改善"
      >
        {project => <MyKaizenCard project={project} />}
      </PagedList>
    </View>
  )
}

/**
 * A status without an entry, such as 0, gets the pink given where the symbol is drawn.
 */
const statusColors: Record<number, string> = { 1: colors.blue, 2: colors.orange, 3: '#c0c0c0' }

function MyKaizenCard({ project }: { project: KaizenProject }) {
  const { id, title, object, startDate, endDate, cents, publicScore, judgeScore } = project
  const status = Number(project.status ?? 0)
  // From status 3 on the card offers no further step: the scores take the place of the button, and
  // the points appear beside the title.
  const isOver = status > 2
  // Statuses 0 and 1 lead to editing, 2 to settling. The button tests `status < 2` once more to
  // pick its function, so label and action must keep the same limit.
  const next = status < 2 ? '编辑' : '结算'
  // Editing passes the id alone. Settling passes the whole project, because CollectCents reads
  // title, leader and department from its params.
  const edit = () => navigate(Number(project.isRegularMeeting) === 1 ? 'EditCI' : 'EditKaizen', { id })
  const settle = () => navigate('CollectCents', project)
  // The bar gets currentStage as a share of allSaved: when the two are equal, it is handed 1.
  return (
    <View style={[card, styles.card]}>
      <View style={styles.line}>
        <Glyph name="rocket" size={40} color={statusColors[status] ?? '#ffc0cb'} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          <Text numberOfLines={1} style={styles.small}>
            {object}
          </Text>
        </View>
        {isOver && <Text style={styles.small}>积分：{brief(cents)}</Text>}
      </View>
      <Text style={styles.time}>开始时间 {formatDateTime(startDate)}</Text>
      <Text style={styles.time}>截止时间 {formatDateTime(endDate)}</Text>
      <View style={[styles.line, styles.foot]}>
        <View style={styles.progress}>
          <Progress part={Number(project.currentStage) / allSaved} />
        </View>
        {isOver ? (
          <Text style={styles.small}>{`公众打分：${brief(publicScore)}   裁判打分：${brief(judgeScore)}`}</Text>
        ) : (
          <Pressable
            role="button"
            aria-label={`${next}：${title}`}
            onPress={status < 2 ? edit : settle}
            style={state => [styles.act, pressed(state)]}
          >
            <Text style={styles.link}>{next}</Text>
          </Pressable>
        )}
      </View>
    </View>
  )
}

/**
 * In the foot the bar starts at a width of 140 and grows. When the scores do not fit beside it
 * they wrap below, and rowGap 0 cancels the row distance that `line` would bring along.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { gap: 4, paddingBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap, minHeight: sizes.touch },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: sizes.text, lineHeight: 21, fontWeight: '600', color: colors.text },
  small: { fontSize: sizes.small, lineHeight: 19, color: colors.label },
  time: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint, fontVariant: ['tabular-nums'] },
  foot: { flexWrap: 'wrap', justifyContent: 'flex-end', alignContent: 'center', rowGap: 0 },
  progress: { flexGrow: 1, flexBasis: 140 },
  act: { minHeight: sizes.touch, minWidth: sizes.touch, alignItems: 'flex-end', justifyContent: 'center' },
  link: { fontSize: sizes.text, color: colors.link },
})

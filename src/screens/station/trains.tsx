import { useEffect, useState, type ReactElement, type ReactNode } from 'react'
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { BottomBar, Button } from '../../components/Button'
import { CodeMaker } from '../../components/CodeMaker'
import { Empty, Heading, Missing, TextRow, useRows, useSubmit } from '../../components/kit'
import { useWaking } from '../../components/screenContext'
import { TextButton } from '../../components/TextButton'
import { boxed, colors, column, pressed, sizes } from '../../components/theme'
import { useWork } from '../../components/useWork'
import { readRows } from '../../models'
import { writeCode } from '../../records/codes'
import type { FeedingTask } from '../../records/planning'
import type { Answer } from '../../services/api'
import { objectArraySort } from '../../services/common'
import { listen, refresh } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { queryShiftFeedingPlan } from '../../services/operations/planning'
import { draw, supply, supplyOf } from './deliveries'
import { load, unload, useFreight } from './freight'
import { productionDay } from './shift'
import { keyOf, stopsOf } from './stops'

/** The code that a tugger train carries: whoever scans it drives its route. */
export function TrainQRCode() {
  const [trainNb, setTrainNb] = useState<string | null>(null)
  return (
    <CodeMaker text={writeCode('train', { trainNb })} form="station" caption={[`牵引车代号   ${trainNb ?? ''}`]}>
      <TextRow
        label="填写送料线路："
        placeholder="请依照全公司统一的命名规则填写"
        value={trainNb ?? ''}
        onChangeText={setTrainNb}
      />
    </CodeMaker>
  )
}

/** Loads the train at the supermarket. */
export function Pick({ params }: ScreenProps<'Pick'>) {
  const trainNb = params?.trainNb ?? ''
  const [run, setRun] = useState(0)
  useEffect(() => {
    // what was brought is due again when the backend lists it again
    unload(({ isBrought }) => isBrought)
    return listen('refreshPick', () => {
      unload(freight => freight.trainNb === trainNb)
      setRun(now => now + 1)
    })
  }, [trainNb])
  return <PickList key={run} trainNb={trainNb} />
}

function PickList({ trainNb }: { trainNb: string }) {
  const onTrain = useFreight().filter(freight => freight.trainNb === trainNb)
  const [today, setToday] = useState(() => productionDay())
  // the lines go over to the next day while the train is loaded: what it has begun to bring is still needed
  const round = { trainNb, scheduleDay: onTrain.at(0)?.scheduleDay ?? today }
  const due = useRows(queryShiftFeedingPlan, round)
  const loadAgain = () => {
    setToday(productionDay())
    return due.load()
  }
  useWaking(() => setToday(productionDay()))
  /** Another driver may have loaded it since the list was read. */
  const isDue = (task: FeedingTask) => async () => {
    // a backend that cannot tell of one delivery tells of the round
    for (const question of [{ ...round, id: task.id, isFrom: task.isFrom }, round]) {
      const rows = await readRows(queryShiftFeedingPlan, question)
      if (!rows) return undefined
      if (rows.some(one => keyOf(one) === keyOf(task) && Number(one.amount) >= Number(task.amount))) return true
    }
    void due.load()
    return false
  }
  // what may have left the store has left it once nobody is asked to bring it any more
  const isRead = !due.busy && !due.failed
  const isDrawn = (task: FeedingTask) => isRead && !due.rows.some(one => keyOf(one) === keyOf(task))
  const loaded = new Map(
    onTrain.filter(({ isUnsure, task }) => !isUnsure || isDrawn(task)).map(({ task }) => [keyOf(task), task]),
  )
  const isLoaded = (task: FeedingTask) => loaded.has(keyOf(task))
  // what is on the train stays as it was loaded, whatever the sites need by now
  const rows = [...new Map([...due.rows.map(task => [keyOf(task), task] as const), ...loaded]).values()]
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <TextButton
          title="退出"
          color="#fff"
          disabled={rows.some(isLoaded)}
          onPress={() => navigate('Work')}
          style={styles.exit}
        />
        <Text style={styles.stop}>0# 站</Text>
        <View style={styles.side} />
      </View>
      <Heading>取料超市</Heading>
      <Missing {...due} rows={rows} />
      {rows.length > 0 ? (
        <Tasks
          heads={['库位', '物料名称', '物料代码', '数量', '提交']}
          tasks={[...rows].sort(objectArraySort('lpSiteSn'))}
        >
          {task => (
            <TaskRow
              cells={[task.lpSiteSn, task.materialName, task.materialNb, `${task.amount ?? 0} Pcs`]}
              action="出库"
              isDone={isLoaded(task)}
              send={() => load(round, task, () => draw(task, isDue(task)))}
            />
          )}
        </Tasks>
      ) : (
        <View style={styles.page}>
          {!due.busy && !due.failed && !due.reason && (
            <Pressable role="button" onPress={() => void loadAgain()} style={state => [styles.empty, pressed(state)]}>
              <Text style={styles.emptyText}>暂无配送需求，点击此处刷新！</Text>
            </Pressable>
          )}
        </View>
      )}
      <BottomBar>
        <Button
          title="下一步"
          disabled={!rows.length || !rows.every(isLoaded)}
          onPress={() => navigate('Feed', { feedData: rows })}
        />
      </BottomBar>
    </View>
  )
}

/** Brings what was loaded to the sites along the lines, one after the other. */
export function Feed({ params }: ScreenProps<'Feed'>) {
  const [stops] = useState(() => stopsOf(params?.feedData ?? []))
  const [at, setAt] = useState(0)
  const all = useFreight()
  const stop = stops.at(at)
  if (!stop) return <Empty>暂无配送需求</Empty>
  // what cannot be booked holds up nobody
  const isBrought = (task: FeedingTask) =>
    !supplyOf(task) || all.some(freight => freight.isBrought && keyOf(freight.task) === keyOf(task))
  const goOn = () => {
    if (at < stops.length - 1) return setAt(at + 1)
    refresh('refreshPick')
    navigate('Pick')
  }
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <Text style={styles.side}>上一站：{siteOf(stops[at - 1])}</Text>
        <Text style={styles.stop}>{stop.site}# 站</Text>
        <Text style={[styles.side, styles.next]}>下一站：{siteOf(stops[at + 1])}</Text>
      </View>
      <Heading>{stop.lineName}</Heading>
      <Tasks heads={['物料名称', '物料代码', '数量', '提交']} tasks={stop.tasks}>
        {task => (
          <TaskRow
            cells={[task.materialName, task.materialNb, task.amount]}
            action="完成"
            isDone={isBrought(task)}
            send={() => supply(task)}
          />
        )}
      </Tasks>
      <BottomBar>
        <Button title="下一步" disabled={!stop.tasks.every(isBrought)} onPress={goOn} />
      </BottomBar>
    </View>
  )
}

const siteOf = (stop: ReturnType<typeof stopsOf>[number] | undefined) => (stop ? `${stop.site}#站` : '超市站')

interface TasksProps {
  heads: string[]
  tasks: readonly FeedingTask[]
  children: (task: FeedingTask) => ReactElement
}

const Tasks = ({ heads, tasks, children }: TasksProps) => (
  <>
    <View style={[styles.row, column]}>
      {heads.map((head, place) => (
        <Text key={head} {...boxed} style={[styles.head, widthOf(place, heads.length)]}>
          {head}
        </Text>
      ))}
    </View>
    <FlatList
      data={tasks}
      keyExtractor={keyOf}
      renderItem={({ item }) => children(item)}
      windowSize={5}
      contentContainerStyle={column}
    />
  </>
)

interface TaskRowProps {
  cells: ReactNode[]
  action: string
  isDone: boolean
  send: () => Promise<Answer | undefined>
}

/** Where letters are large, a figure in a narrow column would go on in the next line, and read as two. */
const narrow = { maxFontSizeMultiplier: 1.1 } as const

/** One material with the button that books it: as high as a glove needs. */
function TaskRow({ cells, action, isDone, send }: TaskRowProps) {
  const submit = useSubmit()
  const { busy, start } = useWork()
  const press = () => submit(send, { failure: '操作失败，请重新尝试' })
  return (
    <View style={[styles.row, styles.task]}>
      {cells.map((cell, place) => {
        const width = widthOf(place, cells.length + 1)
        return (
          <Text key={place} {...(width === styles.name ? boxed : narrow)} style={[styles.cell, width]}>
            {cell}
          </Text>
        )
      })}
      <Pressable
        role="button"
        aria-busy={busy}
        disabled={isDone}
        onPress={() => void start(press)}
        style={state => [styles.button, (isDone || busy) && styles.done, pressed(state)]}
      >
        <Text {...boxed} style={styles.action}>
          {action}
        </Text>
      </Pressable>
    </View>
  )
}

/** A place in the supermarket stands before the name, which has the most room. */
const widthOf = (place: number, count: number) =>
  [styles.place, styles.name, styles.number, styles.amount, styles.last][place + 5 - count]

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: sizes.edge,
    backgroundColor: '#262626',
  },
  side: { flex: 1, fontSize: sizes.small, lineHeight: 20, color: '#fff' },
  next: { textAlign: 'right' },
  exit: { flex: 1, height: 56, alignItems: 'flex-start' },
  stop: { paddingHorizontal: 8, fontSize: 22, fontWeight: '700', color: '#fff' },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  emptyText: { paddingHorizontal: sizes.edge, textAlign: 'center', fontSize: sizes.large, color: colors.link },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: sizes.edge, paddingVertical: 6 },
  task: { minHeight: 68, backgroundColor: colors.card, borderBottomWidth: 1, borderColor: colors.page },
  head: { fontSize: sizes.small, color: colors.label },
  cell: { minWidth: 0, fontSize: sizes.text, lineHeight: 20, color: colors.text },
  place: { flexShrink: 0, width: 56, fontSize: sizes.small },
  name: { flexGrow: 1, flexShrink: 1, flexBasis: 60 },
  number: { flexShrink: 0, flexBasis: 45, fontSize: sizes.small },
  /** Has room for "999 Pcs"; on a small phone the unit stands below. */
  amount: { flexShrink: 2, flexBasis: 60 },
  last: { flexShrink: 0, width: 76, textAlign: 'center' },
  button: {
    width: 76,
    minHeight: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: sizes.radius,
    backgroundColor: colors.link,
  },
  done: { backgroundColor: colors.border },
  action: { fontSize: sizes.large, fontWeight: '600', color: '#fff' },
})

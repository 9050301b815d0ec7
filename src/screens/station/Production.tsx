/*
 * Runs the work at one station for one plan. A tap on the start area begins a timed cycle, and
 * when as many cycles as the product's ratio have begun, one piece is reported and the product
 * data is loaded again. Pieces whose reports are still waiting count towards the plan and can be
 * sent again from a banner. The countdown governs the middle of the screen: while it runs the work
 * instruction is visible, and once run and record are there and no cycle runs, the start area
 * covers it.
 */
import { Children, useContext, useRef, useState, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { ask } from '../../components/ask'
import { CodeSheet } from '../../components/CodeSheet'
import { useBottomInset } from '../../components/insets'
import { failureText, Missing, together, useRows } from '../../components/kit'
import { Picture } from '../../components/Picture'
import { RowsMoved, useIsShown } from '../../components/screenContext'
import { boxed, colors, column, pressed, sizes } from '../../components/theme'
import { useWork } from '../../components/useWork'
import { unchanged, useSlice } from '../../models'
import { Shield } from '../../platform/Shield'
import { lateTap } from '../../platform/shieldProps'
import { writeCode } from '../../records/codes'
import { numberOf } from '../../records/fields'
import type { WorkInstructionRow } from '../../records/production'
import { succeeded } from '../../services/api'
import { isLate } from '../../services/decisions'
import { navigate, type ScreenProps } from '../../services/navigation'
import { readPictures } from '../../services/pictures'
import { showToast } from '../../services/toast'
import { OrderBar } from './shared'
import { reportAgain, reportPiece, useUncounted } from './pieces'
import { restOf } from './shift'
import { useCycle } from './useCycle'
import { useProduct } from './useProduct'

/** Where an operator works through the shift, with gloves on: whatever can be hit is large. */
export function Production({ params: plan = {} }: ScreenProps<'Production'>) {
  const { lineId, opStation } = useSlice('workScan')
  const instructions = useRows('wi', {
    LINE_ID$eq: lineId,
    OP_STATION$eq: opStation,
    MATERIAL_NB$eq: plan.materialNb,
  })
  // Only the first match is used. Without one the start area stays disabled, since its cycle time
  // and text would be missing.
  const instruction = instructions.rows.at(0)
  const { run, reload, parts, record, isFg, invId, loading, lacking } = useProduct(plan)
  // The number of cycles that make up one reported piece. The plan counts pieces, so the bar above
  // multiplies by this: 50 pieces at a ratio of 2 show as a target of 100.
  const ratio = numberOf(record?.fstWipRatio)
  // Until the run is loaded, the amount of the plan passed in stands in for it.
  const amount = numberOf((run ?? plan).scheduleAmount) ?? 0
  const finished = numberOf(run?.finishedAmount) ?? 0

  // ofRun belongs to this plan and enters the completion check; waiting is the number shown in the
  // banner and asked about at the end.
  const { ofRun, waiting } = useUncounted(plan.id)
  // With 100 planned, 98 finished and 2 not yet counted, the plan is complete. Without ofRun the
  // operator could go on past the amount while reports are waiting.
  const isComplete = finished + ofRun >= amount
  // the rest was moved to another day or line
  const isMoved = Number(run?.status) === 3
  // A ref and not state: nothing on screen shows it, and tap needs the new value at once, without
  // waiting for a render.
  const cycles = useRef(0)
  const { left: running, start } = useCycle()
  // Hiding the countdown of a moved plan makes the screen idle, so that the notice about the move
  // appears even in the middle of a cycle.
  const left = isMoved ? undefined : running
  // Reloads after success and failure alike, so that the finished amount and the status on screen
  // follow the server.
  const report = async () => {
    // The plan's own isFg comes first, and the value found with the product fills in only where
    // the plan has none.
    const target = { id: plan.id, isFg: plan.isFg ?? isFg, invId }
    // the rest may have been moved since the last piece
    const isWanted = unchanged('shiftPrdPlan', { ID$eq: plan.id }, [run!], 'status')
    const answer = await reportPiece(`${plan.materialName ?? ''} 1件 上报`, [target, lineId, parts], isWanted)
    // where the plan was decided meanwhile, the screen says so
    if (!succeeded(answer) && !isLate(answer)) showToast(failureText(answer, '本件上报失败，请检查网络'))
    await reload()
  }
  // A tap that start turns down is not counted. At a ratio of 2 the first tap sets the count to 1
  // and ends there; the second reaches 2, sets it back to 0 and reports. The reset comes before
  // the report, which is not awaited, so the next piece is counted from 0 whatever the answer will
  // be.
  const tap = () => {
    if (!start(numberOf(instruction?.ct) ?? 0)) return
    cycles.current++
    if (cycles.current !== ratio) return
    cycles.current = 0
    void report()
  }

  // Needs both run and record, so the start area does not appear before the product is loaded. The
  // comparison is with undefined because a countdown of 0 is still a cycle on display.
  const isIdle = run && record && left === undefined
  // The instruction is named as missing only when its query has ended without failure and found
  // nothing; while it is loading or after a failure, that would be a false alarm. What useProduct
  // lacks is added behind it.
  const missing = [...(instruction || instructions.busy || instructions.failed ? [] : ['作业指导书']), ...lacking].join(
    '、',
  )
  // A record without a run means a cancelled plan only after a completed load; during loading or
  // after a failure the run may just not be known.
  const isCancelled = record && !run && !loading.busy && !loading.failed
  // Cancellation goes before missing data, as completing the data would not bring the plan back.
  const why = isCancelled ? '该计划已取消' : missing && `缺少该产品的${missing}`
  // The double negation matters: with nothing to tell, why is an empty string, and React Native
  // does not accept a bare string inside a View.
  const hint = !!why && <Text style={styles.hint}>{why}</Text>

  const [isTraced, setIsTraced] = useState(false)
  const { width } = useWindowDimensions()
  // With nothing waiting it leaves at once. Otherwise it leaves only on answer 0, the place of
  // "仍要结束" in the list of buttons, so a change in their order must be followed here.
  const end = async () => {
    const message = `还有${waiting}件产品尚未上报，下次生产时仍可补报`
    if (!waiting || (await ask({ title: '提示', message, buttons: ['仍要结束', '继续生产'] })) === 0) navigate('Work')
  }
  return (
    <View style={styles.page}>
      <OrderBar orderNb={plan.orderNb} model={plan.materialNb} product={plan.materialName} amount={restOf(plan)} />
      {run && record && invId !== undefined && (
        <Pressable role="button" onPress={() => void reload()} style={state => [styles.target, pressed(state)]}>
          <Text style={styles.figure}>目标： {amount * (ratio ?? 0)}</Text>
          <Text style={styles.figure}>完成：{finished * (ratio ?? 0)}</Text>
        </Pressable>
      )}
      {waiting > 0 && <Unreported count={waiting} onDone={reload} />}
      <Missing {...together([instructions, loading])} />
      <View style={styles.area}>
        {left !== undefined && <Text style={styles.countdown}>循环倒计时：{left}s</Text>}
        {instruction && <Instruction of={instruction} />}
        {!isIdle && hint}
        {isIdle && (
          <Pressable
            role="button"
            disabled={isComplete || isMoved || !instruction || loading.busy || loading.failed}
            pressRetentionOffset={60}
            onPress={tap}
            // a slow glove counts as well: browsers make no click of a touch that lasts
            onLongPress={tap}
            delayLongPress={300}
            style={({ pressed: isPressed }) => [styles.idle, isPressed && styles.pressed]}
          >
            <Text style={isMoved || isComplete ? styles.hint : styles.start}>
              {isMoved ? '该计划的剩余数量已转移' : isComplete ? '点击上方“蓝色按钮”刷新数据' : '开始'}
            </Text>
            {hint}
          </Pressable>
        )}
      </View>
      <Buttons>
        <LargeButton title="追溯二维码" color="#ffadd2" onPress={() => setIsTraced(true)} />
        <LargeButton
          title="不合格"
          color="#ffd666"
          onPress={() => navigate('NewDefect', { invId, ...plan, isFg: plan.isFg ?? isFg })}
        />
        <LargeButton title="按灯" color={colors.red} isDark onPress={() => navigate('NewAndon', plan)} />
        {/* who has just saved a defect may tap once more, where the shift ends */}
        <Shield isTop={useIsShown()} lasts={lateTap}>
          <LargeButton title="结束" color={colors.link} isDark onPress={end} />
        </Shield>
      </Buttons>
      <CodeSheet
        text={isTraced ? writeCode('trace', { id: plan.id, materialNb: plan.materialNb, lineId }) : undefined}
        size={width / 3}
        onClose={() => setIsTraced(false)}
      >
        <Text style={styles.caption}>追溯二维码</Text>
      </CodeSheet>
    </View>
  )
}

/** Pieces that were made while the network was away. */
function Unreported({ count, onDone }: { count: number; onDone: () => Promise<void> }) {
  // While busy, the text changes and the state is announced through aria-busy; the work itself
  // goes through start.
  const { busy, start } = useWork()
  // Read here because hooks cannot be called inside send, which uses it after a successful report.
  const onMove = useContext(RowsMoved)
  // The reload is awaited after either outcome, so the figures are also renewed when the attempt
  // failed.
  const send = async () => {
    const answer = await reportAgain()
    // "开始" comes to lie here
    if (succeeded(answer)) onMove()
    else showToast(failureText(answer, '补报失败，请检查网络'))
    await onDone()
  }
  return (
    <Pressable
      role="button"
      aria-busy={busy}
      onPress={() => void start(send)}
      style={state => [styles.unreported, pressed(state)]}
    >
      <Text style={styles.unreportedText}>{busy ? '正在补报…' : `${count}件未上报，点此补报`}</Text>
    </Pressable>
  )
}

/**
 * The picture reference is the key, so a list should not hold the same reference twice. Pictures
 * and text scroll together, since the area may be too small for both.
 */
const Instruction = ({ of }: { of: WorkInstructionRow }) => (
  <ScrollView contentContainerStyle={styles.instruction}>
    <View style={styles.pictures}>
      {readPictures(of.keyPointPics).map(picture => (
        <Picture key={picture} reference={picture} size={120} />
      ))}
    </View>
    <Text style={styles.text}>{of.wi}</Text>
  </ScrollView>
)

/**
 * Wraps each child in a cell of its own, so the callers' buttons need no knowledge of how many
 * share a line.
 */
const Buttons = ({ children }: { children: ReactNode }) => {
  const bottom = useBottomInset()
  // A window 700 high gives each button a full line, 600 puts two on a line and 400 puts four. For
  // the four buttons of this screen that makes four lines, two lines or one.
  const { height } = useWindowDimensions()
  // on a small phone they share lines, or little would be seen of the instruction
  const line = height < 640 && (height < 450 ? styles.fourth : styles.half)
  // The bottom padding follows the inset but never falls below 8.
  return (
    <View style={[styles.buttons, column, { paddingBottom: Math.max(bottom, 8) }]}>
      {Children.map(children, button => (
        <View style={line || styles.whole}>{button}</View>
      ))}
    </View>
  )
}

/**
 * onPress may return anything, so an async handler such as end fits as well as a plain one; the
 * button discards the result.
 */
interface LargeButtonProps {
  title: string
  color: string
  isDark?: boolean
  onPress: () => unknown
}

const LargeButton = ({ title, color, isDark, onPress }: LargeButtonProps) => (
  <Pressable
    role="button"
    onPress={() => void onPress()}
    style={state => [styles.button, { backgroundColor: color }, pressed(state)]}
  >
    <Text {...boxed} numberOfLines={1} style={[styles.title, isDark && styles.light]}>
      {title}
    </Text>
  </Pressable>
)

/**
 * The cells of the buttons keep their distance by padding inside their percentage widths. A gap
 * between them would be added to the widths, and two halves would no longer fit on one line. The
 * area clips its overflow, so that the start area laid over it keeps the rounded corners.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  target: { flexDirection: 'row', minHeight: 52, alignItems: 'center', backgroundColor: colors.blue },
  figure: {
    flex: 1,
    textAlign: 'center',
    fontSize: sizes.title,
    fontWeight: '600',
    color: '#fff',
    fontVariant: ['tabular-nums'],
  },
  unreported: { minHeight: 52, alignItems: 'center', justifyContent: 'center', backgroundColor: '#fff1b8' },
  unreportedText: { fontSize: sizes.large, fontWeight: '600', color: colors.text },
  area: {
    flex: 1,
    justifyContent: 'center',
    minHeight: 80,
    margin: 8,
    borderRadius: sizes.radius,
    overflow: 'hidden',
    backgroundColor: colors.link,
  },
  // the instruction below it is there at once when the cycle begins
  idle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: colors.link,
  },
  pressed: { backgroundColor: '#0050b3' },
  start: { fontSize: 56, fontWeight: '700', color: '#fff' },
  hint: { padding: sizes.gap, textAlign: 'center', fontSize: sizes.title, lineHeight: 26, color: '#fff' },
  countdown: {
    padding: 8,
    textAlign: 'center',
    fontSize: 26,
    fontWeight: '700',
    color: '#fff',
    backgroundColor: '#262626',
    fontVariant: ['tabular-nums'],
  },
  instruction: { padding: sizes.gap, gap: sizes.gap },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: sizes.gap },
  text: { fontSize: sizes.title, lineHeight: 28, color: '#fff' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 5 },
  whole: { width: '100%', padding: 3 },
  half: { width: '50%', padding: 3 },
  fourth: { width: '25%', padding: 3 },
  button: { minHeight: 52, alignItems: 'center', justifyContent: 'center', borderRadius: sizes.radius },
  title: { fontSize: sizes.title, fontWeight: '600', color: colors.text },
  light: { color: '#fff' },
  caption: { textAlign: 'center', fontSize: sizes.title, color: '#000' },
})

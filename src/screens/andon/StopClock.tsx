import { useEffect, useState } from 'react'
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { Button } from '../../components/Button'
import { useSubmit } from '../../components/kit'
import { fitting } from '../../components/textWidth'
import { colors, sizes } from '../../components/theme'
import type { AndonRecord } from '../../records/andon'
import { numberOf } from '../../records/fields'
import { formatTime, toDate } from '../../services/dates'
import { putAndon } from '../../services/operations/andon'
import { showToast } from '../../services/toast'
import { callTitle } from './calls'
import { readCall } from './progress'

interface StopClockProps {
  call: AndonRecord
  /** Missing as long as another stop goes on. */
  leave?: () => void
  onEnd: () => void
}

/** Covers the screen for as long as the line stands still. */
export function StopClock({ call, leave, onEnd }: StopClockProps) {
  const [now, setNow] = useState(Date.now)
  const [running, setRunning] = useState(true)
  const submit = useSubmit()
  const { width } = useWindowDimensions()
  // a press that turned out to be the second one knows less than the first, or more
  const [stored, setStored] = useState(call)
  useEffect(() => void readCall(call).then(found => found?.startTime && setStored(found)), [call])
  useEffect(() => {
    if (!running) return
    const timer = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(timer)
  }, [running])
  // the call may come from a phone whose clock is ahead
  const minutesSince = (start = stored.startTime) =>
    numberOf(Math.max(0, now - toDate(start ?? now).getTime()) / 60_000)
  const minutes = minutesSince()

  const close = async () => {
    // another try after a failure must not lengthen the stop
    setRunning(false)
    let success = '操作成功'
    const end = async () => {
      const before = await readCall(call)
      if (!before) return undefined
      // a clock that has lain somewhere since must not measure the stop anew
      if (before.endTime) {
        success = '生产此前已恢复，停机时长不变'
        return { code: 200 }
      }
      const isReported = Number(before.status) > 3
      const stop = {
        id: call.id,
        ...(!isReported && { status: 3 }),
        durance: minutesSince(before.startTime ?? undefined),
        endTime: Date.now(),
      }
      return putAndon(stop, { endTime: before.endTime })
    }
    const outcome = { refreshes: 'refreshAndonM', failure: '操作失败，请重新尝试', leave } as const
    if (!(await submit(end, outcome))) return
    showToast(success)
    onEnd()
  }

  return (
    <View style={styles.clock}>
      <View>
        <Text
          allowFontScaling={false}
          style={[styles.time, { fontSize: fitting('00:00:00', 64, width - 2 * sizes.edge) }]}
        >
          {formatTime(now)}
        </Text>
        <Text style={styles.stop}>
          停机 <Text style={styles.minutes}>{minutes === undefined ? '--' : Math.round(minutes)}</Text> 分钟
        </Text>
        {/* one station may have called for two things */}
        <Text style={styles.title}>{callTitle(call)}</Text>
        {!stored.deviceId && !stored.status && (
          <Text style={styles.unheard}>报警未能送达，请直接联系{stored.responder ?? '相关人员'}</Text>
        )}
      </View>
      <View style={styles.close}>
        <Button title="关闭" color={colors.red} onPress={close} />
        <Text style={styles.hint}>相关人员处理完毕后，请如实确认是否可以恢复生产</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  // as dark as nine tenths of black on white, but the form does not shine through the figures
  clock: { flex: 1, justifyContent: 'space-evenly', paddingHorizontal: sizes.edge, backgroundColor: '#191919' },
  time: { fontWeight: 'bold', color: colors.card, textAlign: 'center', fontVariant: ['tabular-nums'] },
  stop: { marginTop: 16, fontSize: 22, color: colors.card, textAlign: 'center' },
  minutes: { fontWeight: 'bold', color: colors.red },
  title: { marginTop: 8, fontSize: sizes.text, color: colors.border, textAlign: 'center' },
  unheard: { marginTop: 24, fontSize: sizes.text, color: colors.orange, textAlign: 'center' },
  close: { width: '100%', maxWidth: 400, alignSelf: 'center', gap: sizes.gap },
  hint: { fontSize: sizes.small, color: colors.border, textAlign: 'center' },
})

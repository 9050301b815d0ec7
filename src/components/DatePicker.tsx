import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { type Moment, toDate } from '../services/dates'
import { Overlay } from './Overlay'
import { boxed, colors, pressed, sizes } from './theme'
import { Wheel } from './Wheel'

interface WheelsProps {
  mode: 'month' | 'date' | 'datetime' | 'time'
  /** Where the wheels start; without a value at the present moment. */
  value: Moment | null | undefined
  /** Receives the start of the picked month, day or minute. */
  onChange: (date: Date) => void
  onClose: () => void
  /** Nothing before it can be picked. */
  earliest?: Date
  /** Nothing after it can be picked. */
  latest?: Date
  title?: string
}

export function DatePicker({ visible, ...wheels }: WheelsProps & { visible: boolean }) {
  return (
    <Overlay visible={visible} onClose={wheels.onClose}>
      <Wheels {...wheels} />
    </Overlay>
  )
}

const titles = { month: '选择月份', date: '选择日期', datetime: '选择时间', time: '选择时间' }

function Wheels({ mode, value, onChange, onClose, earliest, latest, title = titles[mode] }: WheelsProps) {
  const allowed = (moment: Date) =>
    earliest && moment < earliest ? earliest : latest && moment > latest ? latest : moment
  const [date, setDate] = useState(() => {
    const start = toDate(value || Date.now())
    return allowed(Number.isNaN(start.getTime()) ? new Date() : start)
  })
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()]
  const [hour, minute] = [date.getHours(), date.getMinutes()]
  const daysIn = (y: number, m: number) => new Date(y, m + 1, 0).getDate()

  const turn = (y: number, m: number, d = day, h = hour, min = minute) => {
    setDate(allowed(new Date(y, m, Math.min(d, daysIn(y, m)), h, min)))
  }
  const confirm = () => {
    const clock = mode === 'datetime' || mode === 'time'
    onChange(new Date(year, month, mode === 'month' ? 1 : day, clock ? hour : 0, clock ? minute : 0))
    onClose()
  }
  return (
    <View>
      <View style={styles.head}>
        <HeadButton title="取消" onPress={onClose} />
        <Text {...boxed} role="heading" style={styles.title}>
          {title}
        </Text>
        <HeadButton title="确定" isMain onPress={confirm} />
      </View>
      <View style={styles.wheels}>
        {mode !== 'time' && (
          <>
            <Wheel unit="年" from={1940} to={2060} value={year} onChange={y => turn(y, month)} />
            <Wheel unit="月" from={1} to={12} value={month + 1} onChange={m => turn(year, m - 1)} />
          </>
        )}
        {(mode === 'date' || mode === 'datetime') && (
          <Wheel unit="日" from={1} to={daysIn(year, month)} value={day} onChange={d => turn(year, month, d)} />
        )}
        {(mode === 'datetime' || mode === 'time') && (
          <>
            <Wheel unit="时" from={0} to={23} value={hour} onChange={h => turn(year, month, day, h)} />
            <Wheel unit="分" from={0} to={59} value={minute} onChange={min => turn(year, month, day, hour, min)} />
          </>
        )}
      </View>
    </View>
  )
}

const HeadButton = ({ title, isMain, onPress }: { title: string; isMain?: boolean; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.button, pressed(state)]}>
    <Text {...boxed} style={[styles.action, isMain && styles.main]}>
      {title}
    </Text>
  </Pressable>
)

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: sizes.hairline, borderColor: colors.line },
  title: { flex: 1, textAlign: 'center', fontSize: sizes.large, fontWeight: '600', color: colors.text },
  button: { minHeight: 50, paddingHorizontal: sizes.edge, justifyContent: 'center' },
  action: { fontSize: sizes.large, color: colors.link },
  main: { fontWeight: '600' },
  wheels: { flexDirection: 'row', padding: 8 },
})

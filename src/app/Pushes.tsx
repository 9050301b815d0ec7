import { useEffect } from 'react'
import { AppState, Pressable, StyleSheet, Text, View } from 'react-native'
import { useInsets } from '../components/insets'
import { shared } from '../components/shared'
import { boxed, colors, pressed, sizes } from '../components/theme'
import { Appear } from '../platform/Appear'
import { listenToPush } from '../platform/push'
import type { PushMessage } from '../platform/pushMessage'
import { formatDateClock } from '../services/dates'
import { answerPush } from './pushMessages'

interface Shown {
  key: number
  message: PushMessage
}

const duration = 10_000
let received = 0
const banners = shared<readonly Shown[]>([])
const drop = (gone: Shown) => banners.set(banners.get().filter(one => one !== gone))

/** What came for one user is not for the next. */
export const dropPushes = () => banners.set([])

/** Answers a message that the phone itself does not show. */
export const showPush = (message: PushMessage) => {
  answerPush(message)
  // A power cut calls from all stations at once, and would cover the whole screen: beside the newest message only one
  // stays, if possible a call
  const earlier = banners.get()
  const kept = earlier.findLast(one => one.message.title === '按灯报警') ?? earlier.at(-1)
  banners.set([...(kept ? [kept] : []), { key: ++received, message: { time: Date.now(), ...message } }])
}

/** Answers what the push service brings, which may also start the app, and holds the banners of everything else. */
export function Pushes() {
  const { top } = useInsets()
  const shown = banners.use()
  useEffect(() => listenToPush(answerPush), [])
  return (
    <View role="alert" style={[styles.place, { top: top + 8 }]}>
      {shown.map(one => (
        <Banner key={one.key} shown={one} />
      ))}
    </View>
  )
}

function Banner({ shown }: { shown: Shown }) {
  const { message } = shown
  const close = () => drop(shown)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    // its time runs only while somebody can see it
    const wait = () => {
      clearTimeout(timer)
      if (AppState.currentState !== 'background') timer = setTimeout(drop, duration, shown)
    }
    wait()
    const subscription = AppState.addEventListener('change', wait)
    return () => {
      clearTimeout(timer)
      subscription.remove()
    }
  }, [shown])
  const open = () => {
    close()
    answerPush({ ...message, actionIdentifier: 'opened' })
  }
  return (
    <Appear from={-40} style={styles.banner}>
      <Pressable role="button" onPress={open} style={state => [styles.message, pressed(state)]}>
        <View style={styles.head}>
          <Text style={styles.title}>{message.title}</Text>
          <Text {...boxed} style={styles.time}>
            {formatDateClock(message.time)?.slice(5)}
          </Text>
        </View>
        <Text numberOfLines={2} style={styles.body}>
          {message.body}
        </Text>
      </Pressable>
      <Pressable role="button" aria-label="关闭通知" onPress={close} style={state => [styles.close, pressed(state)]}>
        <Text style={styles.cross}>×</Text>
      </Pressable>
    </Appear>
  )
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    left: 0,
    right: 0,
    alignItems: 'center',
    gap: 8,
    // the arrow that leads back stays in reach
    paddingLeft: 62,
    paddingRight: 8,
    pointerEvents: 'box-none',
  },
  banner: {
    flexDirection: 'row',
    width: '100%',
    maxWidth: 480,
    borderRadius: sizes.largeRadius,
    backgroundColor: colors.card,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.25)',
  },
  message: { flex: 1, paddingVertical: 12, paddingLeft: sizes.edge },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
  title: { flexShrink: 1, fontSize: sizes.large, fontWeight: '600', color: colors.text },
  body: { marginTop: 4, fontSize: sizes.text, lineHeight: 21, color: colors.label },
  time: { fontSize: sizes.small, color: colors.faint },
  close: { width: sizes.touch, minHeight: sizes.touch, alignItems: 'center', justifyContent: 'center' },
  cross: { fontSize: 24, color: colors.faint },
})

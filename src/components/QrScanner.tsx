import { useEffect, useRef, useState } from 'react'
import { Animated, Easing, Platform, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { CodeCamera, openCameraSettings } from '../platform/camera'
import type { CameraProblem } from '../platform/codeCamera'
import { goBack } from '../services/navigation'
import { Button } from './Button'
import { IconButton } from './IconButton'
import { useIsShown } from './screenContext'
import { colors, sizes } from './theme'

const frame = 200

/** Milliseconds. Whoever wants to scan a refused code again holds the phone away for so long. */
const absence = 2000

type Verdict = 'again' | 'retry' | void

interface QrScannerProps {
  caption: string
  /**
   * Receives one code; the camera is off from then on. It comes on again when this returns or resolves to
   * 'again', as after a dialog that refuses the code, or to 'retry', which takes the same one too.
   */
  onRead: (text: string) => Verdict | Promise<Verdict>
  /** For who has no camera: closes the screen, or the panel that the scanner stands in. */
  onBack?: () => void
}

/** The last or only child of a screen: fills what the header leaves. */
export function QrScanner({ caption, onRead, onBack = goBack }: QrScannerProps) {
  const [camera, setCamera] = useState<'on' | 'off' | CameraProblem>('on')
  const [torch, setTorch] = useState(true)
  const reading = useRef(false)
  /** It is mostly still in the picture when the camera comes on again, however long that takes. */
  const refused = useRef({ text: '', seenAt: 0 })
  const look = () => {
    refused.current.seenAt = Date.now()
  }
  const isShown = useIsShown()
  const read = async (text: string) => {
    if (reading.current) return
    const last = refused.current
    if (text === last.text && Date.now() - last.seenAt < absence) {
      last.seenAt = Date.now()
      return
    }
    reading.current = true
    setCamera('off')
    const verdict = await onRead(text)
    if (!verdict) return
    refused.current = { text: verdict === 'retry' ? '' : text, seenAt: Infinity }
    reading.current = false
    setCamera('on')
  }
  return (
    <View style={styles.screen}>
      {camera === 'on' && isShown && (
        <>
          <CodeCamera torch={torch} onReady={look} onRead={read} onProblem={setCamera} />
          <Sights caption={caption} />
          {Platform.OS !== 'web' && (
            <View style={styles.torch}>
              <IconButton
                icon="flashlight"
                label={torch ? '关闭手电筒' : '打开手电筒'}
                size={30}
                color={torch ? colors.blue : colors.card}
                onPress={() => setTorch(!torch)}
              />
            </View>
          )}
        </>
      )}
      {camera !== 'on' && camera !== 'off' && (
        <Problem problem={camera} onRetry={() => setCamera('on')} onBack={onBack} />
      )}
    </View>
  )
}

function Sights({ caption }: { caption: string }) {
  const { height } = useWindowDimensions()
  return (
    <View style={StyleSheet.absoluteFill}>
      <View style={[styles.band, { height: Math.max(0, (height - 264) / 3) }]} />
      <View style={styles.middle}>
        <View style={[styles.band, styles.side]} />
        <View style={styles.frame}>
          <Sweep />
          {corners.map((corner, index) => (
            <View key={index} style={[styles.corner, corner]} />
          ))}
        </View>
        <View style={[styles.band, styles.side]} />
      </View>
      <View style={[styles.band, styles.side]}>
        <Text style={styles.caption}>{caption}</Text>
      </View>
    </View>
  )
}

function Sweep() {
  const [way] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const run = Animated.timing(way, {
      toValue: frame - 2,
      duration: 1500,
      easing: Easing.linear,
      useNativeDriver: Platform.OS !== 'web',
    })
    const sweep = Animated.loop(run)
    sweep.start()
    return () => sweep.stop()
  }, [way])
  return <Animated.View style={[styles.sweep, { transform: [{ translateY: way }] }]} />
}

const sentences: Record<CameraProblem, string> = {
  refused: '没有使用相机的权限，无法扫码。请允许访问相机后重试。',
  missing: '没有找到可用的相机，无法扫码。请关闭正在使用相机的程序，或换用带相机的设备。',
  unsafe: '浏览器只允许安全的网页使用相机，无法扫码。请用 https 开头的网址打开。',
  unloaded: '扫码功能加载失败。请检查网络后重试；仍然不行时，请重新载入页面。',
}

interface ProblemProps {
  problem: CameraProblem
  onRetry: () => void
  onBack: () => void
}

const Problem = ({ problem, onRetry, onBack }: ProblemProps) => (
  <View style={styles.problem}>
    <Text role="alert" style={styles.sentence}>
      {sentences[problem]}
    </Text>
    {problem === 'refused' && openCameraSettings ? (
      <Button title="打开设置" onPress={() => openCameraSettings?.(onRetry)} />
    ) : (
      problem !== 'unsafe' && <Button title="重试" onPress={onRetry} />
    )}
    <Button title="返回" tone="plain" onPress={onBack} />
  </View>
)

const edge = { borderColor: colors.green }
const corners = [
  { ...edge, top: 0, left: 0, borderTopWidth: 3, borderLeftWidth: 3 },
  { ...edge, top: 0, right: 0, borderTopWidth: 3, borderRightWidth: 3 },
  { ...edge, bottom: 0, left: 0, borderBottomWidth: 3, borderLeftWidth: 3 },
  { ...edge, bottom: 0, right: 0, borderBottomWidth: 3, borderRightWidth: 3 },
]

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000', overflow: 'hidden' },
  band: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  middle: { flexDirection: 'row', height: frame },
  side: { flex: 1 },
  frame: { width: frame, height: frame },
  corner: { position: 'absolute', width: 20, height: 20 },
  sweep: { height: 2, backgroundColor: colors.green },
  caption: {
    marginTop: 20,
    paddingHorizontal: sizes.gap,
    textAlign: 'center',
    color: colors.card,
    fontSize: sizes.title,
    lineHeight: 26,
    fontWeight: 'bold',
  },
  torch: { position: 'absolute', bottom: 40, alignSelf: 'center' },
  problem: { flex: 1, justifyContent: 'center', gap: sizes.gap, padding: 32, maxWidth: 420, alignSelf: 'center' },
  sentence: { color: colors.card, fontSize: sizes.large, lineHeight: 26, textAlign: 'center', marginBottom: 12 },
})

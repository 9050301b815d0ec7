import { Pressable, StyleSheet, Text, View } from 'react-native'
import { readCode, type Code, type CodeName } from '../records/codes'
import { ask } from './ask'
import { useBottomInset } from './insets'
import { OverlayPanel } from './Overlay'
import { dropLayer, newLayerKey, putLayer } from './overlays'
import { QrScanner } from './QrScanner'
import { boxed, colors, pressed, sizes } from './theme'

/** For a code that is right but could not be sent: it is read again although it is still in the picture. */
export class NotSent {
  readonly message: string

  constructor(message: string) {
    this.message = message
  }
}

interface Scan<T> {
  caption?: string
  /** What the scanned text stands for, or the sentence that refuses it: after that the camera goes on. */
  read: (text: string) => T | string | NotSent | Promise<T | string | NotSent>
}

/** Opens the camera above the screen; resolves to what was read, or to nothing when the user closes it. */
export const scan = <T extends object>({ caption = '将二维码放入框内，即可自动扫描', read }: Scan<T>) =>
  new Promise<T | undefined>(resolve => {
    const key = newLayerKey()
    let isOpen = true
    const end = (result?: T) => {
      isOpen = false
      dropLayer(key)
      resolve(result)
    }
    // as a button's handler `end` would take the press for what was read
    const close = () => end()
    const take = async (text: string) => {
      const result = await read(text)
      const isSent = !(result instanceof NotSent)
      if (isSent && typeof result === 'object') return end(result)
      if (isOpen) await ask({ title: '提示', message: isSent ? result : result.message })
      return isSent ? 'again' : 'retry'
    }
    const content = (
      <OverlayPanel place="full">
        <View style={styles.panel}>
          <QrScanner caption={caption} onRead={take} onBack={close} />
          <Cancel onPress={close} />
        </View>
      </OverlayPanel>
    )
    putLayer({ key, content, close, leave: close })
  })

type Refusal = string | NotSent | undefined

interface ScanCode<N extends CodeName> {
  caption?: string
  /** What is said to any other code. */
  wrong?: string
  /** Says why a code of the right kind is not the right one, or nothing. */
  refuse?: (code: Code<N>) => Refusal | Promise<Refusal>
}

/**
 * Scans one of the plant's codes:
 *
 *   const place = await scanCode('rawMaterial', { wrong: '请扫描原材料库位的二维码' })
 *   if (place) form.set({ locationNb: place.locationNb })
 */
export const scanCode = <N extends CodeName>(name: N, { caption, wrong, refuse }: ScanCode<N> = {}) =>
  scan<Code<N>>({
    caption,
    read: async text => {
      const code = readCode(name, text)
      if (!code) return wrong ?? '二维码无效，请将手机对准二维码重新尝试'
      return (await refuse?.(code)) ?? code
    },
  })

const Cancel = ({ onPress }: { onPress: () => void }) => {
  const bottom = useBottomInset()
  return (
    <Pressable role="button" onPress={onPress} style={state => [styles.bar, { marginBottom: bottom }, pressed(state)]}>
      <Text {...boxed} style={styles.cancel}>
        取消
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: '#000' },
  bar: { height: 55, alignItems: 'center', justifyContent: 'center' },
  cancel: { color: colors.card, fontSize: sizes.large },
})

import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { Overlay } from './Overlay'
import { QrCode } from './QrCode'
import { sizes } from './theme'

interface CodeSheetProps {
  /** What the code says; the sheet is closed as long as there is nothing to say. */
  text: string | undefined
  size: number
  color?: string
  /** The caption stands at the right of the code rather than below it. */
  isBeside?: boolean
  onClose: () => void
  /** The caption. */
  children: ReactNode
}

/** A white window with a code for somebody's camera. A tap above or below the code closes it. */
export const CodeSheet = ({ text, size, color, isBeside, onClose, children }: CodeSheetProps) => (
  <Overlay visible={text !== undefined} place="full" onClose={onClose}>
    <View style={styles.sheet}>
      <Pressable role="button" aria-label="关闭" onPress={onClose} style={styles.blank} />
      <View style={[styles.code, isBeside && styles.row]}>
        <QrCode text={text ?? ''} color={color} size={size} />
        <View style={styles.caption}>{children}</View>
      </View>
      <Pressable tabIndex={-1} aria-hidden onPress={onClose} style={styles.blank} />
    </View>
  </Overlay>
)

const styles = StyleSheet.create({
  sheet: { flex: 1, backgroundColor: '#fff' },
  blank: { flex: 1, minHeight: sizes.touch },
  code: { alignItems: 'center', alignSelf: 'center', gap: 20, paddingHorizontal: sizes.edge },
  row: { flexDirection: 'row' },
  caption: { flexShrink: 1, gap: 4 },
})

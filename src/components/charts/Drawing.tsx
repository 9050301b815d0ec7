import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { Svg } from '../../platform/svg'
import { touchedAt } from '../../platform/touchedAt'

export interface Size {
  width: number
  height: number
}

/** Tells a drawing how much room is left for it. */
export function Room({ children }: { children: (size: Size) => ReactNode }) {
  const [size, setSize] = useState<Size>()
  return (
    <View style={styles.room} onLayout={event => setSize(event.nativeEvent.layout)}>
      {size && size.width > 0 && size.height > 0 && children(size)}
    </View>
  )
}

interface DrawingProps extends Size {
  /** What a screen reader says in place of the picture. */
  label: string
  onTouch: (at: ReturnType<typeof touchedAt>) => void
  children: ReactNode
}

export const Drawing = ({ label, onTouch, children, ...size }: DrawingProps) => (
  <View accessible role="img" aria-label={label}>
    <Svg {...size}>{children}</Svg>
    <Pressable aria-hidden tabIndex={-1} style={StyleSheet.absoluteFill} onPress={event => onTouch(touchedAt(event))} />
  </View>
)

const styles = StyleSheet.create({ room: { flex: 1 } })

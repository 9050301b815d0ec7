import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { setToastDisplay } from '../services/toast'
import { Appear } from '../platform/Appear'
import { useCovered, useInsets } from './insets'
import { colors, sizes } from './theme'

/** Shows the newest toast near the lower edge, above everything else. A tap takes it away, and reaches nothing below it. */
export function ToastHost() {
  const { bottom } = useInsets()
  const { covered, onLayout } = useCovered()
  const [toast, setToast] = useState<{ text: string; duration: number }>()
  useEffect(
    () =>
      setToastDisplay(
        (text, duration) => setToast({ text, duration }),
        () => setToast(undefined),
      ),
    [],
  )
  useEffect(() => {
    if (!toast) return
    const timer = setTimeout(() => setToast(undefined), toast.duration)
    return () => clearTimeout(timer)
  }, [toast])
  return (
    <View
      role="alert"
      aria-live="assertive"
      onLayout={onLayout}
      // clear of the buttons at the lower edge, which lie on the keyboard while there is one
      style={[styles.frame, { paddingBottom: 82 + (covered || bottom) }]}
    >
      {toast && (
        <Appear from={12}>
          <Pressable tabIndex={-1} onPress={() => setToast(undefined)} style={styles.box}>
            <Text style={styles.text}>{toast.text}</Text>
          </Pressable>
        </Appear>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'flex-end',
    alignItems: 'center',
    pointerEvents: 'box-none',
    paddingHorizontal: 24,
  },
  box: {
    backgroundColor: 'rgba(0, 0, 0, 0.8)',
    borderRadius: sizes.radius,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  text: { color: colors.card, fontSize: sizes.text, lineHeight: 21, textAlign: 'center' },
})

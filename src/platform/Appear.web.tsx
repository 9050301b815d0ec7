import { StyleSheet, View, type ViewProps } from 'react-native'

/** The browser animates by itself, without the animation library in the first bundle. */
export function Appear({ from = 0, style, children }: ViewProps & { from?: number }) {
  const { motion } = StyleSheet.create({
    motion: {
      animationKeyframes: { from: { opacity: 0, transform: `translateY(${from}px)` }, to: { opacity: 1 } },
      animationDuration: '180ms',
      animationTimingFunction: 'ease-out',
    } as object,
  })
  return <View style={[style, motion]}>{children}</View>
}

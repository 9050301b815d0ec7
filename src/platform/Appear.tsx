import { useEffect, useState } from 'react'
import { Animated, type ViewProps } from 'react-native'

/** Fades its content in, from so many points below its place. */
export function Appear({ from = 0, style, children }: ViewProps & { from?: number }) {
  const [way] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(way, { toValue: 1, duration: 180, useNativeDriver: true }).start()
  }, [way])
  const translateY = way.interpolate({ inputRange: [0, 1], outputRange: [from, 0] })
  return <Animated.View style={[style, { opacity: way, transform: [{ translateY }] }]}>{children}</Animated.View>
}

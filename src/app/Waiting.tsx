import { useEffect, useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { colors } from '../components/theme'

/** A spinner that spares the eye what is over in a moment. Touches go through it. */
export function Waiting() {
  const [isLong, setIsLong] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), 300)
    return () => clearTimeout(timer)
  }, [])
  return (
    <View style={styles.fill}>{isLong && <ActivityIndicator color={colors.blue} accessibilityLabel="正在加载" />}</View>
  )
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
})

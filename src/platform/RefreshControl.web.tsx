import { useEffect, useRef, useState, type ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, View, type HostInstance, type RefreshControlProps } from 'react-native'
import { followPull, threshold } from './pull.web'

/** react-native-web draws none of its own, but hands the scrolling view to ours as its child. */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  tintColor = '#1890ff',
  style,
  children,
}: RefreshControlProps & { children?: ReactNode }) {
  const frame = useRef<HostInstance>(null)
  const [pull, setPull] = useState(0)
  const refresh = useRef(onRefresh)
  useEffect(() => {
    refresh.current = onRefresh
  }, [onRefresh])
  useEffect(() => {
    const scroller = (frame.current as unknown as HTMLElement).lastElementChild as HTMLElement
    return enabled && !refreshing ? followPull(scroller, setPull, () => refresh.current?.()) : undefined
  }, [enabled, refreshing])

  const height = refreshing ? threshold : pull
  return (
    <View ref={frame} style={[style, styles.frame]}>
      <View style={{ height }}>
        {height > 8 && (
          <View style={styles.spinner}>
            <ActivityIndicator
              animating={refreshing || pull >= threshold}
              hidesWhenStopped={false}
              color={tintColor ?? undefined}
              aria-label="正在刷新"
            />
          </View>
        )}
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  spinner: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
})

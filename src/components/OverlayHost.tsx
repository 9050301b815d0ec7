import { useEffect, useRef, type ReactNode } from 'react'
import { StyleSheet, View, type HostInstance } from 'react-native'
import { holdFocus } from '../platform/holdFocus'
import { onBackKey } from '../platform/backKey'
import { closeTopLayer, useLayers } from './overlays'

/** Draws panels and dialogs above the navigator; the root renders it once. */
export function OverlayHost() {
  const layers = useLayers()
  const open = layers.length > 0
  useEffect(() => (open ? onBackKey(closeTopLayer) : undefined), [open])
  return layers.map(layer => (
    <Layer key={layer.key} isTop={layer === layers.at(-1)}>
      {layer.content}
    </Layer>
  ))
}

const readable = (isReadable: boolean) => (isReadable ? 'auto' : 'no-hide-descendants')

/** What the layers cover. Android's screen reader would go on reading it. */
export const Covered = ({ children }: { children: ReactNode }) => (
  <View style={styles.fill} importantForAccessibility={readable(!useLayers().length)}>
    {children}
  </View>
)

function Layer({ isTop, children }: { isTop: boolean; children: ReactNode }) {
  const view = useRef<HostInstance>(null)
  useEffect(() => holdFocus(view.current), [])
  return (
    <View
      ref={view}
      aria-modal={isTop}
      // the same for iPhones and for Android
      accessibilityViewIsModal={isTop}
      importantForAccessibility={readable(isTop)}
      tabIndex={-1}
      style={StyleSheet.absoluteFill}
    >
      {children}
    </View>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })

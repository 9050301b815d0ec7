import { useEffect, useRef, type ReactNode } from 'react'
import { StyleSheet, Text, View, type HostInstance } from 'react-native'
import { holdFocus } from '../platform/holdFocus'
import { onBackKey } from '../platform/backKey'
import { Shield } from '../platform/Shield'
import { Boundary } from './Boundary'
import { Button } from './Button'
import { OverlayPanel } from './Overlay'
import { closeTopLayer, dropLayer, useLayers } from './overlays'
import { colors, sizes } from './theme'

/** Draws panels and dialogs above the navigator; the root renders it once. */
export function OverlayHost() {
  const layers = useLayers()
  const open = layers.length > 0
  useEffect(() => (open ? onBackKey(closeTopLayer) : undefined), [open])
  return layers.map(layer => (
    <Layer key={layer.key} isTop={layer === layers.at(-1)}>
      <Boundary fallback={() => <Broken onClose={layer.close ?? (() => dropLayer(layer.key))} />}>
        {layer.content}
      </Boundary>
    </Layer>
  ))
}

/** In the place of a panel with a fault: the screen below it, and what was typed there, goes on. */
const Broken = ({ onClose }: { onClose: () => void }) => (
  <OverlayPanel place="center" onClose={onClose}>
    <View style={styles.broken}>
      <Text style={styles.text}>此内容无法显示</Text>
      <Button title="关闭" tone="plain" onPress={onClose} />
    </View>
  </OverlayPanel>
)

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
      <Shield isTop={isTop} style={styles.fill}>
        {children}
      </Shield>
    </View>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  broken: { padding: 24, gap: 20 },
  text: { fontSize: sizes.text, color: colors.label, textAlign: 'center' },
})

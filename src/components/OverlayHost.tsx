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
  return layers.map(layer => <Layer key={layer.key}>{layer.content}</Layer>)
}

function Layer({ children }: { children: ReactNode }) {
  const view = useRef<HostInstance>(null)
  useEffect(() => holdFocus(view.current), [])
  return (
    <View ref={view} aria-modal tabIndex={-1} style={StyleSheet.absoluteFill}>
      {children}
    </View>
  )
}

import { useContext, useLayoutEffect, useState, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { Appear } from '../platform/Appear'
import { useBottomInset, useInsets, useCovered } from './insets'
import { dropLayer, newLayerKey, putLayer } from './overlays'
import { ScreenIsShown, ScreenKey } from './screenContext'
import { colors, sizes } from './theme'

interface PanelProps {
  /** Runs on a tap beside the panel and on the back key; without it neither closes the panel. */
  onClose?: () => void
  /** Where the white panel lies. `full` draws no panel: the children fill the window. */
  place?: 'bottom' | 'center' | 'top' | 'full'
  children: ReactNode
}

/**
 * Shows its children above everything else, as long as their screen is shown. They are drawn outside the navigator, but
 * know to which screen they belong.
 */
export function Overlay({ visible, ...panel }: PanelProps & { visible: boolean }) {
  const [key] = useState(newLayerKey)
  const screen = useContext(ScreenKey)
  const isShown = useContext(ScreenIsShown)
  const isOpen = visible && isShown
  // before the next frame, so that text inputs inside keep their caret
  useLayoutEffect(() => {
    if (!isOpen) return
    const content = (
      <ScreenKey value={screen}>
        <OverlayPanel {...panel} />
      </ScreenKey>
    )
    putLayer({ key, content, close: panel.onClose })
  })
  useLayoutEffect(() => (isOpen ? () => dropLayer(key) : undefined), [key, isOpen])
  return null
}

export function OverlayPanel({ onClose, place = 'bottom', children }: PanelProps) {
  const { top } = useInsets()
  const bottom = useBottomInset()
  // not KeyboardAvoidingView, which misses a keyboard that was there before it
  const { covered, onLayout } = useCovered()
  if (place === 'full') return <Appear style={styles.fill}>{children}</Appear>
  const edge = { top: { paddingTop: top }, center: undefined, bottom: { paddingBottom: bottom } }[place]
  return (
    <>
      <Appear style={[styles.fill, styles.dim]}>
        {onClose && <Pressable aria-label="关闭" role="button" tabIndex={-1} onPress={onClose} style={styles.fill} />}
      </Appear>
      <View onLayout={onLayout} style={[styles.frame, styles[place], { paddingBottom: covered }]}>
        <Appear
          from={{ top: -80, center: 12, bottom: 80 }[place]}
          style={[styles.panel, styles[`${place}Panel`], edge]}
        >
          {place === 'center' ? (
            // a long text, or large letters, would push the buttons out of it; an iPhone would also drag a short one
            <ScrollView alwaysBounceVertical={false} keyboardShouldPersistTaps="handled" style={styles.content}>
              {children}
            </ScrollView>
          ) : (
            children
          )}
        </Appear>
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  fill: StyleSheet.absoluteFill,
  dim: { backgroundColor: colors.dim },
  frame: { flex: 1, alignItems: 'center', pointerEvents: 'box-none' },
  top: { justifyContent: 'flex-start' },
  center: { justifyContent: 'center' },
  bottom: { justifyContent: 'flex-end' },
  panel: { backgroundColor: colors.card, width: '100%', maxWidth: 640, maxHeight: '85%', overflow: 'hidden' },
  topPanel: { borderBottomLeftRadius: sizes.largeRadius, borderBottomRightRadius: sizes.largeRadius },
  content: { flexGrow: 0 },
  centerPanel: { borderRadius: sizes.largeRadius, width: '84%', maxWidth: 360 },
  bottomPanel: { borderTopLeftRadius: sizes.largeRadius, borderTopRightRadius: sizes.largeRadius },
})

import { use, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { Shield } from '../platform/Shield'
import { anotherTap } from '../platform/shieldProps'
import { useBottomInset } from './insets'
import { useIsShown } from './screenContext'
import { boxed, colors, column, pressed, sizes } from './theme'
import { SharedWork, useWork } from './useWork'

interface ButtonProps {
  title: string
  /** While the promise that it returns is open, further presses do nothing. */
  onPress: () => unknown
  disabled?: boolean
  tone?: 'primary' | 'danger' | 'plain'
  /** In place of the tone's own. */
  color?: string
}

export function Button({ title, onPress, disabled = false, tone = 'primary', color }: ButtonProps) {
  const bar = use(SharedWork)
  const own = useWork()
  const { busy, start } = bar ?? own
  return (
    <Pressable
      role="button"
      aria-busy={busy}
      disabled={disabled}
      onPress={() => void start(onPress)}
      style={state => [
        styles.button,
        styles[tone],
        color && { backgroundColor: color },
        bar && styles.share,
        pressed(state),
        // a colour of its own tells that itself
        (busy || (disabled && !color)) && styles.off,
      ]}
    >
      <Text {...(bar && boxed)} numberOfLines={1} style={[styles.title, titles[tone]]}>
        {title}
      </Text>
    </Pressable>
  )
}

/** The last child of a screen: its buttons share the lower edge while what stands above them scrolls. */
export function BottomBar({ children }: { children: ReactNode }) {
  const bottom = useBottomInset()
  const work = useWork()
  return (
    <Shield isTop={useIsShown()} lasts={anotherTap} style={[styles.bar, { paddingBottom: Math.max(bottom, 8) }]}>
      <View style={[column, styles.buttons]}>
        <SharedWork value={work}>{children}</SharedWork>
      </View>
    </Shield>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: sizes.touch,
    paddingHorizontal: sizes.gap,
    borderRadius: sizes.radius,
    alignItems: 'center',
    justifyContent: 'center',
  },
  primary: { backgroundColor: colors.blue },
  // what takes something away does not call louder than what goes on
  danger: { backgroundColor: colors.card, borderWidth: 1, borderColor: colors.red },
  plain: { backgroundColor: colors.card, borderWidth: 1, borderColor: colors.border },
  off: { opacity: 0.4 },
  title: { color: colors.card, fontSize: sizes.large, fontWeight: '600' },
  bar: {
    paddingTop: 8,
    backgroundColor: colors.card,
    borderTopWidth: sizes.hairline,
    borderColor: colors.line,
  },
  buttons: { flexDirection: 'row', gap: sizes.gap, paddingHorizontal: sizes.edge },
  // three with four characters each find room on the smallest phones
  share: { flex: 1, minHeight: 50, paddingHorizontal: 4 },
})

const titles = StyleSheet.create({
  primary: {},
  danger: { color: colors.red },
  plain: { color: colors.text, fontWeight: '400' },
})

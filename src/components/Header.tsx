import { useContext, useId, useLayoutEffect, useSyncExternalStore, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text } from 'react-native'
import { Icon, type IconName } from './Icon'
import { ScreenKey } from './screenContext'
import { useWork } from './useWork'
import { boxed, pressed, sizes } from './theme'

export interface HeaderOptions {
  /** Shown instead of the title of the route. */
  title?: string
  /** In place of the back button. */
  left?: ReactNode
  right?: ReactNode
  /** Fills the whole bar in place of title and buttons. */
  content?: ReactNode
  height?: number
}

// Per screen one layer for each of its components that calls useHeader, and their sum
const screens = new Map<string, { layers: Map<string, HeaderOptions>; sum: HeaderOptions }>()
const watchers = new Set<() => void>()

const setLayer = (screen: string, id: string, options?: HeaderOptions) => {
  const layers = screens.get(screen)?.layers ?? new Map<string, HeaderOptions>()
  if (options) layers.set(id, options)
  else layers.delete(id)
  if (layers.size) screens.set(screen, { layers, sum: Object.assign({}, ...layers.values()) })
  else screens.delete(screen)
  watchers.forEach(watcher => watcher())
}

const watch = (watcher: () => void) => {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

const nothing: HeaderOptions = {}

/** What the screen with this key has put into the header bar. */
export const useHeaderOf = (screen: string) => useSyncExternalStore(watch, () => screens.get(screen)?.sum ?? nothing)

/**
 * What this screen adds to the header bar, to be called in every render. What the row of the route
 * says about the left or right side stands above it.
 */
export function useHeader(options: HeaderOptions) {
  const screen = useContext(ScreenKey)
  const id = useId()
  useLayoutEffect(() => setLayer(screen, id, options))
  useLayoutEffect(() => () => setLayer(screen, id), [screen, id])
}

interface HeaderButtonProps {
  /** Without an icon the button shows its label. */
  icon?: IconName
  label: string
  onPress: () => unknown
}

export function HeaderButton({ icon, label, onPress }: HeaderButtonProps) {
  const { start } = useWork()
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => void start(onPress)}
      style={state => [styles.button, pressed(state)]}
    >
      {icon ? (
        <Icon name={icon} size={26} color="#fff" />
      ) : (
        <Text {...boxed} style={styles.text}>
          {label}
        </Text>
      )}
    </Pressable>
  )
}

/** For a screen whose way back is not to the one below it. */
export function BackButton({ narrow, onPress }: { narrow?: boolean; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="返回"
      onPress={onPress}
      style={state => [styles.back, narrow && styles.narrow, pressed(state)]}
    >
      <Icon name="chevron-left" size={30} color="#fff" />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minWidth: sizes.touch,
    height: 50,
    paddingHorizontal: sizes.edge,
    alignItems: 'flex-end',
    justifyContent: 'center',
  },
  text: { color: '#fff', fontSize: sizes.large },
  back: { width: 62, height: 50, paddingLeft: 12, justifyContent: 'center' },
  narrow: { width: 48 },
})

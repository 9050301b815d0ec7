import { PixelRatio, Platform } from 'react-native'

/** The one look of the app. */
export const colors = {
  blue: '#1890ff',
  red: '#f5222d',
  orange: '#fa8c16',
  green: '#52c41a',
  text: '#1f1f1f',
  label: '#595959',
  faint: '#8c8c8c',
  line: '#e8e8e8',
  /** Around what can be filled in or pressed. */
  border: '#c8c8c8',
  page: '#f0f2f5',
  card: '#ffffff',
  dim: 'rgba(0, 0, 0, 0.45)',
} as const

export const sizes = {
  text: 15,
  small: 13,
  title: 18,
  /** The smallest side of anything that a thumb has to hit. */
  touch: 44,
  gap: 12,
  /** What a screen takes of a wide window at most: its lines stay short enough to read. */
  column: 960,
  radius: 8,
  hairline: 1 / PixelRatio.get(),
} as const

/** How everything that can be pressed answers the thumb. */
export const pressed = (state: { pressed: boolean }) => (state.pressed ? { opacity: 0.6 } : undefined)

/** Browsers draw a ring around the field that is typed in, where the caret says enough. Phones know no such style. */
export const withoutRing = (Platform.OS === 'web' ? { outlineStyle: 'none' } : {}) as object

import { PixelRatio, Platform, useWindowDimensions } from 'react-native'

/** The one look of the app. Texts stand out enough to be read in the bright light of a hall. */
export const colors = {
  blue: '#1890ff',
  /** Blue words are thin and need a deeper tone. */
  link: '#096dd9',
  red: '#f5222d',
  orange: '#fa8c16',
  green: '#52c41a',
  text: '#1f1f1f',
  label: '#595959',
  faint: '#737373',
  line: '#e8e8e8',
  /** Around what can be filled in or pressed. */
  border: '#a6a6a6',
  page: '#f0f2f5',
  card: '#ffffff',
  dim: 'rgba(0, 0, 0, 0.45)',
} as const

export const sizes = {
  /** Texts: what explains, what stands beside the text, the text itself, what leads on, what heads a page. */
  tiny: 12,
  small: 13,
  text: 15,
  large: 16,
  title: 18,
  /** The smallest side of anything that a thumb has to hit. */
  touch: 44,
  /** Between the side of the screen and whatever stands on it. */
  edge: 15,
  gap: 12,
  /** What a screen takes of a wide window at most: its lines stay short enough to read. */
  column: 840,
  /** Corners: of pictures and marks, of cards and buttons, of what lies above the screen. */
  smallRadius: 5,
  radius: 8,
  largeRadius: 12,
  hairline: 1 / PixelRatio.get(),
} as const

/** Holds what a screen shows in the middle of a wide window, while its bars go on to the sides. */
export const column = { width: '100%', maxWidth: sizes.column, alignSelf: 'center' } as const

/** One record, call or figure among others. */
export const card = {
  marginTop: 10,
  marginHorizontal: sizes.edge,
  padding: sizes.gap,
  borderRadius: sizes.radius,
  backgroundColor: colors.card,
} as const

/** A text in a box of fixed height grows with the phone's own text size only as far as it has room. */
export const boxed = { maxFontSizeMultiplier: 1.3 } as const

/** How many times its size such a text has by now: a width that was made for it grows as much. */
export const useGrowth = () => Math.min(useWindowDimensions().fontScale, boxed.maxFontSizeMultiplier)

/** How everything that can be pressed answers the thumb. */
export const pressed = (state: { pressed: boolean }) => (state.pressed ? { opacity: 0.6 } : undefined)

/**
 * Browsers draw a ring around the field that is typed in, where the caret says enough, and set its text lower
 * than the label beside it. Phones do neither. Dots tell that a long text or number goes on, as on an iPhone.
 */
export const typed = (
  Platform.OS === 'web'
    ? {
        outlineStyle: 'none',
        lineHeight: 20,
        textOverflow: 'ellipsis',
        // the browser of an iPhone zooms into fields with smaller letters
        ...(globalThis.CSS?.supports?.('-webkit-touch-callout', 'none') && { fontSize: 16 }),
      }
    : {}
) as object

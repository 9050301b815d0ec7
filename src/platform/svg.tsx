import type { ComponentProps } from 'react'
import { Path as AnyPath } from 'react-native-svg'

export { Circle, Defs, G, Line, LinearGradient, Rect, Stop, Svg, Text as SvgText } from 'react-native-svg'

/** Nothing for a figure that could not be computed: Android would end the app. */
export const Path = (props: ComponentProps<typeof AnyPath>) =>
  /NaN|Infinity/.test(props.d ?? '') ? null : <AnyPath {...props} />

import type { SVGProps } from 'react'
import type * as native from 'react-native-svg'

const tag = <T extends keyof typeof native>(name: string) => name as unknown as (typeof native)[T]

/** A browser draws the very elements that the phone's library copies. */
export const Circle = tag<'Circle'>('circle')
export const Defs = tag<'Defs'>('defs')
export const G = tag<'G'>('g')
export const Line = tag<'Line'>('line')
export const LinearGradient = tag<'LinearGradient'>('linearGradient')
export const Path = tag<'Path'>('path')
export const Rect = tag<'Rect'>('rect')
export const Stop = tag<'Stop'>('stop')
export const SvgText = tag<'Text'>('text')

const style = {
  display: 'block',
  // as in the texts around the drawing
  fontFamily: '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif',
}

export const Svg = (props: SVGProps<SVGSVGElement>) => <svg {...props} style={style} />

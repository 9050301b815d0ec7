import { Path, Svg } from '../platform/svg'
import { glyphs, type GlyphName } from './glyphs'

interface GlyphProps {
  name: GlyphName
  size: number
  color: string
  strokeWidth?: number
}

export const Glyph = ({ name, size, color, strokeWidth = 1.75 }: GlyphProps) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
    <Path
      d={glyphs[name]}
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
)

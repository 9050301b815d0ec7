import { Circle, G, Path, Svg } from '../platform/svg'
import { colors } from './theme'

/** The app's mark, as it stands there while the app starts. */
export const Logo = ({ size }: { size: number }) => (
  <Svg width={size} height={size}>
    <G transform={`translate(${size / 2},${size / 2}) scale(${size / 640})`}>
      <Path d="M270 5A270 270 0 1 1 -5 -270" fill="none" stroke={colors.blue} strokeWidth={92} strokeLinecap="round" />
      <Circle cx={191} cy={-191} r={62} fill="#ffc53d" />
    </G>
  </Svg>
)

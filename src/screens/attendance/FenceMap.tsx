import { useWindowDimensions } from 'react-native'
import { sizes } from '../../components/theme'
import type { Place } from '../../platform/placeTypes'
import { mapCredit, mapTiles } from '../../services/settings'
import { bd09ToGcj02, toStored } from './coordinates'
import Map from './Map'

interface FenceMapProps {
  fence: Place & { radius: number }
  /** Is marked, and stands in the middle. */
  place?: Place
  title: string
  onMove?: (place: Place) => void
}

const toMap = (place: Place): [number, number] => {
  const { latitude, longitude } = bd09ToGcj02(place)
  return [latitude, longitude]
}

/** Where one may punch. All places are those that the backend stores, in BD-09. */
export function FenceMap({ fence, place, title, onMove }: FenceMapProps) {
  const { width, height } = useWindowDimensions()
  // square on an upright phone; elsewhere what belongs to it stays in sight
  const size = Math.round(Math.min(width, sizes.column, 0.6 * height))
  return (
    <Map
      height={size}
      fence={{ center: toMap(fence), radius: fence.radius }}
      place={place && toMap(place)}
      title={title}
      tiles={mapTiles}
      credit={mapCredit}
      onTap={async (latitude, longitude) => onMove?.(toStored({ latitude, longitude }))}
      dom={{ style: { height: size }, scrollEnabled: false }}
    />
  )
}

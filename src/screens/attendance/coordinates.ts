import type { Place } from '../../platform/placeTypes'
import { gcj02ToBd09 } from '../../services/common'

// Three systems meet here. Punch places are stored in BD-09, phones measure in WGS-84, and the maps of China are drawn
// in GCJ-02, which lies up to 700 metres beside it.

const radian = Math.PI / 180
const [earth, eccentricity] = [6378245, 0.006693421622965943]

const isInChina = ({ latitude, longitude }: Place) =>
  longitude > 73.66 && longitude < 135.05 && latitude > 3.86 && latitude < 53.55

/** The waves in which the official shift runs over the country, in metres. */
const waves = (value: number, ...lengths: [share: number, half: number][]) =>
  lengths.reduce((sum, [share, half]) => sum + share * Math.sin((value * Math.PI) / half), 0)

export const wgs84ToGcj02 = (point: Place): Place => {
  const { latitude, longitude } = point
  // it is defined for China alone
  if (!isInChina(point)) return point
  const [x, y] = [longitude - 105, latitude - 35]
  const both = (2 / 3) * waves(x, [20, 1 / 6], [20, 1 / 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    both +
    (2 / 3) * waves(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    both +
    (2 / 3) * waves(x, [20, 1], [40, 3], [150, 12], [300, 30])
  const flattening = 1 - eccentricity * Math.sin(latitude * radian) ** 2
  return {
    latitude: latitude + north / radian / ((earth * (1 - eccentricity)) / flattening ** 1.5),
    longitude: longitude + east / radian / ((earth / Math.sqrt(flattening)) * Math.cos(latitude * radian)),
  }
}

/** To the nearest ten centimetres: no phone measures finer. */
const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6

/** A place on the map as it is stored. */
export const toStored = ({ latitude, longitude }: Place): Place => {
  const stored = gcj02ToBd09(latitude, longitude)
  return { latitude: round(stored.latitude), longitude: round(stored.longitude) }
}

export const wgs84ToBd09 = (point: Place) => toStored(wgs84ToGcj02(point))

export const bd09ToGcj02 = ({ latitude, longitude }: Place): Place => {
  const [x, y, wave] = [longitude - 0.0065, latitude - 0.006, (Math.PI * 3000) / 180]
  const distance = Math.hypot(x, y) - 0.00002 * Math.sin(y * wave)
  const angle = Math.atan2(y, x) - 0.000003 * Math.cos(x * wave)
  return { latitude: distance * Math.sin(angle), longitude: distance * Math.cos(angle) }
}

import { Location, LocationAccuracy, LocationProfile } from 'expo-location/next'
import { Platform } from 'react-native'
import type { Place, ReadPlace } from './placeTypes'

// balanced ones measure by streets, not by gates
const options = { profile: LocationProfile.OTHER_NAVIGATION, timeout: 20 }

/** Clocks differ a little from that of the satellites. */
const maxAge = 60_000

export const readPlace: ReadPlace = async (asks = true) => {
  try {
    const { granted, accuracy } = await (asks
      ? Location.requestForegroundPermissions()
      : Location.getForegroundPermissions())
    if (!granted) return 'refused'
    if (accuracy === LocationAccuracy.REDUCED) return 'vague'
    // an iPhone tells its user by itself
    if (asks && Platform.OS === 'android') await Location.enableLocationServices()
    const position = await Location.getPosition(options)
    // who gets no new place in time is told the last one, where somebody may have left long ago
    if (position && Date.now() - position.timestamp < maxAge) return position.coordinates
  } catch (error) {
    console.warn('Place:', error)
  }
  return 'missing'
}

/** What the phone's own maps call a place. */
export const readAddress = async (place: Place) => {
  try {
    const [found] = await Location.reverseGeocode(place)
    return found?.formattedAddress ?? undefined
  } catch (error) {
    console.warn('Address:', error)
  }
}

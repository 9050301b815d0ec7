import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
  reverseGeocodeAsync,
} from 'expo-location'
import type { Place, ReadPlace } from './placeTypes'

const patience = 20_000

export const readPlace: ReadPlace = async (asks = true) => {
  const { granted } = await (asks ? requestForegroundPermissionsAsync() : getForegroundPermissionsAsync())
  if (!granted) return 'refused'
  try {
    // inside a hall there may never be an answer
    const late = new Promise<undefined>(resolve => setTimeout(resolve, patience))
    const position = await Promise.race([getCurrentPositionAsync({ accuracy: Accuracy.High }), late])
    return position?.coords ?? 'missing'
  } catch (error) {
    console.warn('Place:', error)
    return 'missing'
  }
}

/** What the phone's own maps call a place. */
export const readAddress = async (place: Place) => {
  try {
    const [found] = await reverseGeocodeAsync(place)
    if (!found) return undefined
    const { formattedAddress, city, district, street, streetNumber, name } = found
    return formattedAddress || [...new Set([city, district, street, streetNumber, name])].filter(Boolean).join('')
  } catch (error) {
    console.warn('Address:', error)
  }
}

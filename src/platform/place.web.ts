import type { Place, ReadPlace } from './placeTypes'

export const readPlace: ReadPlace = () =>
  new Promise(resolve => {
    // an old reading would let somebody punch who has left long ago
    const options = { enableHighAccuracy: true, maximumAge: 0, timeout: 20_000 }
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      error => resolve(!isSecureContext ? 'unsafe' : error.code === error.PERMISSION_DENIED ? 'refused' : 'missing'),
      options,
    )
  })

/** Browsers know no addresses. */
export const readAddress: (place: Place) => Promise<string | undefined> = async () => undefined

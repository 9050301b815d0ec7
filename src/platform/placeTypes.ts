/** Degrees as satellites measure them, in WGS-84. */
export interface Place {
  latitude: number
  longitude: number
}

/** The user did not allow it, or the phone cannot tell. */
export type PlaceProblem = 'refused' | 'missing'

export type ReadPlace = () => Promise<Place | PlaceProblem>

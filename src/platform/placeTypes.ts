/** Degrees as satellites measure them, in WGS-84. */
export interface Place {
  latitude: number
  longitude: number
}

/** The user did not allow it, or only the part of the town; a browser keeps it from a page without HTTPS; or nobody knows. */
export type PlaceProblem = 'refused' | 'vague' | 'unsafe' | 'missing'

/** Where the phone is now. Asks the user to allow it, unless `asks` is false. */
export type ReadPlace = (asks?: boolean) => Promise<Place | PlaceProblem>

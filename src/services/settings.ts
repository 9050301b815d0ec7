import { Platform } from 'react-native'

/** The settings of the build; the README lists them all. */
const given = {
  EXPO_PUBLIC_BASE_URL: process.env.EXPO_PUBLIC_BASE_URL,
  EXPO_PUBLIC_CLIENT_CREDENTIAL: process.env.EXPO_PUBLIC_CLIENT_CREDENTIAL,
  EXPO_PUBLIC_BUCKET: process.env.EXPO_PUBLIC_BUCKET,
  EXPO_PUBLIC_REGION_ENDPOINT: process.env.EXPO_PUBLIC_REGION_ENDPOINT,
  EXPO_PUBLIC_URL_CDN: process.env.EXPO_PUBLIC_URL_CDN,
}

/** A build without any settings belongs to the stand-in backend. One for a real backend never gets its values. */
const isForStandIn = !Object.values(given).some(Boolean)
const standIn = (value: string) => (isForStandIn ? value : '')

const withoutSlash = (address = '') => address.replace(/\/+$/, '')

/** Empty in a browser that got the app from the backend itself. */
export const baseUrl = withoutSlash(given.EXPO_PUBLIC_BASE_URL)

/** "Basic " and the Base64 text by which the app shows the token endpoint which client it is. */
export const clientCredential = given.EXPO_PUBLIC_CLIENT_CREDENTIAL || standIn('Basic b3J2YW5lOmRldmVsb3BtZW50')

export const bucket = given.EXPO_PUBLIC_BUCKET || standIn('bucket')
export const regionEndpoint = withoutSlash(given.EXPO_PUBLIC_REGION_ENDPOINT) || standIn(globalThis.location?.origin)

/** The bucket's public address, put before the key of a stored picture. */
export const urlCdn = given.EXPO_PUBLIC_URL_CDN ? `${withoutSlash(given.EXPO_PUBLIC_URL_CDN)}/` : standIn('/bucket/')

/** The address of a map's pictures, with {z}, {x} and {y}, in GCJ-02 as maps of China are. Without it places stand on a plain ground. */
export const mapTiles = process.env.EXPO_PUBLIC_MAP_TILES || ''
/** What the owner of that map wants to be read on it. */
export const mapCredit = process.env.EXPO_PUBLIC_MAP_CREDIT || ''

const isNeeded = (name: string) => Platform.OS !== 'web' || !(isForStandIn || name === 'EXPO_PUBLIC_BASE_URL')

export const missingSettings = Object.entries(given).flatMap(([name, value]) =>
  !value && isNeeded(name) ? [name] : [],
)

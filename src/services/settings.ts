import { Platform } from 'react-native'

/** The settings of the build; the README lists them all. What is not set fits the stand-in backend. */

/** Empty in the browser: the backend then answers at the page's own origin. */
export const baseUrl = process.env.EXPO_PUBLIC_BASE_URL ?? ''

/** "Basic " and the Base64 text by which the app shows the token endpoint which client it is. */
export const clientCredential = process.env.EXPO_PUBLIC_CLIENT_CREDENTIAL ?? 'Basic b3J2YW5lOmRldmVsb3BtZW50'

export const bucket = process.env.EXPO_PUBLIC_BUCKET ?? 'bucket'
export const regionEndpoint = process.env.EXPO_PUBLIC_REGION_ENDPOINT ?? baseUrl

/** The bucket's public address, put before the key of a stored picture. */
export const urlCdn = process.env.EXPO_PUBLIC_URL_CDN ?? `${baseUrl}/bucket/`

const given = {
  EXPO_PUBLIC_BASE_URL: process.env.EXPO_PUBLIC_BASE_URL,
  EXPO_PUBLIC_CLIENT_CREDENTIAL: process.env.EXPO_PUBLIC_CLIENT_CREDENTIAL,
  EXPO_PUBLIC_BUCKET: process.env.EXPO_PUBLIC_BUCKET,
  EXPO_PUBLIC_REGION_ENDPOINT: process.env.EXPO_PUBLIC_REGION_ENDPOINT,
  EXPO_PUBLIC_URL_CDN: process.env.EXPO_PUBLIC_URL_CDN,
}

/** Only a browser may go without: it can ask where it got the app from. */
export const missingSettings =
  Platform.OS === 'web' && !baseUrl
    ? []
    : Object.entries(given).flatMap(([name, value]) => (value === undefined ? [name] : []))

/** The settings of the build; the README lists them all. What is not set fits the stand-in backend. */

/** Empty in the browser: the backend then answers at the page's own origin. */
export const baseUrl = process.env.EXPO_PUBLIC_BASE_URL ?? ''

/** "Basic " and the Base64 text by which the app shows the token endpoint which client it is. */
export const clientCredential = process.env.EXPO_PUBLIC_CLIENT_CREDENTIAL ?? 'Basic b3J2YW5lOmRldmVsb3BtZW50'

export const bucket = process.env.EXPO_PUBLIC_BUCKET ?? 'bucket'
export const regionEndpoint = process.env.EXPO_PUBLIC_REGION_ENDPOINT ?? baseUrl

/** The bucket's public address, put before the key of a stored picture. */
export const urlCdn = process.env.EXPO_PUBLIC_URL_CDN ?? `${baseUrl}/bucket/`

/** The settings of the build; the README lists them all. */
export const baseUrl = process.env.EXPO_PUBLIC_BASE_URL ?? ''

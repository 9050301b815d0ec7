import { Platform } from 'react-native'

const names = ['BASE_URL', 'CLIENT_CREDENTIAL', 'BUCKET', 'REGION_ENDPOINT', 'URL_CDN'].map(
  name => `EXPO_PUBLIC_${name}`,
)
const [address, credential, ...others] = names

/** The settings as a build with these values has them. */
const build = (os: typeof Platform.OS, values: Record<string, string>) => {
  jest.replaceProperty(process, 'env', { ...process.env, ...values })
  let settings: typeof import('../../src/services/settings') | undefined
  jest.isolateModules(() => {
    require('react-native').Platform.OS = os
    settings = require('../../src/services/settings')
  })
  return settings!
}
afterEach(() => void jest.restoreAllMocks())

test.each<[typeof Platform.OS, Record<string, string>, string[]]>([
  ['web', {}, []],
  ['android', {}, names],
  ['web', { [credential]: 'Basic x' }, others],
  ['android', { [address]: 'https://plant.example', [credential]: '' }, [credential, ...others]],
  ['ios', Object.fromEntries(names.map(name => [name, 'x'])), []],
])('a build for %s with %j lacks %j', (os, values, missing) =>
  expect(build(os, values).missingSettings).toEqual(missing),
)

test('a build for a real backend never uses what belongs to the stand-in', () => {
  const { baseUrl, missingSettings: _, ...rest } = build('android', { [address]: 'https://plant.example' })
  expect(baseUrl).toBe('https://plant.example')
  expect(Object.values(rest).filter(Boolean)).toEqual([])
})

test('addresses are taken with and without a slash at their end', () => {
  const spelled = (end: string) =>
    build('web', Object.fromEntries(names.map(name => [name, `https://plant.example${end}`])))
  const { baseUrl, regionEndpoint, urlCdn } = spelled('/')
  expect([baseUrl, regionEndpoint, urlCdn]).toEqual([
    'https://plant.example',
    'https://plant.example',
    'https://plant.example/',
  ])
  expect(spelled('').urlCdn).toBe(urlCdn)
})

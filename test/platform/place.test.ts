import { Platform } from 'react-native'
import { readPlace } from '../../src/platform/place'

const gate = { latitude: 30.7491, longitude: 120.7497 }
const mockPhone = {
  requestForegroundPermissions: jest.fn(),
  getForegroundPermissions: jest.fn(),
  enableLocationServices: jest.fn(),
  getPosition: jest.fn(),
}
jest.mock('expo-location/next', () => ({
  get Location() {
    return mockPhone
  },
  LocationAccuracy: { REDUCED: 'reduced' },
  LocationProfile: {},
}))

const minutesAgo = (minutes: number) => ({ coordinates: gate, timestamp: Date.now() - minutes * 60_000 })

test.each([
  ['where somebody stands', { granted: true, accuracy: 'full' }, minutesAgo(0), gate],
  ['not where he last was', { granted: true, accuracy: 'full' }, minutesAgo(5), 'missing'],
  ['nothing inside a hall', { granted: true, accuracy: 'full' }, null, 'missing'],
  ['no part of the town for a place', { granted: true, accuracy: 'reduced' }, minutesAgo(0), 'vague'],
  ['nothing against his will', { granted: false, accuracy: 'notGranted' }, minutesAgo(0), 'refused'],
])('a phone tells %s', async (_, permissions, position, expected) => {
  mockPhone.getForegroundPermissions.mockResolvedValue(permissions)
  mockPhone.getPosition.mockResolvedValue(position)
  expect(await readPlace(false)).toEqual(expected)
})

test('an Android phone asks once to switch the location on', async () => {
  jest.replaceProperty(Platform, 'OS', 'android')
  mockPhone.requestForegroundPermissions.mockResolvedValue({ granted: true, accuracy: 'full' })
  mockPhone.getForegroundPermissions.mockResolvedValue({ granted: true, accuracy: 'full' })
  mockPhone.enableLocationServices.mockResolvedValue(false)
  mockPhone.getPosition.mockResolvedValue(null)
  expect([await readPlace(), await readPlace(false), await readPlace(false)]).toEqual(Array(3).fill('missing'))
  expect(mockPhone.enableLocationServices).toHaveBeenCalledTimes(1)
  jest.restoreAllMocks()
})

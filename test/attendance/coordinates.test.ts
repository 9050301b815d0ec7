/*
 * Pins the conversions between measured places, punch places and Chinese maps to fixed points, so
 * that a changed formula shows up.
 */
import type { Place } from '../../src/platform/placeTypes'
import { bd09ToGcj02, wgs84ToBd09, wgs84ToGcj02 } from '../../src/screens/attendance/coordinates'

const at = (longitude: number, latitude: number) => ({ longitude, latitude })

test.each<[string, (point: Place) => Place, Place, Place]>([
  ['a measured place on a Chinese map', wgs84ToGcj02, at(116.404, 39.915), at(116.410244, 39.916404)],
  ['a punch place on a Chinese map', bd09ToGcj02, at(116.404, 39.915), at(116.397627, 39.908657)],
  ['outside China nothing is shifted', wgs84ToGcj02, at(13.405, 52.52), at(13.405, 52.52)],
])('%s', (_, convert, from, to) => {
  // Five decimals allow an error below 0.000005 degrees, about half a metre.
  expect(convert(from).longitude).toBeCloseTo(to.longitude, 5)
  expect(convert(from).latitude).toBeCloseTo(to.latitude, 5)
})

test('a place comes back from the map to where it was', () => {
  const gate = at(120.7606, 30.7527)
  // The way back ends in GCJ-02, so the result is compared with the direct conversion and not with
  // the raw gate.
  const back = bd09ToGcj02(wgs84ToBd09(gate))
  expect(back.longitude).toBeCloseTo(wgs84ToGcj02(gate).longitude, 5)
  expect(back.latitude).toBeCloseTo(wgs84ToGcj02(gate).latitude, 5)
})

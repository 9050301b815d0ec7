'use dom'
import L from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { useEffect, useRef } from 'react'

type LatLng = [latitude: number, longitude: number]

interface MapProps {
  /** Its height in points; it is as wide as its place. */
  height: number
  fence?: { center: LatLng; radius: number }
  /** Stands in the middle, under the mark. */
  place?: LatLng
  title: string
  tiles: string
  credit: string
  onTap?: (latitude: number, longitude: number) => Promise<void>
  /** For the web view. */
  dom?: { style: { height: number }; scrollEnabled: boolean }
}

const mark =
  '<div style="width:18px;height:18px;border-radius:9px;background:#f5222d;border:3px solid #fff;box-shadow:0 1px 4px #0008"></div>'
const closest = 18

/** A page of its own, which a phone shows in a web view: what it takes and gives crosses a bridge. */
export default function Map({ height, fence, place, title, tiles, credit, onTap }: MapProps) {
  const box = useRef<HTMLDivElement>(null)
  const drawn = useRef<{ map: L.Map; shapes: L.LayerGroup }>(null)
  const tap = useRef(onTap)
  useEffect(() => {
    tap.current = onTap
  })

  useEffect(() => {
    const map = L.map(box.current!, {
      zoomControl: false,
      scrollWheelZoom: false,
      attributionControl: !!credit,
      maxZoom: closest,
    })
    map.attributionControl?.setPrefix(false)
    if (tiles) L.tileLayer(tiles, { maxZoom: closest, attribution: credit }).addTo(map)
    L.control.zoom({ zoomInTitle: '放大', zoomOutTitle: '缩小' }).addTo(map)
    L.control.scale({ imperial: false }).addTo(map)
    map.on('click', ({ latlng }) => void tap.current?.(latlng.lat, latlng.lng))
    drawn.current = { map, shapes: L.layerGroup().addTo(map) }
    return () => void map.remove()
  }, [tiles, credit])

  const [latitude, longitude] = place ?? fence?.center ?? []
  const [fenceLatitude, fenceLongitude] = fence?.center ?? []
  const radius = fence?.radius
  const isPlaced = !!place
  // how near the map is belongs to the user, until there is something else to be seen
  useEffect(() => {
    const { map } = drawn.current!
    if (latitude === undefined || longitude === undefined) return
    const center = L.latLng(latitude, longitude)
    const reach = fenceLatitude === undefined ? 0 : center.distanceTo([fenceLatitude, fenceLongitude!]) + (radius ?? 0)
    map.setView(center, Math.min(closest, map.getBoundsZoom(center.toBounds(2 * reach + 1))), { animate: false })
    // oxlint-disable-next-line react/exhaustive-deps
  }, [radius, isPlaced])
  useEffect(() => {
    const { map, shapes } = drawn.current!
    shapes.clearLayers()
    if (fenceLatitude !== undefined && radius)
      L.circle([fenceLatitude, fenceLongitude!], {
        radius,
        stroke: false,
        fillColor: '#1890ff',
        fillOpacity: 0.3,
      }).addTo(shapes)
    if (latitude === undefined || longitude === undefined) return
    map.panTo([latitude, longitude], { animate: false })
    if (!isPlaced) return
    const icon = L.divIcon({ className: '', html: mark, iconSize: [24, 24] })
    L.marker([latitude, longitude], { icon, title, interactive: false, keyboard: false }).addTo(shapes)
  }, [latitude, longitude, fenceLatitude, fenceLongitude, radius, isPlaced, title])

  // its own layers must not rise above the dialogs of the app
  return <div ref={box} style={{ width: '100%', height, background: '#e6ebf0', isolation: 'isolate' }} />
}

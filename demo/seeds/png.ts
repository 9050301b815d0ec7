/*
 * Draws pictures in code and encodes them as PNG. A shape is a function that tells how far a point
 * lies from its edge; for every pixel each layer is asked in turn and its colour mixed in by that
 * distance, so a later layer covers an earlier one. The rows are then compressed and framed as
 * chunks.
 */
import { crc32, deflateSync } from 'node:zlib'

type Colour = [red: number, green: number, blue: number]
/** How far a point lies outside of a shape; below zero within it. */
type Shape = (x: number, y: number) => number

// several times faster than Math.hypot
const length = (x: number, y: number) => Math.sqrt(x * x + y * y)

export const circle =
  (cx: number, cy: number, radius: number): Shape =>
  (x, y) =>
    length(x - cx, y - cy) - radius

export const ring =
  (cx: number, cy: number, radius: number, thick: number): Shape =>
  (x, y) =>
    Math.abs(length(x - cx, y - cy) - radius) - thick / 2

/** A box with its middle, its size, rounded corners and a turn in degrees. */
export const box = (cx: number, cy: number, width: number, height: number, round = 0, turn = 0): Shape => {
  // The point is turned back by the angle, so that the sums can treat the box as upright.
  const cos = Math.cos((turn * Math.PI) / 180)
  const sin = Math.sin((turn * Math.PI) / 180)
  return (x, y) => {
    // Each half size shrinks by the rounding, which is taken off the distance again at the end;
    // that rounds the corners.
    const dx = Math.abs((x - cx) * cos + (y - cy) * sin) - width / 2 + round
    const dy = Math.abs((y - cy) * cos - (x - cx) * sin) - height / 2 + round
    return length(Math.max(dx, 0), Math.max(dy, 0)) + Math.min(Math.max(dx, dy), 0) - round
  }
}

const chunk = (name: string, data: Buffer) => {
  const body = Buffer.concat([Buffer.from(name), data])
  const frame = Buffer.alloc(8)
  // The length counts the data alone, while the checksum covers the name as well.
  frame.writeUInt32BE(data.length)
  frame.writeUInt32BE(crc32(body), 4)
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)])
}

export type Layer = [Shape, colour: string]

const colourOf = (hex: string): Colour => [1, 3, 5].map(at => parseInt(hex.slice(at, at + 2), 16)) as Colour

/** Paints the layers over each other on a background that gets darker towards the bottom. */
export const png = (width: number, height: number, background: string, layers: Layer[]) => {
  const ground = colourOf(background)
  const painted = layers.map(([shape, colour]) => ({ shape, colour: colourOf(colour) }))
  const pixels = Buffer.alloc(height * (1 + width * 3))
  let at = 0
  for (let y = 0; y < height; y++) {
    const shade = 1 - (0.14 * y) / height
    // Each row begins with a filter byte; alloc has left it 0, which means no filter.
    at++
    for (let x = 0; x < width; x++) {
      let red = ground[0] * shade
      let green = ground[1] * shade
      let blue = ground[2] * shade
      for (const { shape, colour } of painted) {
        // Full from half a pixel inside, half on the edge, nothing from half a pixel outside: this
        // smooths the edges.
        const cover = Math.min(1, 0.5 - shape(x, y))
        if (cover <= 0) continue
        red += (colour[0] - red) * cover
        green += (colour[1] - green) * cover
        blue += (colour[2] - blue) * cover
      }
      pixels[at++] = red
      pixels[at++] = green
      pixels[at++] = blue
    }
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width)
  header.writeUInt32BE(height, 4)
  // Eight bits per channel and colour type 2, which is RGB; the last three bytes stay 0, for
  // deflate, the standard filters and no interlacing.
  header.set([8, 2], 8)
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

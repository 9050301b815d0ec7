import { writeFileSync } from 'node:fs'
import { encode } from 'uqr'

export const frame = { width: 640, height: 480 }
const { width, height } = frame

/** Writes a video that Chromium plays as its camera: a photo, or a grey wall with the code of a text on it. */
export const film = (file: string, shown?: string | Buffer) => {
  const picture = typeof shown === 'object' ? shown : Buffer.alloc(width * height, 200)
  if (typeof shown === 'string') {
    const code = encode(shown, { border: 4 })
    const dot = Math.floor(440 / code.size)
    const left = (width - code.size * dot) >> 1
    const top = (height - code.size * dot) >> 1
    for (let y = 0; y < code.size * dot; y++)
      for (let x = 0; x < code.size * dot; x++) {
        const dark = code.data[Math.floor(y / dot)][Math.floor(x / dot)]
        picture[(top + y) * width + left + x] = dark ? 16 : 235
      }
  }
  const image = Buffer.concat([Buffer.from('FRAME\n'), picture, Buffer.alloc((width * height) / 2, 128)])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F15:1 Ip A1:1 C420jpeg\n`)
  writeFileSync(file, Buffer.concat([header, ...Array<Buffer>(15).fill(image)]))
}

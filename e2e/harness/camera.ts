import { writeFileSync } from 'node:fs'
import { encode } from 'uqr'

const width = 640
const height = 480

/** Writes a video that Chromium plays as its camera: a grey wall, on it the code when there is a text. */
export const film = (file: string, text?: string) => {
  const picture = Buffer.alloc(width * height, 200)
  if (text) {
    const code = encode(text, { border: 4 })
    const dot = Math.floor(440 / code.size)
    const left = (width - code.size * dot) >> 1
    const top = (height - code.size * dot) >> 1
    for (let y = 0; y < code.size * dot; y++)
      for (let x = 0; x < code.size * dot; x++) {
        const dark = code.data[Math.floor(y / dot)][Math.floor(x / dot)]
        picture[(top + y) * width + left + x] = dark ? 16 : 235
      }
  }
  const frame = Buffer.concat([Buffer.from('FRAME\n'), picture, Buffer.alloc((width * height) / 2, 128)])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F15:1 Ip A1:1 C420jpeg\n`)
  writeFileSync(file, Buffer.concat([header, ...Array<Buffer>(15).fill(frame)]))
}

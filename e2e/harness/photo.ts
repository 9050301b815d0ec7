import type { Page } from 'playwright-core'
import { frame } from './camera.ts'

/** What another phone's camera sees of this screen: the brightness of every dot of its picture. */
export const photograph = async (page: Page) => {
  const screen = await page.screenshot({ animations: 'disabled' })
  const dots = await page.evaluate(
    async ([source, { width, height }]) => {
      const picture = await createImageBitmap(await (await fetch(source)).blob())
      const scale = Math.min(width / picture.width, height / picture.height)
      const canvas = new OffscreenCanvas(width, height).getContext('2d')!
      const size = [picture.width * scale, picture.height * scale] as const
      canvas.drawImage(picture, (width - size[0]) / 2, (height - size[1]) / 2, ...size)
      const { data } = canvas.getImageData(0, 0, width, height)
      const grey = (dot: number) => 0.3 * data[dot] + 0.6 * data[dot + 1] + 0.1 * data[dot + 2]
      return Array.from({ length: width * height }, (_, index) => Math.round(grey(index * 4)))
    },
    [`data:image/png;base64,${screen.toString('base64')}`, frame] as const,
  )
  return Buffer.from(dots)
}

import type { ScrollViewInstance } from 'react-native'

const slack = 5

/** Lets a mouse drag a sideways scrolling view as a finger does. Returns what ends it. */
export const dragWithMouse = (view: ScrollViewInstance): (() => void) | undefined => {
  const scroller = view.getScrollableNode() as unknown as HTMLElement
  let from = 0
  let start = 0

  const move = ({ clientX }: MouseEvent) => {
    scroller.scrollLeft = start + from - clientX
    getSelection()?.removeAllRanges()
  }
  const up = ({ clientX }: MouseEvent) => {
    window.removeEventListener('mousemove', move)
    if (Math.abs(clientX - from) < slack) return
    // the chart under the mouse was dragged, not clicked
    const swallow = (event: MouseEvent) => event.stopPropagation()
    window.addEventListener('click', swallow, { capture: true, once: true })
    setTimeout(() => window.removeEventListener('click', swallow, { capture: true }))
  }
  const down = ({ button, clientX }: MouseEvent) => {
    if (button !== 0) return
    from = clientX
    start = scroller.scrollLeft
    window.addEventListener('mousemove', move)
    window.addEventListener('mouseup', up, { once: true })
  }

  scroller.addEventListener('mousedown', down)
  return () => {
    scroller.removeEventListener('mousedown', down)
    window.removeEventListener('mousemove', move)
    window.removeEventListener('mouseup', up)
  }
}

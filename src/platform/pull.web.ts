/** How far a list has to be pulled down before it loads again. */
export const threshold = 60
const slack = 8

const atTop = (target: EventTarget | null, scroller: HTMLElement) => {
  for (let view = target as HTMLElement | null; view; view = view.parentElement) {
    if (view.scrollTop > 0 || view.matches('input, textarea')) return false
    if (view === scroller) return true
  }
  return false
}

/** Follows finger and mouse on a scrolling view; `refresh` runs when they let go far enough down. */
export const followPull = (scroller: HTMLElement, show: (pull: number) => void, refresh: () => void) => {
  let start: { x: number; y: number } | undefined
  let pull = 0

  const begin = (target: EventTarget | null, x: number, y: number) => {
    start = atTop(target, scroller) ? { x, y } : undefined
  }
  /** True while the movement is a pull, which then belongs to nobody else. */
  const move = (x: number, y: number) => {
    if (!start) return false
    const down = y - start.y
    if (pull === 0) {
      if (Math.abs(x - start.x) > slack || down < -slack) start = undefined
      if (!start || down < slack) return false
    }
    pull = Math.max(1, Math.min((down - slack) / 2, threshold * 1.4))
    show(pull)
    return true
  }
  const end = () => {
    const far = pull >= threshold
    start = undefined
    pull = 0
    show(0)
    if (far) refresh()
  }

  const touchStart = (event: TouchEvent) => begin(event.target, event.touches[0].clientX, event.touches[0].clientY)
  const touchMove = (event: TouchEvent) => {
    if (move(event.touches[0].clientX, event.touches[0].clientY) && event.cancelable) event.preventDefault()
  }
  const mouseDown = (event: MouseEvent) => {
    if (event.button !== 0) return
    begin(event.target, event.clientX, event.clientY)
    window.addEventListener('mousemove', mouseMove)
    window.addEventListener('mouseup', mouseUp, { once: true })
  }
  const mouseMove = (event: MouseEvent) => {
    if (move(event.clientX, event.clientY)) getSelection()?.removeAllRanges()
  }
  const mouseUp = () => {
    window.removeEventListener('mousemove', mouseMove)
    if (pull === 0) return
    // the card under the mouse was pulled, not clicked
    const swallow = (event: MouseEvent) => event.stopPropagation()
    window.addEventListener('click', swallow, { capture: true, once: true })
    setTimeout(() => window.removeEventListener('click', swallow, { capture: true }))
    end()
  }

  scroller.style.overscrollBehaviorY = 'contain'
  scroller.addEventListener('touchstart', touchStart, { passive: true })
  scroller.addEventListener('touchmove', touchMove, { passive: false })
  scroller.addEventListener('touchend', end)
  scroller.addEventListener('touchcancel', end)
  scroller.addEventListener('mousedown', mouseDown)
  return () => {
    scroller.removeEventListener('touchstart', touchStart)
    scroller.removeEventListener('touchmove', touchMove)
    scroller.removeEventListener('touchend', end)
    scroller.removeEventListener('touchcancel', end)
    scroller.removeEventListener('mousedown', mouseDown)
    window.removeEventListener('mousemove', mouseMove)
    window.removeEventListener('mouseup', mouseUp)
  }
}

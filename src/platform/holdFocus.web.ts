const stops = 'button, input, textarea, select, a[href], [tabindex="0"]'

export const holdFocus = (view: unknown): (() => void) | undefined => {
  const layer = view as HTMLElement
  layer.style.outline = 'none'
  const before = document.activeElement as HTMLElement | null
  if (!layer.contains(before)) layer.focus({ preventScroll: true })
  const turn = (event: KeyboardEvent) => {
    if (event.key !== 'Tab') return
    const all = [...layer.querySelectorAll<HTMLElement>(stops)].filter(stop => stop.tabIndex >= 0)
    const [from, to] = event.shiftKey ? [all[0], all.at(-1)] : [all.at(-1), all[0]]
    if (to && document.activeElement !== from && document.activeElement !== layer) return
    event.preventDefault()
    to?.focus()
  }
  layer.addEventListener('keydown', turn)
  return () => {
    layer.removeEventListener('keydown', turn)
    if (before?.isConnected) before.focus({ preventScroll: true })
  }
}

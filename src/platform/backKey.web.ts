export const onBackKey = (listener: () => boolean) => {
  const pressed = (event: KeyboardEvent) => {
    // Escape also ends the choice of a Chinese character
    if (event.key === 'Escape' && !event.isComposing && listener()) event.preventDefault()
  }
  document.addEventListener('keydown', pressed)
  return () => document.removeEventListener('keydown', pressed)
}

/**
 * Browsers stay silent until the user has touched the page once. An iPhone's has to speak for the first time while it
 * handles a tap: earlier taps do not count, nor does the end of a swipe.
 */
export const speechReady = () =>
  new Promise<void>(resolve => {
    const events = ['click', 'keydown']
    const done = () => {
      events.forEach(event => removeEventListener(event, done, true))
      resolve()
    }
    events.forEach(event => addEventListener(event, done, true))
  })

export const speak = (text: string) => {
  if (!('speechSynthesis' in globalThis)) return
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.lang = 'zh-CN'
  speechSynthesis.speak(utterance)
}

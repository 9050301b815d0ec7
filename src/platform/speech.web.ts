/** Browsers stay silent until the user has touched the page once. */
export const speechReady = () =>
  new Promise<void>(resolve => {
    if (navigator.userActivation?.hasBeenActive) return resolve()
    const events = ['pointerup', 'keydown']
    const done = () => {
      events.forEach(event => removeEventListener(event, done))
      resolve()
    }
    events.forEach(event => addEventListener(event, done))
  })

export const speak = (text: string) => {
  if (!('speechSynthesis' in globalThis)) return
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.lang = 'zh-CN'
  speechSynthesis.speak(utterance)
}

/** Milliseconds. */
export const toastDurations = { long: 3500, short: 2000 }

type Show = (text: string, duration: number) => void
let show: Show = text => console.log(text)
let hide = () => {}

/** The root component draws the toasts. */
export const setToastDisplay = (display: Show, takeAway = () => {}) => {
  show = display
  hide = takeAway
}

export const showToast = (message: unknown, duration = toastDurations.long) =>
  show(typeof message === 'string' ? message : JSON.stringify(message ?? null), duration)

export const hideToast = () => hide()

/** Milliseconds. */
export const toastDurations = { long: 3500, short: 2000 }

type Show = (text: string, duration: number) => void
let show: Show = text => console.log(text)

/** The root component draws the toasts. */
export const setToastDisplay = (display: Show) => {
  show = display
}

export const showToast = (message: unknown, duration = toastDurations.long) =>
  show(typeof message === 'string' ? message : JSON.stringify(message ?? null), duration)

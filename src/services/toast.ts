type Show = (text: string) => void
let show: Show = text => console.log(text)

/** The root component draws the toasts. */
export const setToastDisplay = (display: Show) => {
  show = display
}

export const showToast = (message: unknown) =>
  show(typeof message === 'string' ? message : JSON.stringify(message ?? null))

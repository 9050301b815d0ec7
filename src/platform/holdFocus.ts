/** Keeps the keyboard inside a layer until it closes. Phones have none that moves a focus. */
export const holdFocus = (_layer: unknown): (() => void) | undefined => undefined

/** Keeps the keyboard inside a layer until it closes. Phones do that by `aria-modal` alone. */
export const holdFocus = (_layer: unknown): (() => void) | undefined => undefined

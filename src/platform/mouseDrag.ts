import type { ScrollViewInstance } from 'react-native'

/** Phones have no mouse; their fingers drag by themselves. */
export const dragWithMouse = (_view: ScrollViewInstance): (() => void) | undefined => undefined

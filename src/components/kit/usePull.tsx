import { useState } from 'react'
import { RefreshControl } from '../../platform/RefreshControl'

/** For the `refreshControl` of what scrolls: a pull at its top runs this, and the spinner stays until it is done. */
export const usePull = (onRefresh: (() => unknown) | undefined) => {
  const [pulled, setPulled] = useState(false)
  const pull = async () => {
    setPulled(true)
    await onRefresh?.()
    setPulled(false)
  }
  return onRefresh && <RefreshControl refreshing={pulled} onRefresh={pull} />
}

import { useEffect, useRef } from 'react'
import { onBackKey } from './backKey'

/** The phone's back key closes what lies on top; with nothing above the tabs it leaves the app. */
export const useBackButton = (depth: number, close: () => void) => {
  const latest = useRef({ depth, close })
  useEffect(() => {
    latest.current = { depth, close }
  })
  useEffect(
    () =>
      onBackKey(() => {
        if (!latest.current.depth) return false
        latest.current.close()
        return true
      }),
    [],
  )
}

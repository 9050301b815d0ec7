import { useEffect, useState } from 'react'
import { endOfDay } from '../services/dates'

/** The present moment, which goes on minute by minute. */
export function useNow() {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 60_000)
    return () => clearInterval(timer)
  }, [])
  return now
}

/**
 * A day that somebody picks, to its end: who hands in that evening is in time. Until then it is today, also when midnight
 * has passed over the open form.
 */
export function useDeadline() {
  const now = useNow()
  const [picked, pick] = useState<Date>()
  return [endOfDay(picked ?? now), pick] as const
}

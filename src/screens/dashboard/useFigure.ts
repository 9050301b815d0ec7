import { useEffect, useState } from 'react'

interface Card<Title, Panel> {
  title: Title
  panel: Panel
  pulls: number
}

/**
 * What a card shows for the period that its user has chosen. A slow answer to an earlier press is dropped:
 * it would stand under the wrong period.
 */
export function useFigure<Title, Panel, Period, Value>(
  query: (title: Title, panel: Panel, period: Period) => Promise<Value>,
  { title, panel, pulls }: Card<Title, Panel>,
  first: Period,
) {
  // an object of its own for each press, since a second press on the same period asks again
  const [asked, setAsked] = useState({ period: first })
  const [answer, setAnswer] = useState<{ to: object; value: Value }>()
  useEffect(() => {
    let isNewest = true
    void query(title, panel, asked.period).then(value => {
      if (isNewest) setAnswer({ to: asked, value })
    })
    return () => {
      isNewest = false
    }
  }, [query, title, panel, pulls, asked])
  return {
    value: answer?.value,
    waiting: answer?.to !== asked,
    period: asked.period,
    onPeriod: (period: Period) => setAsked({ period }),
  }
}

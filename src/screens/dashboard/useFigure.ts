import { useEffect, useState, type Dispatch, type SetStateAction } from 'react'

interface Card<Title, Panel> {
  title: Title
  panel: Panel
  /** How often the user has asked for the whole page. */
  pulls: number
  /** Counts the cards whose last load has failed. */
  onFailures: Dispatch<SetStateAction<number>>
}

/**
 * What a card shows for the period that its user has chosen. Where a load has failed, some `parts` are missing from
 * its figure: those of the load before stay, as long as they belong to the same period. A slow answer to an earlier
 * press is dropped: it would stand under the wrong period.
 */
export function useFigure<Title, Panel, Period, Parts extends object>(
  query: (title: Title, panel: Panel, period: Period) => Promise<Parts>,
  parts: readonly (keyof Parts)[],
  { title, panel, pulls, onFailures }: Card<Title, Panel>,
  first: Period,
) {
  // an object of its own for each press, since a second press on the same period asks again
  const [asked, setAsked] = useState({ period: first })
  const [answer, setAnswer] = useState<{ to: typeof asked; figure: Parts; failed: boolean }>()
  useEffect(() => {
    let isNewest = true
    void query(title, panel, asked.period).then(figure => {
      if (!isNewest) return
      setAnswer(old => ({
        to: asked,
        figure: { ...(old?.to.period === asked.period && old?.figure), ...figure },
        failed: !parts.every(part => part in figure),
      }))
    })
    return () => {
      isNewest = false
    }
  }, [query, parts, title, panel, pulls, asked])

  const failed = answer?.failed
  useEffect(() => {
    if (!failed) return
    onFailures(count => count + 1)
    return () => onFailures(count => count - 1)
  }, [failed, onFailures])
  return {
    figure: answer?.figure,
    waiting: answer?.to !== asked,
    period: asked.period,
    onPeriod: (period: Period) => setAsked({ period }),
  }
}

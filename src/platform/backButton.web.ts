import { useEffect } from 'react'

/** How many things lie above the tabs, and how to close the top one. */
let depth = 0
let close = () => {}

/** The browser goes back later than it is told to, and must not be told twice. */
let moving: ReturnType<typeof setTimeout> | undefined

const position = () => history.state?.depth ?? 0

/** The deepest entry that is there. After a visit to another page, that one may lie ahead. */
let last = position()
addEventListener('pageshow', () => {
  last = position()
})

/**
 * Brings the browser's history to the same depth: one entry for each thing that can be closed. Entries that are there
 * are used again: new ones that come without a tap make the back button leave the app.
 */
const follow = () => {
  if (moving) return
  const there = Math.min(depth, last)
  if (position() === there) {
    while (last < depth) history.pushState({ depth: ++last }, '')
    return
  }
  // nothing comes when a press at the same moment takes it back, or when the entry is gone: its user may clear the history
  moving = setTimeout(() => {
    last = position()
    arrive()
  }, 1000)
  history.go(there - position())
}

const arrive = () => {
  clearTimeout(moving)
  moving = undefined
  // Later: what was closed has left the screen by then
  setTimeout(follow)
}

// For good: it also hears of the way back to the start when the user signs out
addEventListener('popstate', () => {
  if (!moving && position() < depth) close()
  arrive()
})

/** The browser's back button closes what lies on top; with nothing above the tabs it leaves the app. */
export const useBackButton = (newDepth: number, newClose: () => void) => {
  useEffect(() => {
    depth = newDepth
    close = newClose
    follow()
  }, [newDepth, newClose])
  useEffect(
    () => () => {
      depth = 0
      follow()
    },
    [],
  )
}

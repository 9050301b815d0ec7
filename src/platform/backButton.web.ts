import { useEffect } from 'react'

/** How many things lie above the tabs, and how to close the top one. */
let depth = 0
let close = () => {}

/** The browser goes back later than it is told to, and must not be told twice. */
let isMoving = false

const position = () => history.state?.depth ?? 0

/** Brings the browser's history to the same depth: one entry for each thing that can be closed. */
const follow = () => {
  if (isMoving) return
  if (position() > depth) {
    isMoving = true
    history.go(depth - position())
  }
  while (position() < depth) history.pushState({ depth: position() + 1 }, '')
}

const moved = () => {
  if (!isMoving && position() < depth) close()
  isMoving = false
  // Later: what was closed has left the screen by then
  setTimeout(follow)
}

/** The browser's back button closes what lies on top; with nothing above the tabs it leaves the app. */
export const useBackButton = (newDepth: number, newClose: () => void) => {
  useEffect(() => {
    depth = newDepth
    close = newClose
    follow()
  }, [newDepth, newClose])
  useEffect(() => {
    addEventListener('popstate', moved)
    return () => {
      removeEventListener('popstate', moved)
      depth = 0
      follow()
    }
  }, [])
}

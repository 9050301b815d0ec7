/** Whether the server has another build than the one that runs here, whose files may be gone. */
export const isOutdated = async () => {
  try {
    const answer = await fetch(location.href, { cache: 'no-store', signal: AbortSignal.timeout(5000) })
    const page = await answer.text()
    // only the page's own scripts are deferred, not those of the screens that are just being loaded
    return answer.ok && [...document.scripts].some(({ defer, src }) => defer && !page.includes(new URL(src).pathname))
  } catch {
    return false
  }
}

export const loadNewerApp = () => location.reload()

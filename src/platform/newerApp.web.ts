/** Whether the server has another build than the one that runs here, whose files may be gone. */
export const isOutdated = async () => {
  try {
    const answer = await fetch(location.href, { cache: 'no-store' })
    const page = await answer.text()
    return answer.ok && [...document.scripts].some(({ src }) => src && !page.includes(new URL(src).pathname))
  } catch {
    return false
  }
}

export const loadNewerApp = () => location.reload()

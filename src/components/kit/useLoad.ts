import { useEffect, useEffectEvent, useState } from 'react'

/** What a screen works out from several answers when it opens; `load` tries again after a failure. `useRows` is for rows. */
export function useLoad<T>(read: () => Promise<T | undefined>) {
  const [value, setValue] = useState<T>()
  const [failed, setFailed] = useState(false)
  const load = async () => {
    setFailed(false)
    const loaded = await read()
    if (loaded === undefined) setFailed(true)
    else setValue(loaded)
  }
  const open = useEffectEvent(load)
  useEffect(() => void open(), [])
  return { value, busy: value === undefined && !failed, failed, load }
}

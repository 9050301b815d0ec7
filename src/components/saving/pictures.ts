import { useState } from 'react'
import { readRecord, type RowOf, type Source } from '../../models'
import type { Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { deleteDroppedPictures, readPictures } from '../../services/pictures'

/** A list of pictures that was changed on this phone. */
export interface PictureChange {
  opened: readonly string[]
  here: readonly string[]
  removed: readonly string[]
}

export const changePictures = (last: PictureChange, here: readonly string[]): PictureChange => ({
  ...last,
  here,
  removed: [...last.removed, ...last.here.filter(picture => !here.includes(picture))],
})

/** The change, made to the list as it is stored by now: what others added stays, and what they took away is gone. */
export const mergePictures = ({ opened, here, removed }: PictureChange, stored: readonly string[]) => [
  ...here.filter(picture => stored.includes(picture) || !opened.includes(picture)),
  ...stored.filter(picture => !here.includes(picture) && !removed.includes(picture)),
]

/**
 * The pictures in one field of a record to which others add theirs as well. `save` hands on the list to be stored, or
 * nothing when nobody touched it here, and deletes what was taken away.
 *
 *   const photos = usePictures('wi', params, 'keyPointPics')
 *   const save = () => photos.save(list => form.save(list && { keyPointPics: JSON.stringify(list) }))
 *   <PictureStrip pictures={photos.pictures} onChange={photos.change} folder="prdWI" />
 */
export function usePictures<S extends Source>(
  of: S,
  record: RowOf<S> | undefined,
  field: keyof RowOf<S>,
  read: (text: string | null | undefined) => string[] = readPictures,
) {
  const listOf = (row: RowOf<S> | undefined) => read(row?.[field] as string | null | undefined)
  const [change, setChange] = useState<PictureChange>(() => {
    const opened = listOf(record)
    return { opened, here: opened, removed: [] }
  })
  const { opened, here } = change
  const { id } = (record ?? {}) as { id?: Id | null }
  return {
    pictures: here,
    change: (next: readonly string[] | ((now: readonly string[]) => readonly string[])) =>
      setChange(last => changePictures(last, typeof next === 'function' ? next(last.here) : next)),
    save: async (send: (pictures?: string[]) => Promise<Answer | undefined>) => {
      if (here === opened) return send()
      const stored = id ? await readRecord(of, record!) : undefined
      if (id && !stored) return undefined
      const answer = await send(mergePictures(change, listOf(stored)))
      if (succeeded(answer)) deleteDroppedPictures(opened, here)
      return answer
    },
  }
}

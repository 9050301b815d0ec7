import { deleteOssFile, upload, uploadOssFile } from './objectStore'
import { urlCdn } from './settings'

/** The address of a stored picture: records hold its key, a few hold the whole address. */
export const pictureUri = (reference: string | null | undefined) =>
  !reference || /^(https?|file|blob|data):/.test(reference) ? reference || undefined : urlCdn + reference

/**
 * The pictures in the text that a record keeps, whichever way it was written: `[{"url": "a.jpg"}]`, `["a.jpg"]` or
 * the one reference by itself.
 */
export const readPictures = (text: string | null | undefined): string[] => {
  if (typeof text !== 'string') return []
  if (!/^\s*[[{]/.test(text)) return text && text !== 'null' ? [text] : []
  try {
    const list = JSON.parse(text) as unknown[]
    const urls = list.map(picture => (typeof picture === 'string' ? picture : (picture as { url?: unknown })?.url))
    return urls.filter((url): url is string => !!url && typeof url === 'string')
  } catch {
    return []
  }
}

export const writePictures = (pictures: readonly string[]) => JSON.stringify(pictures.map(url => ({ url })))

/** Stores a local picture in the folder of its feature and resolves with its reference, or with nothing. */
export const storePicture = async (file: { path: string; name: string }, plantId: string, folder: string) => {
  const stored = await uploadOssFile(file.path, plantId, folder)
  if (stored) return stored.url
  const answer = await upload(file)
  if (Number(answer?.code) === 200) return answer?.url
  console.warn('Upload:', answer?.header?.msgArray?.[0]?.desc ?? answer?.msg)
}

/**
 * For forms, once their record is saved: deletes the pictures that it had before and has no more. Until
 * then the stored record still shows them.
 */
export const deleteDroppedPictures = (before: readonly string[], after: readonly string[]) =>
  before.filter(picture => !after.includes(picture)).forEach(picture => void deleteOssFile(picture))

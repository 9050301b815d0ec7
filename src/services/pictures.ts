import { deleteOssFile, upload, uploadOssFile } from './objectStore'
import { urlCdn } from './settings'

/** The address of a stored picture: records hold its key, a few hold the whole address. */
export const pictureUri = (reference: string | null | undefined) =>
  !reference || /^(https?|file|blob|data):/.test(reference) ? reference || undefined : urlCdn + reference

/** The pictures in the text that a record keeps: `[{"url": …}, …]`. */
export const readPictures = (text: string | null | undefined): string[] => {
  try {
    const list: unknown = JSON.parse(text || '[]')
    return Array.isArray(list) ? list.map(picture => picture?.url).filter(url => url && typeof url === 'string') : []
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

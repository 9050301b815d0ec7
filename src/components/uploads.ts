import { useContext, useEffect, useRef } from 'react'
import { getState } from '../models'
import type { LocalPicture } from '../platform/pictures'
import { deleteOssFile } from '../services/objectStore'
import { storePicture } from '../services/pictures'
import { showToast } from '../services/toast'
import { pickPictures } from './pickPictures'
import { ScreenKey } from './screenContext'
import { ongoing } from './shared'

/** The screens with pictures on their way. */
const uploading = ongoing()

/** Stores a picture in the folder of its feature and resolves with its reference; a failure is told to the user. */
const store = async (file: LocalPicture, folder: string) => {
  const picture = await storePicture(file, String(getState().login.plantId ?? ''), folder)
  if (!picture) showToast('图片上传失败，请重新尝试')
  return picture
}

/**
 * The pictures of this screen, from the choice to the store. A form that were saved while some are on their way would
 * lose them; other screens do not wait for them.
 */
export function useUploads() {
  const screen = useContext(ScreenKey)
  const hold = <T>(work: Promise<T>) => work.finally(uploading.begin(screen))
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    return () => void (isOpen.current = false)
  }, [])
  const upload = async (file: LocalPicture, folder: string) => {
    const picture = await hold(store(file, folder))
    if (isOpen.current) return picture
    // whoever asked for it was closed meanwhile: no record will ever name it
    if (picture) void deleteOssFile(picture)
  }
  return { isUploading: uploading.use(screen), pick: (atMost?: number) => pickPictures(hold, atMost), upload }
}

import { getState } from '../models'
import type { LocalPicture } from '../platform/pictures'
import { storePicture } from '../services/pictures'
import { showToast } from '../services/toast'
import { shared } from './shared'

const running = shared(0)

/** True while a picture is on its way, from the choice to the store: a form that were saved now would lose it. */
export const useUploading = () => running.use() > 0

export const holdForms = async <T>(work: Promise<T>) => {
  running.set(running.get() + 1)
  try {
    return await work
  } finally {
    running.set(running.get() - 1)
  }
}

/** Stores a picture in the folder of its feature and resolves with its reference; a failure is told to the user. */
export const uploadPicture = async (file: LocalPicture, folder: string) => {
  const picture = await holdForms(storePicture(file, String(getState().login.plantId ?? ''), folder))
  if (!picture) showToast('图片上传失败，请重新尝试')
  return picture
}

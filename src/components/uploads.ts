import { getState } from '../models'
import type { LocalPicture } from '../platform/pictures'
import { storePicture } from '../services/pictures'
import { showToast } from '../services/toast'
import { shared } from './shared'

const running = shared(0)

/** True while a picture is on its way: a form that were saved now would lose it. */
export const useUploading = () => running.use() > 0

/** Stores a picture in the folder of its feature and resolves with its reference; a failure is told to the user. */
export const uploadPicture = async (file: LocalPicture, folder: string) => {
  running.set(running.get() + 1)
  const picture = await storePicture(file, String(getState().login.plantId ?? ''), folder)
  running.set(running.get() - 1)
  if (!picture) showToast('图片上传失败，请重新尝试')
  return picture
}

import { isOutdated } from '../platform/newerApp'
import { choosePictures, hasCamera, type LocalPicture, shrink, takePicture } from '../platform/pictures'
import { showToast } from '../services/toast'
import { ask } from './ask'

type Hold = <T>(work: Promise<T>) => Promise<T>

/** Lets the user take a photo or choose pictures; an empty list when nothing came of it. `hold` keeps forms waiting. */
export const pickPictures = async (hold: Hold, atMost = 1): Promise<LocalPicture[]> => {
  const answer = hasCamera() ? await ask({ title: '选择图片', buttons: ['拍照', '图片库', '取消'] }) : 1
  if (answer !== 0 && answer !== 1) return []
  try {
    const chosen = await (answer === 0 ? takePicture() : choosePictures(atMost))
    if (!chosen) showToast('无法使用相机，请在系统设置中允许访问相机')
    return await hold(Promise.all((chosen ?? []).map(shrink)))
  } catch (error) {
    console.warn('Pictures:', error)
    showToast((await isOutdated()) ? '应用已更新，请先保存，再重新载入页面' : '无法读取图片，请重新选择')
    return []
  }
}

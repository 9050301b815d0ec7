import { storage } from './storage'
import { showToast } from './toast'

export const readUser = () => storage.read('userId').catch(() => undefined)

export const unheard = '没有收到答复，正在核对是否已经提交'

export const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/**
 * Asks until an answer comes; from the second time on others may have done something meanwhile. Whoever uses the phone
 * after somebody else has nothing to do with it: then it rests until he is back.
 */
export const insist = async <T>(read: (isLate: boolean) => Promise<T | undefined>): Promise<T> => {
  const soon = await read(false)
  if (soon !== undefined) return soon
  const user = await readUser()
  showToast(unheard)
  for (;;) {
    await pause(3000)
    if ((await readUser()) !== user) continue
    const answer = await read(true)
    if (answer !== undefined) return answer
  }
}

import { storage } from './storage'
import { showToast } from './toast'

export const readUser = () => storage.read('userId').catch(() => undefined)

export const unheard = '没有收到答复，正在核对是否已经提交'

export const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/** Nothing if it takes longer. */
export const within = <T>(milliseconds: number, work: Promise<T>) =>
  Promise.race([work, pause(milliseconds).then(() => undefined)])

export const isHere = async (user: unknown) => user == null || String(await readUser()) === String(user)

/** Whoever uses the phone after somebody else has nothing to do with what that one has begun: it rests until he is back. */
export const waitFor = async (user: unknown) => {
  while (!(await isHere(user))) await pause(3000)
}

/** Asks until an answer comes to this user; from the second time on others may have done something meanwhile. */
export const insist = async <T>(read: (isRepeated: boolean) => Promise<T | undefined>, user: unknown): Promise<T> => {
  for (let isRepeated = false; ; isRepeated = true) {
    await waitFor(user)
    const answer = await read(isRepeated)
    if (answer !== undefined) return answer
    if (!isRepeated) showToast(unheard)
    await pause(3000)
  }
}

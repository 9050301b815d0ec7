import { fireEvent, screen } from '@testing-library/react-native'
import { dispatch } from '../../src/models'
import type { AndonRecord } from '../../src/records/andon'
import { setToastDisplay } from '../../src/services/toast'
import { signIn, writes } from '../backend'

export const toasts: string[] = []

/** Signs in an operator at her station. */
export const startWork = () => {
  signIn()
  setToastDisplay(text => void toasts.push(text))
  dispatch({ type: 'login/save', payload: { userId: 7, plantId: 'p' } })
  dispatch({ type: 'workScan/save', payload: { lineId: 22, opStation: '螺钉锁付' } })
  dispatch({ type: 'myInfo/save', payload: { code: 200, dataSource: [{ realName: '李晓燕' }] } })
}

export const call: AndonRecord = { id: 1, andonDetailId: 501, lineId: 22, lineName: '水泵线', stationName: '螺钉锁付' }

/** What was saved, in the order of the requests. */
export const saved = () => writes().map(({ method, url, body }) => [method, url, body])

/** Answers reads by the last part of their path, and every save with its code. */
export const plant =
  (rows: Record<string, object[]>, codes: Record<string, number> = {}) =>
  ({ method, url }: { method: string; url: string }) => {
    const name = new URL(url, 'http://plant').pathname
      .replace(/\/page$/, '')
      .split('/')
      .at(-1)!
    return method === 'GET' ? { code: 200, dataSource: rows[name] ?? [] } : { code: codes[name] ?? 200, savedId: 1 }
  }

export const press = (text: string) => fireEvent.press(screen.getByText(text))

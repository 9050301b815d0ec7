/*
 * Checks lists, choices and the signed-in user's record against a scripted backend, mainly for
 * answers that arrive late or out of order. The handlers read the filter from the request's
 * address and hold an answer back by waiting for a promise whose resolver the test keeps. Each
 * test then releases it at the worst moment and looks at what is on the screen.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { setUser } from '../../src/app/user'
import { Choices, LineRow, named, useMe, WholeList } from '../../src/components/kit'
import { AppStore } from '../../src/models'
import type { Session } from '../../src/services/session'
import { backend, sent, signIn } from '../backend'

beforeAll(signIn)

test('two lists of the same records keep to their own', async () => {
  // Does nothing until the request for status 2 arrives and puts its resolver here.
  let late = () => {}
  backend(async ({ url }) => {
    const status = new URLSearchParams(url.split('?')[1]).get('STATUS$eq')
    if (status === '2') await new Promise<void>(resolve => (late = resolve))
    return { code: 200, dataSource: [{ id: status, materialName: `状态${status}` }] }
  })
  const Flow = ({ status }: { status: number }) => (
    <WholeList of="rmFlow" query={{ STATUS$eq: status }}>
      {row => <Text>{row.materialName}</Text>}
    </WholeList>
  )
  const first = await render(<Flow status={1} />)
  await screen.findByText('状态1')
  await first.unmount()
  await render(<Flow status={2} />)
  // The answer for status 2 is still held back, so a row seen now could only be left over from the
  // first list.
  expect(screen.queryByText('状态1')).toBeNull()
  await act(async () => late())
  await screen.findByText('状态2')
})

test('choices follow what they depend on, and a list of the same records keeps its own', async () => {
  const station = (opName: string) => ({ id: opName, opName })
  let late = () => {}
  backend(async ({ url }) => {
    const line = new URLSearchParams(url.split('?')[1]).get('LINE_ID$eq')
    if (line === '3') await new Promise<void>(resolve => (late = resolve))
    return { code: 200, dataSource: [station(`工位${line}`)] }
  })
  // Fills the shared list of the same records with a row that the choices must not overwrite; the
  // last line of the test looks for it again.
  void AppStore.dispatch({ type: 'lineStation/setState', payload: { dataSource: [station('列表里的')] } })
  const Form = ({ line }: { line: number | null }) => (
    <Choices of="lineStation" query={{ LINE_ID$eq: line }} choices={named('opName')} onChange={() => {}} empty="没有" />
  )
  const { rerender } = await render(<Form line={null} />)
  await screen.findByText('没有')
  await rerender(<Form line={1} />)
  await screen.findByText('工位1')
  await rerender(<Form line={2} />)
  await screen.findByText('工位2')
  expect(screen.queryByText('工位1')).toBeNull()
  expect(sent).toHaveLength(2)
  await rerender(<Form line={3} />)
  await rerender(<Form line={4} />)
  await screen.findByText('工位4')
  await act(async () => late())
  expect(screen.getByText('工位4')).toBeTruthy()
  expect(AppStore.getState().lineStation.lineStationData).toEqual([station('列表里的')])
})

test('whoever signs in next is not taken for the last one, whose record comes late', async () => {
  // Resolvers by user id, so that the test decides the order of the answers.
  const answers = new Map<string | null, () => void>()
  backend(async ({ url }) => {
    const userId = new URLSearchParams(url.split('?')[1]).get('USER_ID$eq')
    await new Promise<void>(resolve => answers.set(userId, resolve))
    return { code: 200, dataSource: [{ userId, realName: `员工${userId}` }] }
  })
  const Me = () => <Text>{useMe().me?.realName ?? '未知'}</Text>
  const enter = (userId: string) => act(async () => setUser('phone', { userId, access_token: 'a' } as Session))
  await enter('7')
  await render(<Me />)
  await enter('8')
  // User 8 is answered first and user 7 last; a component that kept whatever came last would show
  // 员工7.
  await act(async () => answers.get('8')!())
  await act(async () => answers.get('7')!())
  expect(screen.getByText('员工8')).toBeTruthy()
})

test('what the backend says in place of rows stands there, and it can be asked again', async () => {
  backend(() => ({ code: 500, msg: '仓库已锁定' }))
  await render(<LineRow value={null} onChange={jest.fn()} />)
  await screen.findByText('仓库已锁定')
  // The new answer has to be in place before the press, which sends the second request.
  backend(() => ({ code: 200, dataSource: [{ lineId: 21, lineName: '电机装配线' }] }))
  await fireEvent.press(screen.getByText('点此重试'))
  await screen.findByText('电机装配线')
  expect(screen.queryByText('仓库已锁定')).toBeNull()
})

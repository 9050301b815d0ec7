/*
 * Saves the menus of one role, holds the answer back, and switches to another role before
 * releasing it. The answer must not clear the new role's choice.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { AuthReg } from '../../src/screens/people/menus'
import { backend, sent, signIn } from '../backend'

beforeAll(signIn)

test('a late answer leaves what is picked for the next role', async () => {
  // Replaced by the resolver of the write once that is sent; reads are answered at once.
  let answer: (menus: object) => void = () => {}
  const menus = { code: 200, dataSource: [{ id: '10', name: '持续改善' }] }
  backend(({ method }) => (method === 'GET' ? menus : new Promise(resolve => (answer = resolve))))
  const browser = (roleId: number) => (
    <>
      <AuthReg key={roleId} params={{ roleId }} />
      <OverlayHost />
    </>
  )
  await render(browser(1))
  await fireEvent.press(screen.getByLabelText('选择持续改善'))
  await fireEvent.press(screen.getByText('已选择 1 项'))
  await fireEvent.press(screen.getByText('确定'))
  expect(sent.at(-1)!.body).toMatchObject({ id: 1, menuIdList: ['10'] })
  // The changed `key` mounts a fresh screen, so the count starts at 0.
  await screen.rerender(browser(2))
  screen.getByText('已选择 0 项')
  await fireEvent.press(screen.getByLabelText('选择持续改善'))
  await act(async () => answer({ code: 200 }))
  screen.getByText('已选择 1 项')
})

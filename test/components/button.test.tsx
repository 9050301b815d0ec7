/*
 * Checks that the buttons of one BottomBar share a lock: while the promise of one onPress is
 * pending, further presses on either button are dropped, silently at first and later with a toast.
 * The test settles that promise by hand through answer().
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { BottomBar, Button } from '../../src/components/Button'
import { setToastDisplay } from '../../src/services/toast'

test('while one button of a bar works, the others wait, and say so after a while', async () => {
  const toast = jest.fn()
  setToastDisplay(toast)
  let answer = () => {}
  const release = jest.fn(() => new Promise<void>(resolve => (answer = resolve)))
  const refuse = jest.fn()
  await render(
    <BottomBar>
      <Button title="退货" onPress={refuse} />
      <Button title="放行" onPress={release} />
    </BottomBar>,
  )
  await fireEvent.press(screen.getByText('放行'))
  await fireEvent.press(screen.getByText('放行'))
  await fireEvent.press(screen.getByText('退货'))
  expect([release.mock.calls.length, refuse.mock.calls.length, toast.mock.calls]).toEqual([1, 0, []])
  // Date.now() is evaluated before the mock takes over, so the clock stands five seconds ahead.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 5000)
  await fireEvent.press(screen.getByText('退货'))
  expect(toast).toHaveBeenCalledWith('尚未收到答复，请稍候，也可以先离开', expect.anything())
  await act(async () => answer())
  await fireEvent.press(screen.getByText('退货'))
  expect(refuse).toHaveBeenCalledTimes(1)
})

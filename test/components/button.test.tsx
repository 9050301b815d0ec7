import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { BottomBar, Button } from '../../src/components/Button'

test('while one button of a bar works, the others wait', async () => {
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
  expect([release.mock.calls.length, refuse.mock.calls.length]).toEqual([1, 0])
  await act(async () => answer())
  await fireEvent.press(screen.getByText('退货'))
  expect(refuse).toHaveBeenCalledTimes(1)
})

/*
 * Checks that the toast's bottom padding grows while the keyboard is up and shrinks again
 * afterwards, with the keyboard events fired by hand.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Keyboard, StyleSheet } from 'react-native'
import { ToastHost } from '../../src/components/ToastHost'
import { showToast } from '../../src/services/toast'

test('a toast stands above the keyboard: who types sees that a save has failed', async () => {
  // Keeps each listener under its event name, for the test to call.
  const keyboard: Record<string, (event: object) => void> = {}
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    keyboard[name] = listener as () => void
    return { remove: () => {} } as never
  })
  await render(<ToastHost />)
  await act(async () => showToast('保存失败'))
  const frame = screen.root!
  // In a frame 800 high, a keyboard starting at 500 covers 300, hence the limit below.
  await fireEvent(frame, 'layout', { nativeEvent: { layout: { height: 800 } } })
  const free = () => Number(StyleSheet.flatten(frame.props.style).paddingBottom)
  expect(free()).toBeLessThan(300)
  await act(async () => keyboard.keyboardWillShow({ endCoordinates: { screenY: 500 } }))
  expect(free()).toBeGreaterThan(300)
  await act(async () => keyboard.keyboardWillHide({}))
  expect(free()).toBeLessThan(300)
})

/*
 * Exercises the scanner without a real camera. The platform module is replaced by a stub that
 * publishes its current props in one shared variable, and the tests play the camera by calling the
 * callbacks found there. When that variable is undefined, no camera is mounted, which is how the
 * tests tell that it is off.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { QrScanner } from '../../src/components/QrScanner'
import { scan } from '../../src/components/scan'
import { ScreenIsShown } from '../../src/components/screenContext'
import type { CodeCameraProps } from '../../src/platform/codeCamera'
import { setTopLevelNavigator } from '../../src/services/navigation'

/**
 * Jest lifts the mock factory above the imports and lets it refer to an outer variable only if the
 * name begins with "mock".
 */
let mockCamera: CodeCameraProps | undefined
jest.mock('../../src/platform/camera', () => {
  const { useEffect } = jest.requireActual<typeof import('react')>('react')
  return {
    CodeCamera(props: CodeCameraProps) {
      // Without a dependency list the effect runs after each render, so the variable follows the
      // newest callbacks, and its cleanup empties the variable on unmounting.
      useEffect(() => {
        mockCamera = props
        return () => {
          mockCamera = undefined
        }
      })
      return null
    },
    // Comes back from the settings at once, within the same press.
    openCameraSettings: (onReturn: () => void) => onReturn(),
  }
})

/**
 * A reading while no camera is mounted is dropped silently.
 */
const show = (text: string) => act(async () => void mockCamera?.onRead(text))

test('reads one code and goes on only when that one was refused', async () => {
  const ends: ((next: 'again' | undefined) => void)[] = []
  const read = jest.fn(() => new Promise<'again' | void>(resolve => ends.push(resolve)))
  await render(<QrScanner caption="扫码" onRead={read} />)
  // Kept in hand because both codes must arrive through the same callbacks, before React has
  // rendered the camera away.
  const first = mockCamera!
  await act(async () => {
    first.onRead('a')
    first.onRead('b')
  })
  expect(mockCamera).toBeUndefined()
  await act(async () => ends[0]('again'))
  await show('c')
  await act(async () => ends[1](undefined))
  expect(mockCamera).toBeUndefined()
  expect(read.mock.calls).toEqual([['a'], ['c']])
})

test('judges a refused code once for as long as it stays in the picture', async () => {
  jest.useFakeTimers()
  const read = jest.fn(async () => 'again' as const)
  await render(<QrScanner caption="扫码" onRead={read} />)
  await show('a')
  // a slow camera
  jest.advanceTimersByTime(5000)
  // The first of these frames comes 5.3 seconds after the refusal and still counts as the old
  // sighting. The others follow every 300 ms, and only the 3 seconds without a frame after them
  // make the code new.
  for (let frame = 0; frame < 20; frame++) {
    jest.advanceTimersByTime(300)
    await show('a')
  }
  expect(read).toHaveBeenCalledTimes(1)
  jest.advanceTimersByTime(3000)
  await show('a')
  expect(read).toHaveBeenCalledTimes(2)
  jest.useRealTimers()
})

test('reads a code anew that could not be sent', async () => {
  // Unlike "again", this answer lets the very next frame with the same code through.
  const read = jest.fn(async () => 'retry' as const)
  await render(<QrScanner caption="扫码" onRead={read} />)
  await show('a')
  await show('a')
  expect(read).toHaveBeenCalledTimes(2)
})

test('without a camera there is a way back', async () => {
  const goBack = jest.fn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack })
  await render(<QrScanner caption="扫码" onRead={jest.fn()} />)
  await act(async () => mockCamera!.onProblem('missing'))
  expect(screen.getByText(/没有找到可用的相机/)).toBeTruthy()
  await fireEvent.press(screen.getByText('返回'))
  expect(goBack).toHaveBeenCalled()
})

test('a camera that was refused comes on after a visit to the settings', async () => {
  await render(<QrScanner caption="扫码" onRead={jest.fn()} />)
  await act(async () => mockCamera!.onProblem('refused'))
  expect(mockCamera).toBeUndefined()
  await fireEvent.press(screen.getByText('打开设置'))
  expect(mockCamera).toBeDefined()
})

test('the camera is off while another screen lies above', async () => {
  // One element is reused, so nothing but the context value can switch the camera.
  const scanner = <QrScanner caption="扫码" onRead={jest.fn()} />
  const { rerender } = await render(<ScreenIsShown value>{scanner}</ScreenIsShown>)
  expect(mockCamera).toBeDefined()
  await rerender(<ScreenIsShown value={false}>{scanner}</ScreenIsShown>)
  expect(mockCamera).toBeUndefined()
  await rerender(<ScreenIsShown value>{scanner}</ScreenIsShown>)
  expect(mockCamera).toBeDefined()
})

test('who closes the camera has scanned nothing', async () => {
  await render(<OverlayHost />)
  const results: unknown[] = []
  // The promise settles only when the camera is closed, so it is not awaited here. A list holding
  // undefined proves that it did settle; an empty list would mean it still hangs.
  await act(async () => void scan({ read: text => ({ text }) }).then(result => results.push(result)))
  await fireEvent.press(screen.getByText('取消'), { nativeEvent: {} })
  expect(mockCamera).toBeUndefined()
  expect(results).toEqual([undefined])
})

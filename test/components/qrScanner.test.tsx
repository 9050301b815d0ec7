import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native'
import { createNativeStackNavigator } from '@react-navigation/native-stack'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { QrScanner } from '../../src/components/QrScanner'
import type { CodeCameraProps } from '../../src/platform/codeCamera'
import { setTopLevelNavigator } from '../../src/services/navigation'

let mockCamera: CodeCameraProps | undefined
jest.mock('../../src/platform/camera', () => {
  const { useEffect } = jest.requireActual<typeof import('react')>('react')
  return {
    CodeCamera(props: CodeCameraProps) {
      useEffect(() => {
        mockCamera = props
        return () => {
          mockCamera = undefined
        }
      })
      return null
    },
    openCameraSettings: jest.fn(),
  }
})

const show = (text: string) => act(async () => void mockCamera?.onRead(text))

test('reads one code and goes on only when that one was refused', async () => {
  const ends: ((next: 'again' | undefined) => void)[] = []
  const read = jest.fn(() => new Promise<'again' | void>(resolve => ends.push(resolve)))
  await render(<QrScanner caption="扫码" onRead={read} />)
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

test('without a camera there is a way back', async () => {
  const goBack = jest.fn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack })
  await render(<QrScanner caption="扫码" onRead={jest.fn()} />)
  await act(async () => mockCamera!.onProblem('missing'))
  expect(screen.getByText(/没有找到可用的相机/)).toBeTruthy()
  await fireEvent.press(screen.getByText('返回'))
  expect(goBack).toHaveBeenCalled()
})

test('the camera is off while another screen lies above', async () => {
  const Stack = createNativeStackNavigator()
  const container = createNavigationContainerRef<Record<string, undefined>>()
  await render(
    <NavigationContainer ref={container}>
      <Stack.Navigator>
        <Stack.Screen name="scan">{() => <QrScanner caption="扫码" onRead={jest.fn()} />}</Stack.Screen>
        <Stack.Screen name="call">{() => <Text>按灯</Text>}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  )
  expect(mockCamera).toBeDefined()
  await act(async () => container.navigate('call'))
  expect(mockCamera).toBeUndefined()
  await act(async () => container.goBack())
  expect(mockCamera).toBeDefined()
})

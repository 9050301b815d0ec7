import { act, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { View } from 'react-native'
import { Input } from '../../src/components/Input'
import { Overlay } from '../../src/components/Overlay'
import { OverlayHost } from '../../src/components/OverlayHost'

/**
 * The prefix "mock" is required: Jest lifts the mock factories above the imports and lets them
 * refer only to outer variables named this way.
 */
const mockSetText = jest.fn()
beforeEach(() => mockSetText.mockClear())
// The real field of an iPhone, down to what it tells the phone
jest.mock('react-native/Libraries/Components/TextInput/TextInput', () =>
  jest.requireActual('react-native/Libraries/Components/TextInput/TextInput'),
)
// TextInput uses this command to overwrite the text of the native field, so a recorded call means
// that the phone's text was replaced. The odd spelling of the path is React Native's own.
jest.mock('react-native/Libraries/Components/TextInput/RCTSingelineTextInputNativeComponent', () => ({
  __esModule: true,
  default: 'Field',
  Commands: { setTextAndSelection: (_field: unknown, _event: number, text: string) => mockSetText(text) },
}))

function Search({ onText, maxLength }: { onText?: (text: string) => void; maxLength?: number }) {
  const [text, setText] = useState('')
  // Runs with each render, so the last call shows what the screen holds now.
  onText?.(text)
  return (
    <View>
      <View>
        <Overlay visible>
          <Input accessibilityLabel="关键字" maxLength={maxLength} value={text} onChangeText={setText} />
        </Overlay>
      </View>
      <OverlayHost />
    </View>
  )
}

test('a phone leaves the pinyin alone that is typed in a layer', async () => {
  await render(<Search />)
  const field = screen.getByLabelText('关键字')
  await act(async () => field.props.onChange({ nativeEvent: { text: 'n', eventCount: 1 } }))
  await act(async () => field.props.onChange({ nativeEvent: { text: 'ni', eventCount: 2 } }))
  expect(field.props.text).toBe('ni')
  // Overwriting the text while pinyin is being composed would break the composition off, so the
  // field must keep up with the typing without any command.
  expect(mockSetText).not.toHaveBeenCalled()
})

test('a name is cut when it is written, not while an iPhone still holds its pinyin', async () => {
  const onText = jest.fn()
  await render(<Search maxLength={3} onText={onText} />)
  const field = screen.getByLabelText('关键字')
  await act(async () => field.props.onChange({ nativeEvent: { text: 'zhang', eventCount: 1 } }))
  // A native limit of 3 would cut the five letters of "zhang" before they could become a
  // character. The limit is therefore kept from the native field and applied in JavaScript.
  expect(field.props).toMatchObject({ text: 'zhang', maxLength: undefined })
  await act(async () => field.props.onChange({ nativeEvent: { text: '张小明😀', eventCount: 2 } }))
  // The screen already gets the first three characters, without the emoji, while the field keeps
  // the longer text until it is left.
  expect(onText).toHaveBeenLastCalledWith('张小明')
  expect(mockSetText).not.toHaveBeenCalled()
  await act(async () => field.props.onBlur({ nativeEvent: {} }))
  expect(mockSetText).toHaveBeenLastCalledWith('张小明')
})

test('blanks around a text are not told, stay while it is typed, and belong to a password', async () => {
  const onText = jest.fn()
  await render(<Search onText={onText} />)
  const field = screen.getByLabelText('关键字')
  const type = (text: string) => act(async () => field.props.onChange({ nativeEvent: { text, eventCount: 1 } }))
  // If the blank were removed from the field as soon as it was typed, nobody could get from "A4"
  // to "A4 纸". The screen is told the trimmed text, while the field shows the typed one.
  for (const [typed, told] of [
    ['A4 ', 'A4'],
    ['A4 纸', 'A4 纸'],
    ['A4 ', 'A4'],
  ] as const) {
    await type(typed)
    expect(field.props.text).toBe(typed)
    expect(onText).toHaveBeenLastCalledWith(told)
  }
  expect(mockSetText).not.toHaveBeenCalled()
  await act(async () => field.props.onBlur({ nativeEvent: {} }))
  expect(field.props.text).toBe('A4')

  const secret = jest.fn()
  await render(<Input accessibilityLabel="密码" secureTextEntry value="" onChangeText={secret} />)
  await act(async () => screen.getByLabelText('密码').props.onChange({ nativeEvent: { text: ' x ', eventCount: 1 } }))
  expect(secret).toHaveBeenLastCalledWith(' x ')
})

test('what a field does not take goes away again', async () => {
  const onChangeText = jest.fn()
  const digits = (typed: string) => typed.replaceAll(/\D/g, '')
  await render(<Input accessibilityLabel="权重" clean={digits} value="" onChangeText={onChangeText} />)
  const field = screen.getByLabelText('权重')
  await act(async () => field.props.onChange({ nativeEvent: { text: 'x', eventCount: 1 } }))
  expect(onChangeText).toHaveBeenLastCalledWith('')
  // The value is empty before and after, so it gives no change that would take away the x in the
  // native field. The empty text has to be written there by command.
  expect(mockSetText).toHaveBeenLastCalledWith('')
})

test('what the screen made of a text stands there once the field is left', async () => {
  await render(<Input accessibilityLabel="半径" value="50" onChangeText={() => {}} />)
  const field = screen.getByLabelText('半径')
  // The screen ignores the change and holds on to 50. The field shows the typed text as long as it
  // has the focus and returns to the value on blur.
  await act(async () => field.props.onChange({ nativeEvent: { text: '5o', eventCount: 1 } }))
  expect(field.props.text).toBe('5o')
  await act(async () => field.props.onBlur({ nativeEvent: {} }))
  expect(field.props.text).toBe('50')
})

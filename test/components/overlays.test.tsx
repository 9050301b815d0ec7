/*
 * Checks the layers that are drawn above a screen: dialogs from ask, panels from Overlay, and
 * toasts. They are drawn by a host that stands beside the content, so each test renders the host
 * it needs and then looks for the layers there. The back key is played by a list of listeners that
 * pressBack walks through from the newest to the oldest. The timer test moves a fake clock, and
 * the test with a broken panel watches the screen below it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { BackHandler, Text, TextInput } from 'react-native'
import { ask } from '../../src/components/ask'
import { Button } from '../../src/components/Button'
import { Overlay } from '../../src/components/Overlay'
import { OverlayHost } from '../../src/components/OverlayHost'
import { ToastHost } from '../../src/components/ToastHost'
import { showToast, toastDurations } from '../../src/services/toast'

/**
 * The listeners in the order in which they were added; removing one takes out just that listener.
 */
const backKey: Parameters<typeof BackHandler.addEventListener>[1][] = []
jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
  backKey.push(listener)
  return { remove: () => void backKey.splice(backKey.indexOf(listener), 1) }
})
/** False when nobody took it: then the navigator goes back. */
const pressBack = async () => {
  let taken = false
  // Like Android, this asks the newest listener first and stops at the first that returns true. It
  // walks over a reversed copy, so a listener may remove itself on the way.
  await act(async () => void (taken = backKey.toReversed().some(listener => !!listener(undefined as never))))
  return taken
}

test('only its buttons close a dialog', async () => {
  await render(<OverlayHost />)
  const answers: number[] = []
  const question = { title: '温馨提示', message: '是否删除？', buttons: ['稍后再说', '确定'] }
  await act(async () => void ask(question).then(answer => answers.push(answer)))
  // The dialog takes the press, so the navigator does not go back, but stays open without an
  // answer.
  expect(await pressBack()).toBe(true)
  expect(screen.queryByLabelText('关闭')).toBeNull()
  expect(screen.getByText('是否删除？')).toBeTruthy()
  await fireEvent.press(screen.getByText('确定'))
  expect(screen.queryByText('是否删除？')).toBeNull()
  // The answer is the index of the pressed button, and 确定 is the second of the two.
  expect(answers).toEqual([1])
})

/**
 * The text is held here while the field is drawn by the host, so every change has to travel from
 * the host to this state and back into the layer.
 */
function Panel() {
  const [open, setOpen] = useState(true)
  const [text, setText] = useState('')
  return (
    <>
      <Overlay visible={open} onClose={() => setOpen(false)}>
        <TextInput aria-label="关键字" value={text} onChangeText={setText} />
        <Text>找{text}</Text>
      </Overlay>
      <OverlayHost />
    </>
  )
}

test('a panel shows what its screen holds, and the back key closes the topmost layer first', async () => {
  await render(<Panel />)
  await fireEvent.changeText(screen.getByLabelText('关键字'), '螺丝')
  expect(screen.getByText('找螺丝')).toBeTruthy()
  let answer: number | undefined
  await act(async () => void ask({ title: '提示' }).then(index => (answer = index)))
  // The press goes to the question on top, which ignores it; the panel below must not close in its
  // place.
  await pressBack()
  await fireEvent.press(screen.getByText('确定'))
  // Without buttons of its own, a question offers a single 确定, which has index 0.
  expect(answer).toBe(0)
  expect(screen.getByLabelText('关键字')).toBeTruthy()
  await pressBack()
  expect(screen.queryByLabelText('关键字')).toBeNull()
  // With both layers gone nobody takes the press any more, and it is left to the navigator.
  expect(await pressBack()).toBe(false)
})

test('a panel that opens while somebody is asked something lies below the question', async () => {
  const close = jest.fn()
  const Screen = ({ visible }: { visible: boolean }) => (
    <>
      <Overlay visible={visible} onClose={close}>
        <Text>筛选</Text>
      </Overlay>
      <OverlayHost />
    </>
  )
  const { rerender } = await render(<Screen visible={false} />)
  await act(async () => void ask({ title: '请核对' }))
  // The panel opens after the question. If layers were stacked by time alone, it would cover the
  // question and receive the back key.
  await rerender(<Screen visible />)
  await pressBack()
  expect(close).not.toHaveBeenCalled()
  await fireEvent.press(screen.getByText('确定'))
  await pressBack()
  expect(close).toHaveBeenCalled()
})

test('a panel goes with its screen', async () => {
  const Screen = ({ shown }: { shown: boolean }) => (
    <>
      {shown && (
        <Overlay visible>
          <Text>筛选</Text>
        </Overlay>
      )}
      <OverlayHost />
    </>
  )
  const { rerender } = await render(<Screen shown />)
  expect(screen.getByText('筛选')).toBeTruthy()
  // The host stays mounted, so the Overlay has to withdraw its content when it is unmounted
  // itself.
  await rerender(<Screen shown={false} />)
  expect(screen.queryByText('筛选')).toBeNull()
})

test('a button waits for what it started, and works again after a failure', async () => {
  // Holds one function for each started save, with which the test lets it fail or succeed.
  const ends: ((failed: boolean) => void)[] = []
  const save = jest.fn(
    () => new Promise<void>((resolve, reject) => ends.push(failed => (failed ? reject(new Error('x')) : resolve()))),
  )
  await render(<Button title="保存" onPress={() => save().catch(() => undefined)} />)
  const press = () => fireEvent.press(screen.getByText('保存'))
  await press()
  await press()
  // The second press came while the first save was still running and must not start another.
  expect(save).toHaveBeenCalledTimes(1)
  await act(async () => ends[0](true))
  await press()
  expect(save).toHaveBeenCalledTimes(2)
  await act(async () => ends[1](false))
})

test('a tap on a toast and a new attempt take it away', async () => {
  await render(
    <>
      <Button title="保存" onPress={() => {}} />
      <ToastHost />
    </>,
  )
  // The first round taps the toast itself, the second the button, whose press counts as a new
  // attempt.
  for (const pressed of ['保存失败', '保存']) {
    await act(async () => showToast('保存失败'))
    await fireEvent.press(screen.getByText(pressed))
    expect(screen.queryByText('保存失败')).toBeNull()
  }
})

test('the newest toast has its whole time', async () => {
  jest.useFakeTimers()
  await render(<ToastHost />)
  await act(async () => showToast('保存成功！'))
  // Leaves the first toast a single millisecond. If its timer went on running after the second
  // toast replaced it, the new one would vanish almost at once.
  await act(async () => jest.advanceTimersByTime(toastDurations.long - 1))
  await act(async () => showToast('操作成功', toastDurations.short))
  await act(async () => jest.advanceTimersByTime(toastDurations.short - 1))
  expect(screen.queryByText('保存成功！')).toBeNull()
  expect(screen.getByText('操作成功')).toBeTruthy()
  await act(async () => jest.advanceTimersByTime(1))
  expect(screen.queryByText('操作成功')).toBeNull()
  // Later tests wait for real time again.
  jest.useRealTimers()
})

test('a fault inside a panel takes neither the screen below it nor what was typed there', async () => {
  // React reports errors thrown while rendering through console.error, which would fill the output
  // of this test.
  jest.spyOn(console, 'error').mockImplementation()
  const Faulty = () => {
    throw new Error('broken')
  }
  function Form() {
    const [open, setOpen] = useState(false)
    return (
      <>
        <TextInput aria-label="描述" />
        <Button title="选择" onPress={() => setOpen(true)} />
        <Overlay visible={open} onClose={() => setOpen(false)}>
          <Faulty />
        </Overlay>
        <OverlayHost />
      </>
    )
  }
  await render(<Form />)
  await fireEvent.changeText(screen.getByLabelText('描述'), '夹具松动')
  await fireEvent.press(screen.getByText('选择'))
  expect(screen.getByText('此内容无法显示')).toBeTruthy()
  await fireEvent.press(screen.getByText('关闭'))
  expect(screen.queryByText('此内容无法显示')).toBeNull()
  expect(screen.getByLabelText('描述')).toHaveDisplayValue('夹具松动')
})

/*
 * Presses and types on form parts from the kit and checks what comes out of them: toasts, refresh
 * events, closed screens and the requests that are written. Toast display, event listeners and
 * navigator are set from outside React, so a test installs its own receivers before it renders.
 * Where the moment of an answer matters, the save hands out a promise whose resolver the test
 * keeps; where the order matters, it takes answers from a queue. The form tests of useForm go one
 * step further and read the written requests back from the test backend.
 */
import { act, fireEvent, render, renderHook, screen, within } from '@testing-library/react-native'
import {
  ClockRow,
  MobileRow,
  Page,
  SaveButton,
  TextRow,
  useFields,
  useForm,
  useItems,
  useSubmit,
} from '../../src/components/kit'
import { OverlayHost } from '../../src/components/OverlayHost'
import type { Outcome } from '../../src/components/saving/submit'
import { ScreenIsShown, ScreenKey } from '../../src/components/screenContext'
import { outdated } from '../../src/services/decisions'
import { listen } from '../../src/services/events'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { putCustomer } from '../../src/services/operations/planning'
import type { Answer } from '../../src/services/api'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

beforeAll(signIn)

test('who decides too late is told so and finds fresh lists, and what he has typed stays', async () => {
  let reloads = 0
  const stop = listen('refreshCustomer', () => reloads++)
  const { result } = await renderHook(() => useSubmit())
  const toasts: string[] = []
  setToastDisplay(text => void toasts.push(text))
  const leave = jest.fn()
  // Every case starts from the same options, and `more` is spread last so that a case can add to
  // them or override them. The default answer is the one for a decision that came too late.
  const late = (more: Outcome, answer: Answer = outdated) =>
    result.current(() => answer, { refreshes: 'refreshCustomer', failure: '发送失败！', leave, ...more })
  expect(await late({ isForm: true })).toBeUndefined()
  // a backend that judges by itself
  expect(await late({}, { code: 500, msg: '该任务已完结' })).toBeUndefined()
  expect(leave).not.toHaveBeenCalled()
  expect(await late({})).toBeUndefined()
  // Three late answers give three reloads in sum but one leave: the form keeps what was typed, the
  // refusal with a message of its own stays open as well, and only the plain late decision leaves.
  expect([leave.mock.calls.length, reloads]).toEqual([1, 3])
  // The reason given by the backend takes the place of the exclamation mark: 发送失败！ with 该任务已完结
  // becomes 发送失败：该任务已完结.
  expect(toasts).toEqual(['已由他人处理，请返回后重新打开', '发送失败：该任务已完结', '已由他人处理，请刷新'])
  stop()
})

// Each row holds the end of the test's name, the answer and what must happen, in that order. An
// answer of undefined stands for a connection that brought none, which gets another text than a
// refusal.
test.each([
  ['tells the list and leaves once it is saved', { code: 200 }, ['list', 'left']],
  ['keeps the form when it is refused', { code: 500 }, ['保存失败，请重新尝试']],
  ['says why it was refused', { code: 500, msg: '编号已存在' }, ['保存失败：编号已存在']],
  ['keeps the form when no answer comes', undefined, ['保存失败，请检查网络']],
])('a save %s', async (_, answer, expected) => {
  const happened: string[] = []
  setToastDisplay(text => happened.push(text))
  const stop = listen('refreshFpWh', () => happened.push('list'))
  await render(<SaveButton save={async () => answer} refreshes="refreshFpWh" leave={() => happened.push('left')} />)
  await fireEvent.press(screen.getByText('确定'))
  // List and leaving are written into the same array as the toasts, so the order is checked too:
  // the list hears of the save before the form is left.
  expect(happened).toEqual(expected)
  stop()
})

test.each([
  ['is still there', ['left']],
  ['looks at another screen above it', ['closed PutCustomer-1']],
  ['has gone back', []],
])('a late answer leads on only who %s', async (where, expected) => {
  const happened: string[] = []
  // Closing by key is told apart from leaving: a form with another screen above it must be removed
  // by its own key, because going back would take away the upper screen.
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn(), close: key => happened.push(`closed ${key}`) })
  // Does nothing until save runs; the promise then puts its resolver here, and the test decides
  // when the answer arrives.
  let answer = (_: Answer) => {}
  const save = () => new Promise<Answer>(resolve => (answer = resolve))
  const Form = ({ isShown }: { isShown: boolean }) => (
    <ScreenKey value="PutCustomer-1">
      <ScreenIsShown value={isShown}>
        <SaveButton save={save} leave={() => happened.push('left')} />
      </ScreenIsShown>
    </ScreenKey>
  )
  const { rerender, unmount } = await render(<Form isShown />)
  await fireEvent.press(screen.getByText('确定'))
  // The names of the cases steer the test: "looks" hides the screen, "has" unmounts it, and the
  // first case does neither. Rewording a name changes what is tested.
  if (where.startsWith('looks')) await rerender(<Form isShown={false} />)
  if (where.startsWith('has')) await unmount()
  await act(async () => answer({ code: 200 }))
  expect(happened).toEqual(expected)
  // The navigator is set for the whole module and would otherwise stay in place for the tests that
  // follow.
  setTopLevelNavigator(undefined)
})

test('the fields of a form rest while it is being sent', async () => {
  backend()
  let answer = (_: Answer) => {}
  const save = () => new Promise<Answer>(resolve => (answer = resolve))
  const type = jest.fn()
  await render(
    <ScreenKey value="PutCustomer-2">
      <Page buttons={<SaveButton save={save} leave={() => {}} />}>
        <TextRow label="客户名称" value="" onChangeText={type} />
      </Page>
    </ScreenKey>,
  )
  // Types into the field and returns how many changes have come through so far. The field is
  // looked up even when it is hidden from accessibility, so that the lookup does not fail while
  // the form rests.
  const edit = async () => {
    await fireEvent.changeText(screen.getByLabelText('客户名称', { includeHiddenElements: true }), '东海')
    return type.mock.calls.length
  }
  await fireEvent.press(screen.getByText('确定'))
  expect(await edit()).toBe(0)
  await act(async () => answer({ code: 500 }))
  // The count runs on from 0 to 1, so the text typed during the sending was dropped and not
  // delivered afterwards. A refusal leaves the form open, which is why its fields must work again.
  expect(await edit()).toBe(1)
})

// Each row is wrapped once more because test.each spreads a row into arguments; `later` is thus
// the inner array. It holds nothing, a missing answer, or a string that save returns in place of
// an answer.
test.each([[[]], [[undefined]], [['请填写库位']]])(
  'who leaves a form while something is half done is asked about it, also after presses that came to %j',
  async later => {
    const goOn = async () => ({ code: 200 })
    const answers = [{ code: 400, name: '齿轮 入库', isPartly: true, msg: '库存尚未记入', goOn }, ...later]
    // The number of presses is read before any press, since every save shortens the queue: one
    // press for the first case, two for the others.
    const [presses, save] = [answers.length, async () => answers.shift()]
    const { rerender } = await render(<SaveButton save={save} leave={() => {}} />)
    for (let press = 0; press < presses; press++) await fireEvent.press(screen.getByText('确定'))
    // Replacing the button by the host unmounts the form, which is how the user leaves it here.
    // The question has to outlive the form to appear in the host.
    await rerender(<OverlayHost />)
    await fireEvent.press(await screen.findByText('放弃'))
    expect(screen.queryByText('“齿轮 入库”：库存尚未记入')).toBeNull()
  },
)

test('what was half done is forgotten once its form was stored in another way', async () => {
  const giveUp = jest.fn(async () => {})
  const rest = { code: 400, name: '排产', isPartly: true, msg: '生产计划尚未记入', goOn: async () => ({}), giveUp }
  // The half done answer is followed by a plain refusal and then by a success. The refusal stores
  // nothing, so what was half done has to be remembered across it until the third press.
  const answers: Answer[] = [rest, { code: 400, msg: '该日已满' }, { code: 200 }]
  await render(<SaveButton save={async () => answers.shift()} leave={() => {}} />)
  await fireEvent.press(screen.getByText('确定'))
  expect(giveUp).not.toHaveBeenCalled()
  await fireEvent.press(screen.getByText('确定'))
  await fireEvent.press(screen.getByText('确定'))
  expect(giveUp).toHaveBeenCalledTimes(1)
})

test.each([
  [{ name: '照明' }, ['放弃', '重新提交']],
  // others may have changed it since
  [{ name: '照明', isStale: true }, ['确定']],
])('who has left a form that was not stored is offered %j', async (told, buttons) => {
  let answer = (_: Answer) => {}
  const save = () => new Promise<Answer>(resolve => (answer = resolve))
  const { rerender } = await render(<SaveButton save={save} leave={() => {}} />)
  await fireEvent.press(screen.getByText('确定'))
  await rerender(<OverlayHost />)
  // The form is already gone when the answer arrives, so a question in the host is the only place
  // where the user can still learn of it.
  await act(async () => answer(told))
  expect(await screen.findByText('“照明”没有提交成功')).toBeOnTheScreen()
  const shown = screen.getAllByRole('button')
  // Compares the labels in the order in which the buttons stand; the pattern matches any text that
  // is not empty.
  expect(shown.map(button => within(button).getByText(/./).props.children)).toEqual(buttons)
  // Answers the question, so that it is not left open when the test ends.
  await fireEvent.press(shown[0])
})

describe('a form', () => {
  const stored = { id: 7, customerName: '东海船舶', currency: null, customerPhoneNb: '0574', gmtCreat: 1 }
  const blank = { id: null, customerName: null, currency: '人民币', customerPhoneNb: null }
  const bodies = () => writes().map(({ method, body }) => [method, body])
  // Returns the result holder and not the form itself: `current` is replaced with each render, so
  // it has to be read anew after every change.
  const open = async (record?: object) => (await renderHook(() => useForm(putCustomer, blank, record))).result

  test('sends of a stored record what was touched, also when it was emptied or set back', async () => {
    backend()
    const form = await open(stored)
    // Only the fields named in the blank are taken over, so gmtCreat falls away. A null in the
    // record wins over the blank's default, so currency stays null and does not become 人民币.
    expect(form.current.values).toEqual({ id: 7, customerName: '东海船舶', currency: null, customerPhoneNb: '0574' })
    // Nothing was touched, so save reports success without writing anything.
    expect(await form.current.save()).toEqual({ code: 200 })
    expect(bodies()).toEqual([])
    await act(async () => form.current.text('customerPhoneNb').onChangeText(''))
    await form.current.save()
    // The first save has stored an empty number, so setting the old one back is a real change. A
    // comparison with the record as it was opened would lose it.
    await act(async () => form.current.text('customerPhoneNb').onChangeText('0574'))
    await form.current.save()
    // What is handed to save is added to the touched fields for this request, though it was not
    // typed into the form.
    await form.current.save({ currency: '欧元' })
    expect(bodies()).toEqual([
      ['PUT', { id: 7, customerPhoneNb: '' }],
      ['PUT', { id: 7, customerPhoneNb: '0574' }],
      ['PUT', { id: 7, customerPhoneNb: '0574', currency: '欧元' }],
    ])
  })

  test('sends all of a new record, and from then on what is touched', async () => {
    backend()
    const form = await open({ customerName: '北河水务' })
    await form.current.save()
    // The new record now has an id, which turns the next save from a POST of everything into a PUT
    // of the id and the touched fields. The name is not sent again.
    await act(async () => form.current.set({ id: 8 }))
    await act(async () => form.current.set({ customerPhoneNb: '0575' }))
    await form.current.save()
    expect(bodies()).toEqual([
      ['POST', { ...blank, customerName: '北河水务' }],
      ['PUT', { id: 8, customerPhoneNb: '0575' }],
    ])
  })

  test('sends a report whole', async () => {
    backend()
    const { result } = await renderHook(() => useForm(putCustomer, { id: 7, currency: null }))
    // Handing over the values themselves makes every field part of the request, including a
    // currency of null that nobody touched.
    await result.current.save(result.current.values)
    expect(bodies()).toEqual([['PUT', { id: 7, currency: null }]])
  })
})

// Full-width digits, points and minus signs become plain ones, and an expected undefined means
// that nothing may be sent. An empty number is allowed. A mobile number loses its blanks, hyphens
// and +86, but a landline with an extension or two numbers in one field stay as typed, since
// joining their digits would spoil them.
test.each([
  ['number', '１２', '12'],
  ['number', '０．５', '0.5'],
  ['number', '0。5', '0.5'],
  ['number', '－3', '-3'],
  ['number', '', ''],
  ['number', '8:30', undefined],
  ['number', '两', undefined],
  ['number', '1,200', undefined],
  ['phone', '138-0000 ０００１', '13800000001'],
  ['phone', '+86 138 0000 0001 ', '13800000001'],
  ['phone', '0574-8812 0034-802', '0574-8812 0034-802'],
  ['phone', '13800000001 13900000001', '13800000001 13900000001'],
])('of a %s typed as %j a form sends %j', async (kind, typed, expected) => {
  const toasts: string[] = []
  setToastDisplay(text => toasts.push(text))
  const save = jest.fn<Promise<Answer>, [object]>(async () => ({ code: 200 }))
  function Room() {
    const { values, text } = useFields({ seats: '4' })
    // The label ends in a colon and a blank, while the toast has to quote 座位数 without them.
    const row = { label: '座位数： ', ...text('seats') }
    return (
      <>
        {kind === 'phone' ? <MobileRow {...row} /> : <TextRow numeric {...row} />}
        <SaveButton save={() => save(values)} leave={() => {}} />
      </>
    )
  }
  await render(<Room />)
  await fireEvent.changeText(screen.getByLabelText('座位数： '), typed)
  await fireEvent.press(screen.getByText('确定'))
  expect(save.mock.calls).toEqual(expected === undefined ? [] : [[{ seats: expected }]])
  expect(toasts).toEqual(expected === undefined ? ['“座位数”只能填写数字'] : [])
})

// The value is in seconds since midnight: 8:30 gives 8 × 3600 + 30 × 60 = 30600, and 24:00 gives
// 86400 as the highest value allowed. Two empty fields mean 0. Minutes of 75 or a time of 24:30
// stop the save.
test.each([
  ['8', '30', 30_600],
  ['24', '', 86_400],
  ['', '', 0],
  ['8.', '', undefined],
  ['8', '75', undefined],
  ['24', '30', undefined],
])('%s:%s is a time of a day, or is not sent', async (hours, minutes, expected) => {
  const toasts: string[] = []
  setToastDisplay(text => toasts.push(text))
  const save = jest.fn<Promise<Answer>, [object]>(async () => ({ code: 200 }))
  function Rule() {
    // Starts at 1:00, so that an expected 0 can only come from emptying both fields.
    const { values, choice } = useFields({ start: 3600 })
    return (
      <>
        <ClockRow label="上班时间" {...choice('start')} />
        <SaveButton save={() => save(values)} leave={() => {}} />
      </>
    )
  }
  await render(<Rule />)
  await fireEvent.changeText(screen.getByLabelText('上班时间点'), hours)
  await fireEvent.changeText(screen.getByLabelText('上班时间分'), minutes)
  await fireEvent.press(screen.getByText('确定'))
  expect(save.mock.calls).toEqual(expected === undefined ? [] : [[{ start: expected }]])
  expect(toasts).toEqual(expected === undefined ? ['“上班时间”应为00:00至24:00'] : [])
})

test('what is typed into one block of a batch stays there', async () => {
  const { result } = await renderHook(() => useItems([{ part: '叶轮' }, { part: '' }]))
  // The second block is addressed by its index, and the first must keep its 叶轮.
  await act(async () => result.current.fields(1).text('part').onChangeText('转子'))
  expect(result.current.items).toEqual([{ part: '叶轮' }, { part: '转子' }])
})

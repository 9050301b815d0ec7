/*
 * Renders the controls for choosing something and checks what they show and report after presses,
 * scrolling and typing. Small wrapper components hold the state that a real caller would hold, so
 * that a choice comes back to the control as a prop. Scrolling is simulated by handing made-up
 * offsets and sizes to scrollAround. Namesakes, tab colours and random colours are checked partly
 * or wholly through plain functions.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { CheckBox, ControlledCheckBox } from '../../src/components/CheckBox'
import { DatePicker } from '../../src/components/DatePicker'
import { tabColor } from '../../src/components/IconTabBar'
import { people, PersonRow } from '../../src/components/kit'
import { OverlayHost } from '../../src/components/OverlayHost'
import { RadioGroup } from '../../src/components/RadioGroup'
import { TabView } from '../../src/components/TabView'
import { randomColor, SecondTimer } from '../../src/components/UiKit'
import { backend, signIn } from '../backend'
import { scrollAround } from '../scroll'
import { Dimensions, Text } from 'react-native'

test('a check row keeps its own tick, a controlled one shows its caller’s', async () => {
  const clicked = jest.fn()
  const Rows = ({ ticked }: { ticked: boolean }) => (
    <>
      <CheckBox leftText="自己" isChecked={ticked} onClick={clicked} />
      <ControlledCheckBox leftText="受控" isChecked={ticked} />
      <CheckBox leftText="不可用" disabled onClick={clicked} />
    </>
  )
  const ticks = () => screen.getAllByRole('checkbox').map(row => row.props.accessibilityState.checked)
  const { rerender } = await render(<Rows ticked={false} />)
  for (const row of screen.getAllByRole('checkbox')) await fireEvent.press(row)
  // All three rows were pressed, but the controlled one has no onClick and the disabled one does
  // not report, which leaves one call with the new tick.
  expect(clicked.mock.calls).toEqual([[true]])
  expect(ticks()).toEqual([true, false, false])
  await rerender(<Rows ticked />)
  // The new prop ticks the controlled row, while the first row had already ticked itself.
  expect(ticks()).toEqual([true, true, false])
})

test('a radio group finds its choice whether ids came as numbers or as text', async () => {
  const choose = jest.fn()
  const lines = [
    { label: '总装一线', value: 1 },
    { label: '总装二线', value: '2' },
  ]
  await render(<RadioGroup choices={lines} value={2} onChange={choose} />)
  // The number 2 has to match the text '2'. What onChange hands out is the value as the caller
  // wrote it, here the number 1.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('总装二线')
  await fireEvent.press(screen.getByText('总装一线'))
  expect(choose).toHaveBeenCalledWith(1)
})

test('of hundreds to choose from those are drawn that were scrolled to or searched for', async () => {
  const machines = Array.from({ length: 300 }, (_, value) => ({ label: `机床${value}号`, value }))
  const Machines = () => {
    const [value, setValue] = useState(250)
    return <RadioGroup choices={machines} value={value} onChange={setValue} />
  }
  await render(<Machines />)
  await fireEvent.press(screen.getByText('机床3号'))
  // nothing moves under the finger
  expect(screen.getAllByRole('radio')[0]).toHaveTextContent('机床250号')
  const drawn = () => screen.getAllByRole('radio').length
  const first = drawn()
  expect(first).toBeLessThan(100)
  // 1500 + 330 reaches beyond the content height of 1760, so the list counts as scrolled to its
  // end and draws a second batch of the same size.
  await scrollAround(screen.getByText('机床0号'), {
    contentOffset: { y: 1500 },
    contentSize: { height: 1760 },
    layoutMeasurement: { height: 330 },
  })
  expect(drawn()).toBe(2 * first)
  await fireEvent.changeText(screen.getByLabelText('筛选'), '99')
  // 99 occurs in the labels of machines 99, 199 and 299. The filter searches all 300 and not just
  // the rows drawn so far.
  expect(drawn()).toBe(3)
})

test('people of the same name are told apart by their departments, and there by their numbers', () => {
  const staff = [
    { realName: '王伟', departmentName: '质量部' },
    { realName: '李静', departmentName: '质量部' },
    { realName: '王伟', departmentName: '生产部', mobile: '13800000001' },
    { realName: '王伟', departmentName: '生产部', mobile: '13800000002' },
  ]
  // A name that occurs once stays bare. The department is enough for the first 王伟, but the two in
  // 生产部 also need their numbers.
  const names = ['王伟（质量部）', '李静', '王伟（生产部）（13800000001）', '王伟（生产部）（13800000002）']
  expect(people(staff).map(({ label }) => label)).toEqual(names)
})

test('a search that opens again shows which of two namesakes was chosen', async () => {
  signIn()
  backend(() => ({ code: 200, dataSource: ['138', '139'].map(mobile => ({ realName: '何建平', mobile })) }))
  const Form = () => {
    // The form keeps nothing but the name, which both people share. Which of them was meant has to
    // be remembered by the row itself.
    const [name, setName] = useState<string | null>()
    return <PersonRow label="员工" placeholder="姓名" chosen={name} onChange={({ realName }) => setName(realName)} />
  }
  await render(
    <>
      <Form />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(screen.getByText('选择'))
  await fireEvent.changeText(screen.getByLabelText('姓名'), '何建平')
  await fireEvent.press(screen.getByText('搜索'))
  await fireEvent.press(await screen.findByText('何建平（139）'))
  await fireEvent.press(screen.getByText('何建平'))
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('何建平（139）')
})

test('a day that the next month does not have becomes its last one', async () => {
  const pick = jest.fn()
  const Form = () => {
    const [open, setOpen] = useState(true)
    return (
      <>
        <DatePicker
          visible={open}
          mode="date"
          value="2026-01-31 14:25:00"
          onChange={pick}
          onClose={() => setOpen(false)}
        />
        <OverlayHost />
      </>
    )
  }
  await render(<Form />)
  // the month's wheel comes to rest one row further
  await scrollAround(screen.getByLabelText('月'), { contentOffset: { y: 44 } })
  await fireEvent.press(screen.getByText('确定'))
  // Months count from 0, so this is 28 February 2026, where January's 31 has been cut to the last
  // day. The time 14:25 is dropped in date mode.
  expect(pick).toHaveBeenCalledWith(new Date(2026, 1, 28))
  expect(screen.queryByText('确定')).toBeNull()
})

test('a page of tabs is made when it is first shown and stays', async () => {
  const made = jest.fn()
  const Page = ({ name }: { name: string }) => {
    // The initialiser of useState runs once per mount, so made counts how often a page is built
    // and not how often it is drawn.
    useState(() => made(name))
    return <Text>{name}的内容</Text>
  }
  const pages = ['进行中', '已解决', '历史'].map(title => ({ key: title, title, render: () => <Page name={title} /> }))
  await render(<TabView pages={pages} start={1} />)
  await fireEvent.press(screen.getByText('历史'))
  await fireEvent.press(screen.getByText('已解决'))
  // 进行中 was not shown and so not made, and going back to 已解决 did not build it a second time.
  expect(made.mock.calls).toEqual([['已解决'], ['历史']])
  expect(screen.getByText('已解决的内容')).toBeTruthy()
})

test('a phone that is being turned stays at its page', async () => {
  const pages = ['进行中', '已解决', '历史'].map(title => ({
    key: title,
    title,
    render: () => <Text>{title}的内容</Text>,
  }))
  await render(<TabView pages={pages} start={2} />)
  const { width } = Dimensions.get('window')
  // The offset stays at one window width while the measured page width changes. Half the width
  // makes it page 2, the one already open, and the full width page 1. Dividing by the window's
  // width would give 1 both times and jump during the turn.
  const tellOf = (measured: number) =>
    scrollAround(screen.getByText('历史的内容'), {
      contentOffset: { x: width },
      layoutMeasurement: { width: measured },
    })
  await tellOf(width / 2)
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('历史')
  await tellOf(width)
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('已解决')
})

test('tab icons fade while their page leaves', () => {
  // Half-way, the leaving icon has the mean of blue and grey: (24 + 204) / 2 = 114. The next icon
  // is still plain grey at that point.
  expect([0, 1].map(index => tabColor(0.5, index))).toEqual(['rgb(114, 174, 229.5)', 'rgb(204, 204, 204)'])
  expect(tabColor(1, 1)).toBe('rgb(24, 144, 255)')
})

test('a countdown stops at 0', async () => {
  jest.useFakeTimers()
  await render(<SecondTimer initialSecond={2} />)
  const shown = []
  for (let second = 0; second < 4; second++) {
    // Each text is read before its second passes, so four readings cover 2, 1, 0 and one second
    // beyond the end, where no -1 may appear.
    shown.push(screen.getByText(/ s$/).props.children.join(''))
    await act(async () => jest.advanceTimersByTime(1000))
  }
  expect(shown).toEqual(['2 s', '1 s', '0 s', '0 s'])
  jest.useRealTimers()
})

test('random colours have six upper-case digits', () => {
  // A small random number must be padded with zeros, since the pattern accepts exactly six digits.
  for (let i = 0; i < 50; i++) expect(randomColor()).toMatch(/^#[0-9A-F]{6}$/)
})

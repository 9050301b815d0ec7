/*
 * Runs the payslip screen against a simulated backend, from reading a month's figures to the POST
 * that stores the payslip. `rowsOf` answers by URL, while `stored`, `fails` and `lacks` let a test
 * change those answers midway; `beforeEach` puts them back and empties `toasts`. The clock is
 * faked because the screen opens on the month before the current one. Wages on screen are in yuan
 * and in the bodies in cents, and since each month has its own piece count, the wage shown tells
 * which month's data has arrived.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { NewPayroll } from '../../src/screens/payroll/NewPayroll'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

const toasts: string[] = []

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
  signIn()
  // Toasts are collected in order instead of shown, so tests can compare the whole list or its
  // last entry. `void` drops the number that `push` returns.
  setToastDisplay(text => void toasts.push(text))
})

const file = {
  id: 3,
  employeeId: 9,
  employeeName: '李晓燕',
  departmentId: 11,
  unitWageCat: 1,
  baseWage: 310_000,
  annualBonus: 100_000,
  performanceBonus: 60_000,
  houseFundEm: 20_050,
  houseFundCom: 40_000,
  specAdditionalDeduct: 100_000,
}

/** As it is stored by now. */
let stored: typeof file & { dividend?: number }
/** Each month has as many pieces as its number says thousands; what `fails` names has no answer. */
let fails: string | undefined
/** What has no rows, which is told by another code. */
let lacks: string | undefined
const rowsOf = (url: string): object[] => {
  const month = Number(/month=(\d+)/i.exec(url)?.[1])
  if (url.includes('shiftOutPutAndPrice')) return [{ finishedAmount: month * 1000, piecePrice: 15 }]
  // September has no plan. In other months 22 + 9 = 31 planned days divide the base wage: 310,000
  // ÷ 31 = 10,000 cents a day. With 20 punches and 1 day of paid leave against 22, one day is
  // missed, which costs 10,000.
  if (url.includes('hrYcq')) return url.includes('MONTH$eq=9') ? [] : [{ attendanceDays: 22, holidays: 9 }]
  if (url.includes('attendanceSts')) return [{ punchTimes: 20 }]
  if (url.includes('leaveSts')) return [{ salaryLeaveLength: 1 }]
  // The base wage comes as a string here, though the screen's own parameters hold a number. The
  // difference in type alone must not count as a changed file.
  if (url.includes('hrSalwel')) return [{ ...stored, baseWage: String(stored.baseWage), gmtModified: 1 }]
  if (url.includes('payRollSts'))
    return [
      {
        accIncome: 3_600_000,
        accIndividualIncomeTax: 108_000,
        // what the statistics tell as well holds in place of the file, but for what they leave open
        baseWage: null,
        specAdditionalDeduct: 150_000,
        communicationSubsidy: 500,
      },
    ]
  return []
}
beforeEach(() => {
  // The month index counts from 0, so this is 5 March and the screen opens on February. The three
  // functions left real let promises settle without the clock being moved.
  jest.useFakeTimers({ now: new Date(2031, 2, 5), doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] })
  fails = undefined
  lacks = undefined
  stored = file
  toasts.length = 0
  backend(({ method, url }) => {
    // A request that fails outright blocks the payslip, whereas code 404 below is an answer that
    // says there are no rows.
    if (fails && url.includes(fails)) throw new TypeError('Network request failed')
    if (lacks && url.includes(lacks)) return { code: 404 }
    return method === 'GET' ? { code: 200, dataSource: rowsOf(decodeURIComponent(url)) } : { code: 200, savedId: 5 }
  })
})
afterEach(() => jest.useRealTimers())

const submit = () => fireEvent.press(screen.getByText('提交工资单'))
const paid = () => sent.filter(({ method }) => method === 'POST').map(({ body }) => body)

test('a payslip is stored with the figures of its own month, and only when all of them are known', async () => {
  fails = 'payRollSts'
  await render(<NewPayroll params={file} />)
  await screen.findByText('点此重试')
  // The yearly statistics are still unread, so submitting is refused with a second toast and
  // nothing is posted.
  await submit()
  expect(toasts).toEqual(['年度工资统计获取失败！请检查网络，或返回重试', '工资数据尚未读取完整，请稍后再提交'])
  fails = undefined
  await fireEvent.press(screen.getByText('点此重试'))
  // 2000 pieces in February
  await screen.findByText('¥ 300')

  // still in the field when the button is pressed
  await fireEvent.changeText(screen.getByLabelText('工资月份'), '1')
  // The month field was never blurred, so the press itself has to notice the change. It loads
  // January instead of storing February's figures: 1000 pieces at 15 cents are 150 yuan.
  await submit()
  expect(toasts.at(-1)).toBe('工资月份已更改，请核对新的数据后再提交')
  await screen.findByText('¥ 150')
  // A trailing point is accepted and stored as 100 cents. A second point is refused, with the
  // field's label in the message.
  await fireEvent.changeText(screen.getByLabelText('其他奖金 ¥'), '1.')
  await fireEvent.changeText(screen.getByLabelText('交通补贴 ¥'), '1.2.')
  await submit()
  expect(toasts.at(-1)).toBe('“交通补贴 ¥”只能填写数字')
  expect(paid()).toEqual([])

  // Tax of the year so far: 3,600,000 + 301,555 − 150,000 = 3,751,555 cents, of which 10 % less
  // 252,000 is 123,155, rounded down. Less the 108,000 already withheld, 15,155 remain. The annual
  // bonus is 0 because the month is January.
  await fireEvent.changeText(screen.getByLabelText('交通补贴 ¥'), '10.05')
  await submit()
  // Lets the promises started by the press settle before the posted bodies are read.
  await act(async () => {})
  // 3100 − 100 + 150 + 600 ÷ 12 + 1 + 10.05 + 5 − 200.50 before tax; the year has just left the first bracket
  expect(paid()).toEqual([
    expect.objectContaining({
      salaryYear: 2031,
      salaryMonth: 1,
      employeeId: 9,
      attendanceDeduct: 10_000,
      performanceWage: 15_000,
      annualBonus: 0,
      performanceBonus: 60_000,
      otherBonus: 100,
      trafficSubsidy: 1005,
      houseFundCom: 40_000,
      communicationSubsidy: 500,
      specAdditionalDeduct: 150_000,
      individualIncomeTax: 15_155,
      netPay: 286_400,
    }),
  ])
})

test('who pays by a salary file that was changed meanwhile sees the new figures first', async () => {
  await render(<NewPayroll params={file} />)
  await screen.findByText('¥ 3100')
  // Changed only after the screen has read the file, so the submit below finds other figures than
  // those shown. It shows the new ones and stores nothing; the second submit finds them unchanged
  // and goes through.
  stored = { ...file, baseWage: 400_000 }
  await submit()
  await screen.findByText('¥ 4000')
  expect(toasts.at(-1)).toBe('工资数据已更改，请核对后再提交')
  expect(paid()).toEqual([])
  await submit()
  await act(async () => {})
  expect(paid()).toEqual([expect.objectContaining({ baseWage: '400000' })])
})

test('a month without a plan of attendance deducts nothing and is not paid', async () => {
  // In November the screen opens on October, whose 10,000 pieces make 1500 yuan.
  jest.setSystemTime(new Date(2031, 10, 5))
  await render(<NewPayroll params={file} />)
  await screen.findByText('¥ 1500')
  await fireEvent.changeText(screen.getByLabelText('工资月份'), '9')
  await fireEvent(screen.getByLabelText('工资月份'), 'blur')
  await screen.findByText('¥ 1350')
  await submit()
  expect(toasts.at(-1)).toBe('未找到该月度应出勤信息！请确认！')
  await fireEvent.changeText(screen.getByLabelText('工资月份'), '13')
  await submit()
  expect(toasts.at(-1)).toBe('请填写正确的工资年份和月份')
  expect(paid()).toEqual([])
})

test('who changes the year and then the month hears nothing of the month in between', async () => {
  // February 2030 is the combination that exists only between the two edits. Asking for it would
  // bring a 404 and with it a toast.
  lacks = 'YEAR$eq=2030&MONTH$eq=2'
  await render(<NewPayroll params={file} />)
  await screen.findByText('¥ 300')
  const [year, month] = ['工资年份', '工资月份'].map(label => screen.getByLabelText(label))
  await fireEvent.changeText(year, '2030')
  await fireEvent(year, 'blur')
  await fireEvent(month, 'focus')
  // Gives a delayed request time to go out while the month field has the focus. The empty list of
  // toasts at the end shows that none was reported.
  await act(() => jest.advanceTimersByTimeAsync(1000))
  await fireEvent.changeText(month, '1')
  await fireEvent(month, 'blur')
  await screen.findByText('¥ 150')
  expect(toasts).toEqual([])
})

test('a month that goes on is paid only by who insists, one to come by nobody', async () => {
  // the first payslip of its year
  lacks = 'payRollSts'
  await render(
    <>
      <NewPayroll params={file} />
      <OverlayHost />
    </>,
  )
  const ask = async (month: string, performanceWage: string) => {
    await fireEvent.changeText(screen.getByLabelText('工资月份'), month)
    await fireEvent(screen.getByLabelText('工资月份'), 'blur')
    await screen.findByText(performanceWage)
  }
  await ask('4', '¥ 600')
  expect(toasts).toEqual([])
  await submit()
  expect(toasts).toEqual(['2031年4月尚未开始，不能提交工资单'])
  await ask('3', '¥ 450')
  // Declines first, then confirms. `paid()` is checked at the start of each round, so the second
  // round also proves that declining stored nothing.
  for (const answer of ['稍后再说', '确定']) {
    expect(paid()).toEqual([])
    await submit()
    expect(screen.getByText('2031年3月尚未结束')).toBeOnTheScreen()
    await fireEvent.press(screen.getByText(answer))
  }
  await act(async () => {})
  expect(paid()).toEqual([expect.objectContaining({ salaryMonth: 3 })])
})

test('what a year ends with is paid with its December alone, unless it was typed', async () => {
  // In January the screen opens on December of the year before, the month in which bonus and
  // dividend are due.
  jest.setSystemTime(new Date(2031, 0, 5))
  stored = { ...file, dividend: 70_000 }
  await render(<NewPayroll params={stored} />)
  // 12,000 pieces
  await screen.findByText('¥ 1800')
  const field = (label: string) => screen.getByLabelText(label)
  const yearEnd = () => [field('年终奖金 ¥').props.value, field('年终分红 ¥').props.value]
  const ask = async (month: string, performanceWage: string) => {
    await fireEvent.changeText(field('工资月份'), month)
    await fireEvent(field('工资月份'), 'blur')
    await screen.findByText(performanceWage)
    return yearEnd()
  }
  expect(yearEnd()).toEqual(['1000', '700'])
  expect(await ask('11', '¥ 1650')).toEqual(['0', '0'])
  await fireEvent.changeText(field('年终分红 ¥'), '20')
  // The bonus comes back from the file with December, while the typed 20 stays in place of the
  // file's 700.
  expect(await ask('12', '¥ 1800')).toEqual(['1000', '20'])
})

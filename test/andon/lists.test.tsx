import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { Seed } from '../../demo/db'
import { OverlayHost } from '../../src/components/OverlayHost'
import { Andon } from '../../src/screens/andon/Andon'
import { AndonM, OpenList } from '../../src/screens/andon/mine'
import { putAndon } from '../../src/services/operations/andon'
import { startPlant } from '../plant'

const month = 30 * 24 * 60 * 60 * 1000

/** For each status a call that waits for the user, "我0" to "我4", and one for somebody else; and an old one. */
const calls: Seed = db => {
  const table = db.table('/andon/andon')
  for (const status of [0, 1, 2, 3, 4]) {
    table.insert({ status, discription: `我${status}`, responderId: 7, startTime: Date.now() })
    table.insert({ status, discription: `他${status}`, responderId: 8, startTime: Date.now() })
  }
  const gmtModified = Date.now() - month
  table.insert({ status: 4, discription: '旧4', responderId: 7, startTime: gmtModified, gmtModified })
}
beforeAll(() => startPlant(calls))

const shows = (...expected: string[]) =>
  waitFor(() => {
    const shown = screen.queryAllByText(/^[我他旧]\d$/).map(({ children }) => children.join(''))
    expect(shown.sort()).toEqual(expected.sort())
  })

test('each list of calls holds those that belong there', async () => {
  const { rerender } = await render(<AndonM />)
  await shows('我0', '我1', '我2')
  await rerender(<OpenList />)
  await shows('我3')

  await rerender(
    <>
      <Andon />
      <OverlayHost />
    </>,
  )
  await shows('我0', '他0', '我1', '他1', '我2', '他2')
  await fireEvent.press(screen.getByText('近日解决'))
  await shows('我3', '他3', '我4', '他4')
  await fireEvent.press(screen.getByText('历史记录'))
  const all = [0, 1, 2, 3, 4].flatMap(status => [`我${status}`, `他${status}`])
  await shows(...all, '旧4')

  // the last day of a period belongs to it, the first too
  const pickToday = async (row: RegExp) => {
    await fireEvent.press(screen.getByText(row))
    await fireEvent.press(screen.getAllByText('确定').at(-1)!)
  }
  await fireEvent.press(screen.getByLabelText('筛选'))
  await pickToday(/最早触发日期/)
  await pickToday(/最晚触发日期/)
  await fireEvent.press(screen.getByText('确定'))
  await shows('我3', '他3', '我4', '他4')

  // what has happened meanwhile is there when a list is shown again, in the part that was asked for
  await fireEvent.press(screen.getByText('正在进行'))
  await putAndon({ discription: '他5', startTime: Date.now() })
  await putAndon({ id: 1, status: 3 })
  await fireEvent.press(screen.getByText('历史记录'))
  await shows('我0', '我3', '他3', '我4', '他4')
  await fireEvent.press(screen.getByText('正在进行'))
  await shows('他0', '我1', '他1', '我2', '他2', '他5')
})

/*
 * Renders a card at status 4, presses both buttons, rerenders it at status 5 and presses them
 * again, collecting the callbacks that ran in `pressed`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { TaskCard } from '../../src/components/cards/TaskCard'

test('a task can be stopped until it is finished, and be edited always', async () => {
  const pressed: string[] = []
  const card = (taskStatus: number) => (
    <TaskCard
      info={{ problem: '错锁', action: '', taskStatus }}
      pageNb={2}
      deleteTask={() => pressed.push(`stop ${taskStatus}`)}
      editTask={() => pressed.push(`edit ${taskStatus}`)}
    />
  )
  const { rerender } = await render(card(4))
  for (const text of ['错锁', '暂无分析', '暂无措施', '返工提交', '· 3 ·']) screen.getByText(text)
  const press = async () => {
    // At status 5 the text must still be found, although pressing it no longer calls `deleteTask`.
    await fireEvent.press(screen.getByText('中止任务'))
    await fireEvent.press(screen.getByText('编辑任务'))
  }
  await press()
  await rerender(card(5))
  await press()
  expect(pressed).toEqual(['stop 4', 'edit 4', 'edit 5'])
})

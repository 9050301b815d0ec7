import { cleanup, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { HeaderBar } from '../../src/app/HeaderBar'
import { HeaderButton, useHeader, type HeaderOptions } from '../../src/components/Header'
import { ScreenKey } from '../../src/components/screenContext'
import { rowOf } from '../../src/app/routes'
import { setTopLevelNavigator, type RouteName } from '../../src/services/navigation'

const navigate = jest.fn()
const goBack = jest.fn()
setTopLevelNavigator({ navigate, goBack })

const Says = (options: HeaderOptions) => {
  useHeader(options)
  return null
}

const show = async (name: RouteName, own: HeaderOptions = {}, params?: object) => {
  await cleanup()
  return render(
    <ScreenKey value="a">
      <HeaderBar id="a" row={rowOf(name)} params={params} onBack={goBack} />
      <Says {...own} />
    </ScreenKey>,
  )
}

test.each<[RouteName, HeaderOptions, object | undefined, string]>([
  ['Setup', {}, undefined, '设置'],
  ['CustomerDetail', { title: '\u00a0信息详情' }, undefined, '\u00a0信息详情'],
  ['SubKpiTargetList', {}, { realName: '刘敏', kpiYear: 2026, kpiType: '年度' }, '刘敏2026年度目标汇总'],
  ['KarList', {}, { kpiYear: 2026, kpiType: '年度' }, '2026年度绩效评估结果'],
  ['PutPurDemand', {}, undefined, ''],
])('the title of %s', async (name, own, params, title) => {
  await show(name, own, params)
  expect(screen.getByRole('heading').children.join('')).toBe(title)
})

test('the row of a route stands above what its screen says, side by side', async () => {
  const left = <HeaderButton label="左" onPress={jest.fn()} />
  const right = <HeaderButton label="右" onPress={jest.fn()} />
  await show('Setup', { left, right })
  expect(screen.getByText('左')).toBeOnTheScreen()
  expect(screen.queryByLabelText('返回')).toBeNull()

  await show('Production', { left })
  expect(screen.queryByRole('button')).toBeNull()

  await show('FpWorld', { left, right })
  await fireEvent.press(screen.getByLabelText('返回'))
  expect(navigate).toHaveBeenCalledWith('Work', undefined)
  expect(screen.getByText('右')).toBeOnTheScreen()

  await show('RDC', { right })
  await fireEvent.press(screen.getByText('新建'))
  expect(navigate).toHaveBeenCalledWith('NewRDC', undefined)
  await fireEvent.press(screen.getByLabelText('返回'))
  expect(goBack).toHaveBeenCalled()
})

test('a screen that has closed leaves nothing in the bar', async () => {
  const { rerender } = await show('Setup', { content: <Text>四个按钮</Text> })
  expect(screen.getByText('四个按钮')).toBeOnTheScreen()
  await rerender(<HeaderBar id="a" row={rowOf('Setup')} />)
  expect(screen.getByRole('heading')).toHaveTextContent('设置')
})

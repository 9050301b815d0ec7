import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { BarTrendCard, PercentTrendCard } from '../../src/components/charts/cards'
import { BarKpiCard, CompareKpiCard, MoneyAreaKpiCard, PercentKpiCard } from '../../src/components/charts/KpiCards'
import { TargetBarChart, TargetPercentChart, type TrendSeries } from '../../src/components/charts/targetCharts'

/** As a phone draws it in a card. */
const draw = async (chart: ReactElement) => {
  await render(chart)
  await fireEvent(lastIn(screen.root!), 'layout', { nativeEvent: { layout: { width: 326, height: 200 } } })
}
const lastIn = ({ children }: typeof screen.root & object) => children.at(-1) as Parameters<typeof fireEvent>[0]
const texts = () => [...JSON.stringify(screen.toJSON()).matchAll(/"content":"([^"]+)"/g)].map(([, text]) => text)

const days: TrendSeries = {
  dataSource: Array.from({ length: 25 }, (_, index) => ({ xValue: index + 1, yValue: 100 + index + 0.4 })),
  yTarget: 120,
}

test('a touch on a bar tells its figure, a second one hides it', async () => {
  await draw(<TargetBarChart chartData={days} />)
  expect(texts()).toEqual(expect.arrayContaining(['1', '25', '100', '124']))
  expect(screen.getByText('目标')).toBeVisible()
  expect(screen.queryByText('平均')).toBeNull()
  const chart = lastIn(screen.getByRole('img'))
  const touch = { nativeEvent: { locationX: 45, locationY: 50 } }
  await fireEvent.press(chart, touch)
  expect(screen.getByText('101.40')).toBeVisible()
  await fireEvent.press(chart, touch)
  expect(screen.queryByText('101.40')).toBeNull()
})

test.each([
  { whole: 100, yValue: 82.5, text: '82.5%' },
  { whole: 1, yValue: 0.00625, text: '0.6%' },
] as const)('$yValue of $whole is $text', async ({ whole, yValue, text }) => {
  await draw(<TargetPercentChart whole={whole} chartData={{ dataSource: [{ xValue: '01', yValue }] }} />)
  expect(texts()).toContain(text)
})

test('a card without figures offers to ask again, one with an empty answer does not', async () => {
  const onPeriod = jest.fn()
  const card = { title: '报废率', period: '周', onPeriod } as const
  await render(<PercentTrendCard {...card} />)
  await fireEvent.press(screen.getByText('加载失败，点此重试'))
  await fireEvent.press(screen.getByText('年'))
  expect(onPeriod.mock.calls).toEqual([['周'], ['年']])
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('周')
  await screen.rerender(<BarTrendCard {...card} chartData={{ dataSource: [] }} />)
  expect(screen.getByText('暂无数据')).toBeVisible()
  expect(screen.queryByText('加载失败，点此重试')).toBeNull()
  await screen.rerender(<BarTrendCard {...card} waiting />)
  expect(screen.queryByText('暂无数据')).toBeNull()
})

test.each([
  {
    card: <BarKpiCard info={{ title: '报废率', total: 1234.5, footLabel: '月均', footValue: 98.5 }} />,
    shown: ['1,234.50', '98.50', '暂无数据'],
  },
  { card: <BarKpiCard info={{ dataSource: [] }} />, shown: ['暂无', '--'] },
  { card: <MoneyAreaKpiCard info={{ total: 12, dataSource: [{ yValue: 3 }] }} />, shown: ['¥12.00'] },
  { card: <PercentKpiCard info={{ total: 0.853, dataSource: { current: 0.4 } }} />, shown: ['85%'] },
  {
    card: <CompareKpiCard info={{ total: 345.6, data: { ytb: 0.123, yhb: -0.05 } }} />,
    shown: ['346', '月同比 12%', '月环比 -5%'],
  },
])('a KPI card shows $shown', async ({ card, shown }) => {
  await render(card)
  for (const text of shown) expect(screen.getAllByText(text)).not.toHaveLength(0)
})

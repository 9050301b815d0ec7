/*
 * Renders the charts and cards and reads the result from the drawn tree, as texts, paths and
 * percentages. No real layout happens in a test, so draw() reports a size by hand before a chart
 * is looked at. lastIn() finds the element that takes this event or a touch, so these tests depend
 * on the order of children in the charts. Cards whose texts do not depend on a width are rendered
 * directly.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { View } from 'react-native'
import { BarTrendCard, PercentTrendCard } from '../../src/components/charts/cards'
import {
  BarKpiCard,
  CompareKpiCard,
  MoneyAreaKpiCard,
  PercentKpiCard,
  ShareKpiCard,
} from '../../src/components/charts/KpiCards'
import {
  BubbleSalesChart,
  CostStepChart,
  DeptBarChart,
  GroupedBarChart,
  ScatterSeriesChart,
} from '../../src/components/charts/furtherCharts'
import { PercentPieChart } from '../../src/components/charts/PercentPieChart'
import { TargetBarChart, TargetPercentChart, type TrendSeries } from '../../src/components/charts/targetCharts'
import { scrollAround } from '../scroll'

/** As a phone draws it in a card. */
const draw = async (chart: ReactElement) => {
  await render(chart)
  // The event goes to the last child of the root. A chart with another element at the end would
  // never learn its width.
  await fireEvent(lastIn(screen.root!), 'layout', { nativeEvent: { layout: { width: 326, height: 200 } } })
}
const lastIn = ({ children }: typeof screen.root & object) => children.at(-1) as Parameters<typeof fireEvent>[0]
/**
 * Collects the content properties from the tree written as JSON; empty texts are left out by the
 * pattern.
 */
const texts = () => [...JSON.stringify(screen.toJSON()).matchAll(/"content":"([^"]+)"/g)].map(([, text]) => text)

/**
 * The figures run from 100.4 to 124.4, so their whole labels are 100 to 124.
 */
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
  // This point lies on the second bar, whose figure is 100 + 1 + 0.4, shown in full as 101.40.
  const touch = { nativeEvent: { locationX: 45, locationY: 50 } }
  await fireEvent.press(chart, touch)
  expect(screen.getByText('101.40')).toBeVisible()
  await fireEvent.press(chart, touch)
  expect(screen.queryByText('101.40')).toBeNull()
})

test('the target of a year does not press the days to the ground', async () => {
  const heightsWith = async (yTarget?: number) => {
    await draw(<TargetBarChart chartData={{ ...days, yTarget }} />)
    // The path of a bar contains its height, so equal paths mean equal heights.
    return [...JSON.stringify(screen.toJSON()).matchAll(/"d":"([^"]+)"/g)].map(([, path]) => path)
  }
  const bars = await heightsWith()
  // Without this, two empty lists would pass as equal below.
  expect(bars).toHaveLength(days.dataSource.length)
  // On a scale up to 36 million, bars of about 100 would be flat, so such a target must not
  // stretch the axis.
  expect(await heightsWith(36_000_000)).toEqual(bars)
})

// The decimals depend on the size: 82.5 per cent gets one, while 0.625 per cent gets two and is
// rounded up to 0.63.
test.each([
  { yValue: 0.825, text: '82.5%' },
  { yValue: 0.00625, text: '0.63%' },
] as const)('a share of $yValue is $text', async ({ yValue, text }) => {
  await draw(<TargetPercentChart chartData={{ dataSource: [{ xValue: '01', yValue }] }} />)
  expect(texts()).toContain(text)
})

const city = (x: string, y: number, z: number) => ({ x, y, z, c: '武汉' })

// the numbers of a drawing that nobody could compute would end the app on Android
test.each<{ name: string; chart: ReactElement; shown: string[] }>([
  {
    name: 'steps down, and steps with gaps between them',
    chart: <CostStepChart chartData={{ xValue: ['节约', '分段'], yValue: [[75, -5], [10, 20, 30, 8], []] }} />,
    shown: ['节约', '-5', '20', '8'],
  },
  {
    name: 'bubbles of nothing and less',
    chart: <BubbleSalesChart chartData={{ tyData: [city('1', 5, 0), city('2', -5, -3)], lyData: [] }} />,
    shown: ['-4', '0', '4'],
  },
  {
    name: 'points far out',
    chart: <ScatterSeriesChart chartData={[{ label: '男', data: [{ x: 3e6, y: 8 }] }]} />,
    shown: ['300万', '8'],
  },
  {
    name: 'a text among the figures',
    chart: <TargetBarChart chartData={{ dataSource: [{ yValue: '若干' as never }, { yValue: '5' as never }] }} />,
    shown: ['5'],
  },
  {
    name: 'no categories',
    chart: <GroupedBarChart chartData={{ xValue: [], yValue: [{ label: '水泵', data: [] }] }} />,
    shown: ['暂无数据'],
  },
])('a chart of $name', async ({ chart, shown }) => {
  await draw(chart)
  const drawn = JSON.stringify(screen.toJSON())
  // The quotes make sure that a whole text is found: 8 does not match within 80.
  for (const text of shown) expect(drawn).toContain(`"${text}"`)
  // One bad value is enough to spoil a path, so the whole tree is searched and not only the
  // labels.
  expect(drawn).not.toMatch(/NaN|Infinity/)
})

test('of many shares only the names in sight are drawn, with a decimal', async () => {
  // The sum is 452.2 + 399 = 851.2, and 452.2 of it is 53.1 per cent.
  const products = Array.from({ length: 400 }, (_, index) => ({ label: `水泵${index}`, value: index ? 1 : 452.2 }))
  // With the View as root, its last child is the chart itself, and draw() sends the layout there.
  await draw(
    <View>
      <PercentPieChart chartData={products} />
    </View>,
  )
  expect(screen.getByText('53.1%')).toBeVisible()
  expect(screen.getAllByRole('button').length).toBeLessThan(40)
  // The offset lies far beyond the end of the list, so the last name must come into sight and the
  // early ones must be taken out.
  await scrollAround(screen.getByText('水泵1'), { contentOffset: { y: 1e5 } })
  expect(screen.getByText('水泵399')).toBeVisible()
  expect(screen.queryByText('水泵1')).toBeNull()
})

// The axis spans 40, from -10 to 30, which puts zero at 25 per cent. The first bar fills the 25
// before it, the second the 75 after it.
test('bars lie on both sides of zero, as long as their figures', async () => {
  const chartData = [-10, 30].map(yValue => ({ xValue: '装配车间', yValue }))
  await render(<DeptBarChart chartData={chartData} />)
  const bars = [...JSON.stringify(screen.toJSON()).matchAll(/"left":"([\d.]+)%","width":"([\d.]+)%"/g)]
  expect(bars.map(([, left, width]) => [left, width])).toEqual([
    ['0', '25'],
    ['25', '75'],
  ])
})

// Missing chartData means failure and an empty dataSource means an answer without figures. While
// waiting, neither is claimed.
test('a card without figures offers to ask again, one with an empty answer does not', async () => {
  const onPeriod = jest.fn()
  const card = { title: '报废率', period: '周', onPeriod } as const
  await render(<PercentTrendCard {...card} />)
  await fireEvent.press(screen.getByText('加载失败，点此重试'))
  await fireEvent.press(screen.getByText('年'))
  // The retry asks for the current period again through the same callback as a change of period.
  expect(onPeriod.mock.calls).toEqual([['周'], ['年']])
  // The period comes from the owner of the card, so pressing another one does not move the mark
  // until the owner passes it in.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('周')
  await screen.rerender(<BarTrendCard {...card} chartData={{ dataSource: [] }} />)
  expect(screen.getByText('暂无数据')).toBeVisible()
  expect(screen.queryByText('加载失败，点此重试')).toBeNull()
  await screen.rerender(<BarTrendCard {...card} waiting />)
  expect(screen.queryByText('暂无数据')).toBeNull()
})

// The first card has no dataSource at all and shows its total beside the notice that there are no
// data. Shares come in as fractions: 0.0042 becomes 0.42%, and -0.05 becomes -5%.
test.each([
  {
    card: <BarKpiCard info={{ title: '报废率', total: 1234.5, footLabel: '月均', footValue: 98.5 }} />,
    shown: ['1,234.50', '98.50', '暂无数据'],
  },
  { card: <BarKpiCard info={{ dataSource: [], footValue: 0 }} />, shown: ['暂无', '--'] },
  { card: <MoneyAreaKpiCard info={{ total: 12, dataSource: [{ yValue: 3 }] }} />, shown: ['¥12.00'] },
  { card: <ShareKpiCard info={{ total: 0.0042, dataSource: [{ yValue: 0.0042 }] }} />, shown: ['0.42%'] },
  { card: <PercentKpiCard info={{ total: 0.853, dataSource: { current: 0.4 } }} />, shown: ['85%'] },
  {
    card: <CompareKpiCard info={{ total: 345.6, data: { ytb: 0.123, yhb: -0.05 } }} />,
    shown: ['346', '月同比 12%', '月环比 -5%'],
  },
])('a KPI card shows $shown', async ({ card, shown }) => {
  await render(card)
  // getAllByText is used because a text may stand on a card more than once; it throws if there is
  // none.
  for (const text of shown) expect(screen.getAllByText(text)).not.toHaveLength(0)
})

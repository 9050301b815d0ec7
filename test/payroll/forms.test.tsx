import { fireEvent, render, screen } from '@testing-library/react-native'
import { EditSalWel } from '../../src/screens/payroll/files'
import { EditPerformanceWage } from '../../src/screens/payroll/prices'
import { backend, signIn, writes } from '../backend'

beforeAll(signIn)

const file = { id: 7, baseWage: 310_000, trafficSubsidy: 20_000, houseFundEm: 20_050 }
const price = { id: 7, piecePrice: 15, hourPrice: 2500 }

test.each([
  ['an allowance', <EditSalWel params={file} />, '交通补贴 ¥ (小数点后2位)', { trafficSubsidy: 1005 }],
  ['a price by the hour', <EditPerformanceWage params={price} />, '小时价格 ¥ (小数点后2位)', { hourPrice: 1005 }],
])('%s is stored in cents, and nothing with it that others may have changed', async (_, form, label, stored) => {
  backend()
  await render(form)
  await fireEvent.changeText(screen.getByLabelText(label), '10.05')
  await fireEvent.press(screen.getByText('确定'))
  expect(writes().map(({ body }) => body)).toEqual([{ id: 7, ...stored }])
})

/*
 * Types 10.05 into one field of each payroll form and reads the bodies written to the backend. The
 * comparison is exact: 1005 cents and the id, but no `baseWage` or other amount the form was
 * opened with, which would overwrite a newer value.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { EditSalWel } from '../../src/screens/payroll/files'
import { EditPerformanceWage } from '../../src/screens/payroll/prices'
import { backend, signIn, writes } from '../backend'

beforeAll(signIn)

const file = { id: 7, baseWage: 310_000, trafficSubsidy: 20_000, houseFundEm: 20_050 }
const price = { id: 7, piecePrice: 15, hourPrice: 2500 }

test.each([
  { what: '交通补贴', form: <EditSalWel params={file} />, stored: { trafficSubsidy: 1005 } },
  { what: '小时价格', form: <EditPerformanceWage params={price} />, stored: { hourPrice: 1005 } },
])('$what is stored in cents, and nothing with it that others may have changed', async ({ what, form, stored }) => {
  backend()
  await render(form)
  await fireEvent.changeText(screen.getByLabelText(`${what} ¥ (小数点后2位)`), '10.05')
  await fireEvent.press(screen.getByText('确定'))
  expect(writes().map(({ body }) => body)).toEqual([{ id: 7, ...stored }])
})

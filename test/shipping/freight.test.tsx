import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { EditFreight } from '../../src/screens/shipping/freight'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, signIn, writes } from '../backend'

const toast = jest.fn()
beforeAll(() => {
  signIn()
  setToastDisplay(toast)
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
})

const typed = { destination: '苏州', driverName: '陈师傅', driverPhoneNb: '13800000000' }

test.each([
  ['is added', [], { method: 'POST', body: { orderId: 3, ...typed, others: '' } }],
  // only the first record of an order is shown
  ['leaves alone what a colleague has noted meanwhile', [{ id: 8 }], undefined],
])('the freight of an order %s', async (_, made, request) => {
  backend(({ method }) => ({ code: 200, dataSource: method === 'GET' ? made : undefined }))
  await render(<EditFreight params={{ orderId: 3, shipDate: 1_800_000_000_000 }} />)
  await fireEvent.changeText(screen.getByLabelText('发货地址：'), typed.destination)
  await fireEvent.changeText(screen.getByLabelText('司机姓名：'), typed.driverName)
  await fireEvent.changeText(screen.getByLabelText('司机电话：'), typed.driverPhoneNb)
  await fireEvent.press(screen.getByText('确定'))
  if (request) await waitFor(() => expect(writes()).toMatchObject([request]))
  else
    await waitFor(() => expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^已由他人处理/), expect.anything()))
  expect(writes()).toHaveLength(request ? 1 : 0)
})

import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { EditFreight } from '../../src/screens/shipping/freight'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { backend, sent, signIn } from '../backend'

beforeAll(() => {
  signIn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
})

const typed = { destination: '苏州', driverName: '陈师傅', driverPhoneNb: '13800000000' }

test.each([
  ['is added', [], { method: 'POST', body: { orderId: 3, ...typed, others: '' } }],
  // only the first record of an order is shown
  ['joins what a colleague has noted', [{ id: 8 }], { method: 'PUT', body: { id: 8, orderId: 3, ...typed } }],
])('the freight of an order %s', async (_, made, request) => {
  backend(({ method }) => ({ code: 200, dataSource: method === 'GET' ? made : undefined }))
  await render(<EditFreight params={{ orderId: 3, shipDate: 1_800_000_000_000 }} />)
  await fireEvent.changeText(screen.getByLabelText('发货地址：'), typed.destination)
  await fireEvent.changeText(screen.getByLabelText('司机姓名：'), typed.driverName)
  await fireEvent.changeText(screen.getByLabelText('司机电话：'), typed.driverPhoneNb)
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() => expect(sent.at(-1)).toMatchObject(request))
  if (made.length) expect(sent.at(-1)!.body).toEqual(request.body)
})

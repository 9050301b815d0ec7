import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { SaleOrderDetail } from '../../src/screens/planning/orders'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { saveToken } from '../../src/services/storage'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent } from '../backend'

const navigator = { navigate: jest.fn(), goBack: jest.fn() }
const toast = jest.fn()
beforeAll(() => {
  saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 })
  setTopLevelNavigator(navigator)
  setToastDisplay(toast)
})

test('a cancelled order loses its plan, and only then', async () => {
  let code = 500
  backend(() => ({ code }))
  await render(
    <>
      <SaleOrderDetail params={{ id: 7, orderNb: 'XS-7', status: 0 }} />
      <OverlayHost />
    </>,
  )
  const cancel = async () => {
    await fireEvent.press(screen.getByText('取消订单'))
    await fireEvent.press(screen.getByText('确定'))
  }
  const writes = () => sent.map(({ method, url }) => `${method} ${url}`)
  await cancel()
  await waitFor(() => expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^操作失败/), expect.anything()))
  expect(writes()).toEqual(['PUT /sale/saleOrder'])
  expect(navigator.goBack).not.toHaveBeenCalled()

  code = 200
  await cancel()
  await waitFor(() => expect(navigator.goBack).toHaveBeenCalled())
  expect(sent[1].body).toEqual({ id: 7, status: 3 })
  expect(writes().slice(1)).toEqual([
    'PUT /sale/saleOrder',
    'DELETE /lg/lgMps2?ORDER_NB$eq=XS-7',
    'DELETE /lg/lgLfs?ORDER_NB$eq=XS-7',
  ])
})

/*
 * Runs one scenario over the seven kinds of store: filter the list, change a place, show its QR
 * code, delete it. A table row says what differs between them, namely the path, the QR type and
 * the field by which places are found and labelled. The screens are fetched through the routes, so
 * the route names are tested too. List and form are mounted together, because a change made in one
 * must make the other search again.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { ComponentType } from 'react'
import { routes } from '../../src/app/routes'
import { OverlayHost } from '../../src/components/OverlayHost'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn, writes } from '../backend'

const navigate = jest.fn()

beforeAll(() => {
  signIn()
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
  setToastDisplay(() => {})
})

const place = {
  id: 7,
  lineId: 22,
  locationNb: 'A-01',
  lfSiteSn: 3,
  materialNb: 'M1',
  materialName: '水泵',
  currentInventory: 40,
  currentInv: 40,
  locaStatus: 2,
}

const places = { filter: '库位编号： ', column: 'LOCATION_NB$eq', label: '库位代号', field: 'locationNb' }
/**
 * The one store that uses these is found by its delivery stop instead of a place number.
 */
const stops = { filter: '配送站点： ', column: 'LF_SITE_SN$eq', label: '配送站点', field: 'lfSiteSn' }

test.each([
  { store: 'Fp', path: '/lg/lgFpInventory', qrcodeType: 2, ...places },
  { store: 'Sp', path: '/lg/lgSpInventory', qrcodeType: 3, ...places },
  { store: 'Rm', path: '/lg/lgRmInventory', qrcodeType: 4, ...places },
  { store: 'Cs', path: '/ma/maSparepart', qrcodeType: 5, ...places },
  { store: 'Lm', path: '/prd/prdLineRmStock', qrcodeType: 6, ...stops },
  { store: 'Rb', path: '/lg/lgRbInventory', qrcodeType: 7, ...places },
  { store: 'Tj', path: '/lg/lgTjInventory', qrcodeType: 12, ...places },
])('store $store finds, labels, changes and deletes its own places', async row => {
  const { store, path, qrcodeType, filter, column, label, field } = row
  // The cast only satisfies the type of routes; the name really varies with the store. Calling
  // screen loads the component, hence the await.
  const open = async (name: string) => (await routes[name as 'PutFpWh'].screen!()) as ComponentType<{ params?: object }>
  const [List, Detail, Form] = await Promise.all([`${store}Wh`, `${store}WhDetail`, `Put${store}Wh`].map(open))
  backend(({ url }) => ({
    code: 200,
    ...(url.includes('/page') && { page: { records: [place], current: 1, pages: 1 } }),
  }))
  // Lists the filter value of each search in order, with null where the address has no such
  // filter. Lookups of a single place by ID$eq are left out, as they are not searches of the list.
  const searches = () =>
    sent
      .filter(({ url }) => url.startsWith(`${path}/page?`) && !url.includes('ID$eq'))
      .map(({ url }) => new URLSearchParams(url.split('?')[1]).get(column))
  const changes = () => writes().map(({ method, url, body }) => [method, url, body])

  const { rerender } = await render(
    <>
      <List />
      <Form params={place} />
      <OverlayHost />
    </>,
  )
  // Clearing the field must remove the filter from the address, so the middle round gives null.
  // The leading null is the search made on mounting.
  for (const typed of ['3', '', '3']) {
    await fireEvent.press(screen.getByLabelText('筛选'))
    await fireEvent.changeText(screen.getByLabelText(filter), typed)
    // The form below the list has a 确定 of its own, so the last one on the screen is taken, which
    // belongs to the filter dialog.
    await fireEvent.press(screen.getAllByText('确定').at(-1)!)
  }
  expect(searches()).toEqual([null, '3', null, '3'])

  await fireEvent.changeText(screen.getByLabelText(label), '9')
  await fireEvent.press(screen.getByText('确定'))
  // Saving makes the list search a fifth time, without the filter. The change itself may carry
  // only the id and the edited field: sending the stock of 40 along would overwrite movements
  // booked since.
  await waitFor(() => expect(searches()).toEqual([null, '3', null, '3', null]))
  // others have moved goods meanwhile
  expect(changes()).toEqual([['PUT', path, { id: 7, [field]: '9' }]])

  await rerender(
    <>
      <List />
      <Detail params={place} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(screen.getByText('获取二维码'))
  // For Lm the code carries the stop, the number 3, where the other stores put the place number
  // A-01.
  const code = { qrcodeType, materialNb: 'M1', locationNb: store === 'Lm' ? 3 : 'A-01' }
  expect(navigate).toHaveBeenLastCalledWith('GenQRCodeStock', expect.objectContaining(code))
  await fireEvent.press(screen.getByText('删除'))
  await fireEvent.press(screen.getByText('确定'))
  // The sixth search is the reload after the deletion.
  await waitFor(() => expect(searches()).toHaveLength(6))
  expect(changes().slice(1)).toEqual([['DELETE', `${path}?ID$eq=7`, undefined]])
})

// The form was opened with a stock of 40, but a fresh read now gives 15. A typed 38 was counted
// against the old figure, so it must not be saved, and it stays in the field for the user.
test('a typed stock is refused once goods have moved since the form was opened', async () => {
  const PutFpWh = (await routes.PutFpWh.screen!()) as ComponentType<{ params?: object }>
  backend(() => ({ code: 200, page: { records: [{ ...place, currentInventory: 15 }], current: 1, pages: 1 } }))
  await render(<PutFpWh params={place} />)
  await fireEvent.changeText(screen.getByLabelText('当前库存'), '38')
  await fireEvent.press(screen.getByText('确定'))
  expect(writes()).toEqual([])
  expect(screen.getByLabelText('当前库存')).toHaveDisplayValue('38')
})

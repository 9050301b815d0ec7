import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { PutQcccd } from '../../src/screens/purchasing/offers'
import { PutPurchaseOrder } from '../../src/screens/purchasing/PutPurchaseOrder'
import { PutSupplier } from '../../src/screens/purchasing/suppliers'
import { backend, signIn, writes } from '../backend'

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
  signIn()
})

const units: Record<string, string> = { '30021': '千克', '30131': '个' }
beforeEach(() =>
  backend(({ method, url }) => {
    const unit = units[/MATERIAL_NB\$eq=(\d+)/.exec(url)?.[1] ?? '']
    return method === 'GET' ? { code: 200, dataSource: unit ? [{ id: 1, unit }] : [] } : { code: 200, savedId: 9 }
  }),
)
const press = (text: string) => fireEvent.press(screen.getByText(text))
const saved = () => writes().at(-1)?.body as Record<string, unknown>

test('a changed order keeps what the store and the payments tab have booked meanwhile', async () => {
  const order = {
    id: 5,
    purOrderNb: 'CG-1',
    materialNb: '30131',
    unit: '箱',
    unitPrice: 4,
    purAmount: 9,
    arriveDate: 1e12,
  }
  backend(() => ({ code: 200, dataSource: [order] }))
  const view = await render(<PutPurchaseOrder params={{ ...order, status: 0, paymentStatus: 0, insExempted: 1 }} />)
  await fireEvent.changeText(screen.getByLabelText('采购单价： '), '3.9')
  await press('保存')
  expect(saved()).toEqual({ id: 5, unitPrice: '3.9' })
  await fireEvent.changeText(screen.getByLabelText('订购数量： '), '0')
  await press('保存')
  expect(writes()).toHaveLength(1)
  await view.unmount()

  // orders of former times lack what decides about their inspection and payment
  await render(<PutPurchaseOrder params={{ ...order, paymentStatus: null }} />)
  await press('保存')
  expect(saved()).toEqual({ id: 5, paymentStatus: 0, insExempted: 0 })
})

test('the unit is that of the material whose number stands in the form', async () => {
  await render(<PutQcccd params={{ id: 3, materialNb: '30021', unit: '卷' }} />)
  expect(screen.getByText('元/卷')).toBeOnTheScreen()
  const number = screen.getByLabelText('物料编号: ')
  await fireEvent.changeText(number, '30131')
  expect(screen.getByText('元/暂无数据')).toBeOnTheScreen()
  await fireEvent(number, 'blur')
  await act(async () => {})
  expect(await screen.findByText('元/个')).toBeOnTheScreen()
  // saved before the store has been asked
  await fireEvent.changeText(number, '30021x')
  await fireEvent.changeText(number, '30131')
  await press('保存')
  expect(saved()).toMatchObject({ materialNb: '30131', unit: '个' })
  // nobody knows how that is counted
  await fireEvent.changeText(number, '9')
  await press('保存')
  expect(saved()).toMatchObject({ materialNb: '9', unit: null })
})

test('an offer from before the store knew its material gets the unit with the next change', async () => {
  await render(<PutQcccd params={{ id: 3, materialNb: '30021' }} />)
  expect(await screen.findByText('元/千克')).toBeOnTheScreen()
  await fireEvent.changeText(screen.getByLabelText('交付周期： '), '24')
  await press('保存')
  expect(saved()).toEqual({ id: 3, leadTime: '24', unit: '千克' })
})

test('a new supplier and a new offer are stored once when the answer gets lost', async () => {
  const rows: object[] = []
  backend(({ method, body }) => {
    if (method === 'GET') return { code: 200, dataSource: rows }
    rows.push({ id: 5, ...(body as object) })
    throw new TypeError('Network request failed')
  })
  const forms = {
    supplier: <PutSupplier params={undefined} />,
    offer: <PutQcccd params={{ supplierId: 8, supplierName: '恒通' }} />,
  }
  for (const form of Object.values(forms)) {
    rows.length = 0
    const view = await render(form)
    const [name] = screen.getAllByPlaceholderText('请输入')
    await fireEvent.changeText(name!, '恒通弹簧')
    await press('保存')
    expect(rows).toHaveLength(1)
    await view.unmount()
  }
})

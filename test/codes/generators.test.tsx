import { act, fireEvent, render, screen } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { GenQRCodeLineStation } from '../../src/screens/codes/GenQRCodeLineStation'
import { GenQRCodeEc, GenQRCodeEqu, GenQRCodeMr, GenQRCodeStock } from '../../src/screens/codes/generators'
import { MyQRCode } from '../../src/screens/codes/MyQRCode'
import { OverlayHost } from '../../src/components/OverlayHost'
import { QrCode } from '../../src/components/QrCode'
import { dispatch } from '../../src/models'
import { backend, sent, signIn } from '../backend'

jest.mock('../../src/components/QrCode', () => ({ QrCode: jest.fn(() => null) }))
const code = jest.mocked(QrCode)
beforeEach(() => code.mockClear())

const open = (generator: ReactElement) =>
  render(
    <>
      {generator}
      <OverlayHost />
    </>,
  )

const drawn = async () => {
  await fireEvent.press(screen.getByText('生成二维码'))
  return code.mock.lastCall?.[0].text
}

const location = { locationNb: 'A-01', materialNb: 'M1', materialName: '水泵' }

test.each([
  [{ ...location, qrcodeType: 2, lineId: 601 }, '{"lineId":601,"locationNb":"A-01","materialNb":"M1","qrcodeType":2}'],
  [{ ...location, qrcodeType: 4 }, '{"lineId":null,"locationNb":"A-01","materialNb":"M1","qrcodeType":4}'],
  [
    { ...location, qrcodeType: 12 },
    '{"lineId":null,"locationNb":"A-01","materialNb":"M1","materailName":"水泵","qrcodeType":12}',
  ],
  [{ ...location, qrcodeType: 4, materialNb: null }, undefined],
])('the label of a location %p', async (params, text) => {
  await open(<GenQRCodeStock params={params} />)
  expect(await drawn()).toBe(text)
})

test.each([
  {
    generator: <GenQRCodeEqu params={{ equipmentId: 5, equipmentName: '焊机' }} />,
    text: '{"equipmentId":5,"equipmentName":"焊机","qrcodeType":8}',
  },
  { generator: <GenQRCodeEqu params={{ equipmentId: 5 }} />, text: undefined },
  {
    generator: <GenQRCodeMr params={{ roomId: 1, cname: '启明' }} />,
    text: '{"roomId":1,"roomName":"启明","qrcodeType":9}',
  },
  { generator: <GenQRCodeEc params={{ id: 3, checkPoint: '油位' }} />, text: '{"ecListId":3,"qrcodeType":13}' },
])('the label of a machine, a room or a check point says $text', async ({ generator, text }) => {
  await open(generator)
  expect(await drawn()).toBe(text)
})

test('a personal code stands for somebody, or is not drawn', async () => {
  await open(<MyQRCode />)
  expect(code).not.toHaveBeenCalled()
  const me = { id: 31, userId: 7, realName: '李晓燕' }
  await act(async () => void dispatch({ type: 'myInfo/save', payload: { code: 200, dataSource: [me] } }))
  expect(code.mock.lastCall?.[0].text).toMatch(/^{"id":7,"name":"李晓燕",.*"qrcodeType":10}$/)
})

test('a station is chosen from its line; the way of working may stay open', async () => {
  signIn()
  backend(({ url }) => ({
    code: 200,
    dataSource: url.endsWith('/line')
      ? [{ lineId: 601, lineName: '总装线' }]
      : [{ id: 1, lineId: 601, opName: '装配一' }],
  }))
  await open(<GenQRCodeLineStation params={undefined} />)
  await fireEvent.press(await screen.findByText('总装线'))
  await fireEvent.press(await screen.findByText('装配一'))
  expect(await drawn()).toBeUndefined()
  await fireEvent.press(screen.getByText('末尾工序'))
  expect(await drawn()).toBe('{"lineId":601,"opStation":"装配一","isHead":9,"workFlag":null,"qrcodeType":1}')
})

test('a given station asks only for its place in the line', async () => {
  backend()
  await open(<GenQRCodeLineStation params={{ lineId: 601, lineName: '总装线', opStation: '装配一' }} />)
  await fireEvent.press(screen.getByText('起始工序'))
  expect(await drawn()).toContain('"opStation":"装配一"')
  expect(sent).toEqual([])
})

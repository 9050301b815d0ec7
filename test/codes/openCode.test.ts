import { openCode } from '../../src/screens/codes/openCode'
import { ask } from '../../src/components/ask'
import { getState } from '../../src/models'
import { setTopLevelNavigator } from '../../src/services/navigation'

jest.mock('../../src/components/ask')
const asked = jest.mocked(ask)
const navigate = jest.fn()

beforeEach(() => {
  jest.clearAllMocks()
  asked.mockResolvedValue(0)
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
})

const opened = async (code: object) => {
  await openCode(JSON.stringify(code))
  return navigate.mock.lastCall
}

test.each([
  [1, 'ShiftPrdPlan'],
  ['1', 'ShiftPrdPlan'],
  [2, 'NextPrdMission'],
  [null, 'NextPrdMission'],
  [undefined, 'NextPrdMission'],
])('a station that works by %p opens %s and is kept', async (workFlag, route) => {
  const code = { lineId: 601, opStation: '装配一', isHead: 1, workFlag, qrcodeType: 1 }
  expect(await opened(code)).toEqual([route, code])
  expect(getState().workScan).toEqual({ lineId: 601, opStation: '装配一', isHead: 1, workFlag })
})

test.each([
  [2, 'FpWorld'],
  ['3', 'SpWorld'],
  [4, 'RmWorld'],
  [5, 'CsWorld'],
  [6, 'LmWorld'],
  [7, 'RbWorld'],
  [8, 'EquWorld'],
  [9, 'MrWorld'],
  [11, 'Pick'],
])('a code of kind %p opens %s with all that it says', async (qrcodeType, route) => {
  const code = { lineId: null, materialNb: 'M1', qrcodeType }
  expect(await opened(code)).toEqual([route, code])
})

test.each([
  '',
  'https://example.com',
  '6901234567892',
  '{"id":3,"date":"2027-01-01"}',
  '{"qrcodeType":12}',
  '{"qrcodeType":99}',
])('%p is refused, and the next code is read', async text => {
  expect(await openCode(text)).toBe('again')
  expect(asked).toHaveBeenCalledWith(expect.objectContaining({ message: expect.stringContaining('无法识别') }))
  expect(navigate).not.toHaveBeenCalled()
})

test('a person can be given a task', async () => {
  const person = '{"id":"7","name":"王建国","qrcodeType":10}'
  expect(await openCode(person)).toBe('again')
  expect(navigate).not.toHaveBeenCalled()
  asked.mockResolvedValueOnce(1)
  expect(await openCode(person)).toBeUndefined()
  expect(navigate).toHaveBeenCalledWith('NewMission', undefined)
})

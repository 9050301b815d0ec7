import { fireEvent, render, screen } from '@testing-library/react-native'
import { EditBasic } from '../../src/screens/kaizen/EditBasic'
import { nothing, queryOf } from '../../src/screens/kaizen/ProjectFilter'
import { saveToken } from '../../src/services/storage'
import { backend, sent } from '../backend'

test('a text of a project can be rewritten, but not cleared', async () => {
  saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 })
  backend()
  const stages = { id: 7, investByCash: 1200, msDefine: '第1周', msControl: '第5周' }
  await render(<EditBasic params={{ id: 3, stages }} />)
  await fireEvent.changeText(screen.getByLabelText('定义'), '')
  await fireEvent.changeText(screen.getByLabelText('控制'), '第6周')
  await fireEvent.press(screen.getByText('保存'))
  expect(sent.filter(({ method }) => method !== 'GET').map(({ body }) => body)).toEqual([{ id: 7, msControl: '第6周' }])
})

const cents = ['quick', 'CENTS$ge', 'CENTS$le'] as const
const kinds = ['CATEGORY$like', 'STATUS$eq'] as const

test.each([
  ['nothing chosen', {}, kinds, undefined],
  ['the first status', { STATUS$eq: 0 }, kinds, { STATUS$eq: 0 }],
  ['points without a kind', { CENTS$le: '500' }, cents, undefined],
  ['points of another kind', { quick: '待评审', CENTS$le: '500' }, cents, { STATUS$eq: 2 }],
  ['points of projects', { quick: '持续改善', CENTS$le: '500' }, cents, { IS_REGULAR_MEETING$eq: 0, CENTS$le: '500' }],
])('%s: projects are searched by what counts', (_, chosen, names, query) => {
  expect(queryOf({ ...nothing, ...chosen }, names)).toEqual(query)
})

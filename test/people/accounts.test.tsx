/*
 * Drives the account and role screens through their buttons and compares the requests that reach
 * the backend. `OverlayHost` is rendered beside a screen where an action asks for confirmation,
 * since the question appears there. The last test holds every answer back and releases them in an
 * order of its own, to check which answer the name field believes.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { AccDetail, NewAcc } from '../../src/screens/people/accounts'
import { NewRole } from '../../src/screens/people/roles'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { backend, sent, signIn, writes } from '../backend'

beforeAll(signIn)

const press = (text: string) => fireEvent.press(screen.getByText(text))
const saved = () => writes().map(({ method, url, body }) => [method, url, body])

// Without a `password`, no request may be written at all: neither when nothing was typed nor when
// the typed text was cleared again.
test.each([{ typed: ['new-1'], password: 'new-1' }, { typed: ['new-1', ''] }, { typed: [] }])(
  'a password typed as $typed is saved as $password, and nothing else',
  async ({ typed, password }) => {
    backend(() => ({ code: 200, list: [] }))
    const account = { id: 7, username: 'me', accountNonLocked: 1, idNo: '1', mobile: '2', password: 'sealed' }
    await render(
      <>
        <AccDetail params={account} />
        <OverlayHost />
      </>,
    )
    for (const text of typed) await fireEvent.changeText(screen.getByLabelText('重置密码'), text)
    await press('提交变更')
    await press('确定')
    // The body holds the id and the new password alone. The stored value 'sealed', which the
    // screen was given, must not be sent back as if it had been typed.
    expect(saved()).toEqual(password ? [['PUT', expect.stringMatching('/rbac/user$'), { id: 7, password }]] : [])
  },
)

test('the roles of an account go with it', async () => {
  backend(({ method }) => ({ code: 200, page: method === 'GET' && { records: [{ id: 7 }] } }))
  await render(
    <>
      <AccDetail params={{ id: 7, username: 'me' }} />
      <OverlayHost />
    </>,
  )
  await press('删除账户')
  await press('确定')
  // Two deletions in this order: the account first, then its links to roles, found by the user's
  // id.
  expect(saved().map(([, url]) => url)).toEqual(['/rbac/user?ID$eq=7', '/rbac/userRole?USER_ID$eq=7'])
})

test('who comes back to a new role changes that one', async () => {
  // Only the POST brings an id. The screen has to remember 5 for the PUT that follows, or a second
  // role would be created.
  backend(({ method }) => ({ code: 200, savedId: method === 'POST' ? 5 : undefined }))
  const navigate = jest.fn()
  setTopLevelNavigator({ navigate, goBack: () => {} })
  await render(<NewRole />)
  await fireEvent.changeText(screen.getByLabelText('角色名称'), '夜班仓管员')
  await press('确定')
  await fireEvent.changeText(screen.getByLabelText('角色备注'), '夜班收发料')
  await press('确定')
  expect(saved().map(([method, , body]) => [method, body])).toEqual([
    ['POST', { roleName: '夜班仓管员', remark: null }],
    ['PUT', { id: 5, roleName: '夜班仓管员', remark: '夜班收发料' }],
  ])
  // the second answer names no id any more
  expect(navigate.mock.calls).toEqual([1, 2].map(() => ['AuthReg', { roleId: 5 }]))
})

test('a name is taken only when the backend said so, and about this name', async () => {
  // Holds the resolver of each request by the name asked for, so that the test decides when and in
  // which order answers arrive.
  const answers = new Map<string, (answer: Response) => void>()
  backend(({ url }) => new Promise(answer => answers.set(url.split('=')[1]!, answer)))
  await render(<NewAcc />)
  const ask = async (name: string) => {
    const field = screen.getByLabelText('用户账号')
    await fireEvent.changeText(field, name)
    await fireEvent(field, 'blur')
  }
  const answer = (name: string, code: number) => act(async () => answers.get(name)!(Response.json({ code })))
  const verdict = () => screen.queryByText(/已有相同用户名|该用户名可申请/)?.props.children
  const canSave = () => !screen.getByRole('button', { name: '确定' }).props.accessibilityState?.disabled

  await ask('one')
  await ask('two')
  // By now the field holds 'two', so the late answer about 'one' must neither show a verdict nor
  // allow saving.
  await answer('one', 404)
  expect([verdict(), canSave()]).toEqual([undefined, false])
  await answer('two', 200)
  expect([verdict(), canSave()]).toEqual(['已有相同用户名', false])
  await ask('three')
  // Code 200 means the name exists. An unreadable answer here, and code 500 below, leave the name
  // free to apply for.
  await act(async () => answers.get('three')!(new Response('no JSON')))
  expect([verdict(), canSave()]).toEqual(['该用户名可申请', true])
  await ask('four')
  await answer('four', 500)
  expect([verdict(), canSave()]).toEqual(['该用户名可申请', true])
  // Typing alone withdraws the verdict and locks the button until the field is left and an answer
  // comes.
  await fireEvent.changeText(screen.getByLabelText('用户账号'), 'five')
  expect([verdict(), canSave()]).toEqual([undefined, false])
  await ask('four')
  await answer('four', 404)
  await press('确定')
  // Saving begins by asking for the page of users; that request stays unanswered here.
  expect(sent.at(-1)!.url).toMatch('/rbac/user/page')
})

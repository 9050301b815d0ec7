import { holds, nameOf } from '../../src/services/contents'

test('a password is no name to show, and is stored as something else', () => {
  const account = { username: 'wang', password: 'Geheim', realName: '王伟' }
  expect(nameOf(account)).toBe('wang 王伟')
  expect(holds({ id: 5, ...account, password: '$2a$10$x' }, account)).toBe(true)
})

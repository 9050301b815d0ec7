import { spawnSync } from 'node:child_process'

test('a plan is the same on a phone whose clock shows UTC', () => {
  const clock = process.env.TZ === 'UTC' ? 'Asia/Shanghai' : 'UTC'
  const { status, stderr } = spawnSync('node', ['node_modules/jest/bin/jest.js', 'planning/schedule'], {
    env: { ...process.env, TZ: clock },
    encoding: 'utf8',
  })
  expect(status ? stderr : '').toBe('')
})

import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

test('a plan is the same on a phone whose clock shows UTC', async () => {
  const TZ = process.env.TZ === 'UTC' ? 'Asia/Shanghai' : 'UTC'
  // fails with what the other run has printed
  await promisify(execFile)('node', ['node_modules/jest/bin/jest.js', 'planning/schedule'], {
    env: { ...process.env, TZ },
  })
})

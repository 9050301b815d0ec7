import { build, install, main, run } from './tools.js'

main(async () => {
  await install()
  await build()
  // who stops the backend for a moment finds calls and sessions again
  const { MEMORY = 'node_modules/.cache/orvane-plant' } = process.env
  return run('node', ['demo/main.ts'], { env: { MEMORY } })
})

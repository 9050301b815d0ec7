import { build, install, main, run } from './tools.js'

main(async () => {
  await install()
  await build()
  return run('node', ['demo/main.ts'])
})

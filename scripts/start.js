import net from 'node:net'
import { Problem, main, run, install, build } from './tools.js'

const port = Number(process.env.PORT ?? 4000)

const checkPort = () =>
  new Promise((resolve, reject) => {
    const probe = net.createServer()
    probe.on('error', () => reject(new Problem(`Port ${port} is taken. Choose another: PORT=${port + 1} npm start`)))
    probe.listen(port, '127.0.0.1', () => probe.close(resolve))
  })

main(async () => {
  await checkPort()
  await install()
  await build()
  return run('node', ['demo/main.ts'], { env: { PORT: String(port), WEB: 'dist' } })
})

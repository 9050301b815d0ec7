// npm run dev: the app straight from its sources, with the stand-in backend at the next port.
import { install, main, run } from './tools.js'

main(async () => {
  await install()
  const port = Number(process.env.PORT ?? 4000)
  const backend = `http://localhost:${port + 1}`
  const settings = {
    EXPO_NO_DOTENV: '1',
    EXPO_NO_TELEMETRY: '1',
    EXPO_NO_DEPENDENCY_VALIDATION: '1',
    EXPO_PUBLIC_BASE_URL: backend,
    EXPO_PUBLIC_CLIENT_CREDENTIAL: `Basic ${btoa('orvane:development')}`,
    EXPO_PUBLIC_BUCKET: 'bucket',
    EXPO_PUBLIC_REGION_ENDPOINT: backend,
    EXPO_PUBLIC_URL_CDN: `${backend}/bucket/`,
  }
  return Promise.race([
    run('node', ['--watch', 'demo/main.ts'], { env: { PORT: String(port + 1), APP: `http://localhost:${port}` } }),
    run('expo', ['start', '--web', '--port', String(port)], { env: settings }),
  ])
})

// npm run build: the browser app for a web server. What `dist` holds belongs to the stand-in backend.
import fs from 'node:fs'
import { install, main, run } from './tools.js'

const hasSettings = () =>
  Object.keys(process.env).some(name => name.startsWith('EXPO_PUBLIC_')) ||
  fs.readdirSync('.').some(file => file.startsWith('.env'))

main(async () => {
  await install()
  const code = await run('expo', ['export', '-p', 'web', '--output-dir', 'dist-web'])
  if (!code && !hasSettings())
    console.log('\nThere is no file .env: this app fits only the stand-in backend. The README lists the settings.')
  return code
})

// Runs before anything is installed, under whatever Node.js the machine has: no packages, no TypeScript.
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const bin = path.join(root, 'node_modules', '.bin')
const machinePath = process.env.PATH.split(path.delimiter).filter(folder => folder !== bin)
process.chdir(root)

export class Problem extends Error {}

/** Ends with one sentence for the person at the terminal instead of a stack trace. */
export const main = work =>
  work().then(
    code => process.exit(code),
    error => {
      console.error(error instanceof Problem ? `\n${error.message}` : error)
      process.exit(1)
    },
  )

const running = new Set()
let stopping = false
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'])
  process.on(signal, () => {
    stopping = true
    for (const child of running) child.kill('SIGTERM')
    if (!running.size) process.exit(130)
  })
// of several programs the first one to end takes the others with it
process.on('exit', () => running.forEach(child => child.kill('SIGTERM')))

/**
 * Runs a program to its end; with `log` its output goes to that file instead of the terminal.
 * @param {string} program
 * @param {string[]} args
 * @param {{ env?: NodeJS.ProcessEnv, log?: string }} [options]
 * @returns {Promise<number>} the exit code
 */
export const run = (program, args, { env = {}, log } = {}) =>
  new Promise((resolve, reject) => {
    const file = log && fs.openSync(log, 'w')
    const child = spawn(program, args, {
      env: { ...process.env, ...env },
      stdio: log ? ['ignore', file, file] : 'inherit',
    })
    running.add(child)
    child.on('error', error => {
      running.delete(child)
      reject(error.code === 'ENOENT' ? new Problem(`The program "${program}" is not installed.`) : error)
    })
    child.on('exit', code => {
      running.delete(child)
      if (log) fs.closeSync(file)
      if (stopping && !running.size) process.exit(130)
      resolve(code ?? 1)
    })
  })

let folder
let files = 0
/** A new file's name. All of them go away at the end, unless somebody has to read why it failed. */
export const temporary = name => {
  folder ??= fs.mkdtempSync(path.join(os.tmpdir(), 'orvane-'))
  return path.join(folder, `${++files}-${name}`)
}
process.on('exit', code => {
  if (folder && code !== 1) fs.rmSync(folder, { recursive: true })
})

const packages = file => {
  try {
    return JSON.parse(fs.readFileSync(file, 'utf8')).packages
  } catch {
    return {}
  }
}

/** Whether node_modules holds what package-lock.json names; packages for other platforms may be missing. */
const isInstalled = () => {
  const found = packages('node_modules/.package-lock.json')
  return Object.entries(packages('package-lock.json')).every(
    ([name, { version, optional }]) => !name || optional || found[name]?.version === version,
  )
}

export const install = async () => {
  if (!isInstalled()) {
    console.log('Installing the packages: about a minute the first time, then seconds …')
    const log = temporary('npm.log')
    const command = fs.existsSync('node_modules') ? ['install', '--no-save'] : ['ci']
    // the list of what is there: when this installation breaks off, the next start must not believe it
    fs.rmSync('node_modules/.package-lock.json', { force: true })
    const code = await run('npm', [...command, '--no-audit', '--no-fund'], {
      log,
      env: { PATH: machinePath.join(path.delimiter) },
    })
    if (code) {
      const reasons = fs.readFileSync(log, 'utf8').match(/(?<=^npm (?:error|ERR!) )(?!code|errno|syscall).*\S/gm)
      throw new Problem(`The packages could not be installed: ${reasons?.[0] ?? 'npm failed'} (all of it: ${log})`)
    }
  }
  // its binary comes with an install script, and without it the machine's older Node.js would run everything
  if (!fs.existsSync(path.join(bin, 'node')))
    throw new Problem(
      'The project\'s own Node.js is missing, because npm is set to ignore install scripts. Run "npm rebuild node --ignore-scripts=false" and try again.',
    )
  process.env.PATH = [bin, ...machinePath].join(path.delimiter)
}

const filesIn = folder =>
  fs
    .readdirSync(folder, { withFileTypes: true })
    .flatMap(entry => (entry.isDirectory() ? filesIn(path.join(folder, entry.name)) : [path.join(folder, entry.name)]))
    .sort()

/** Builds the browser app into `dist`, unless it was already built from the same sources. */
export const build = async () => {
  const hash = createHash('sha256')
  const sources = [
    'index.ts',
    'app.config.ts',
    'metro.config.cjs',
    'package-lock.json',
    ...filesIn('src'),
    ...filesIn('assets'),
    ...filesIn('public'),
  ]
  for (const file of sources) hash.update(file).update('\0').update(fs.readFileSync(file))
  const stamp = hash.digest('hex')
  const mark = 'dist/built-from'
  if (fs.existsSync(mark) && fs.readFileSync(mark, 'utf8') === stamp) return
  console.log('Building the browser app …')
  const log = temporary('build.log')
  // the settings' own defaults fit the stand-in backend; a developer's settings are for real ones
  const env = { EXPO_NO_DOTENV: '1', EXPO_NO_TELEMETRY: '1', CI: '1' }
  for (const name in process.env) if (name.startsWith('EXPO_PUBLIC_')) env[name] = undefined
  if (await run('expo', ['export', '-p', 'web', '--output-dir', 'dist'], { log, env })) {
    console.error(fs.readFileSync(log, 'utf8').trim())
    throw new Problem('The browser app could not be built; the reason stands above.')
  }
  fs.writeFileSync(mark, stamp)
}

const onPath = program => machinePath.map(folder => path.join(folder, program)).find(file => fs.existsSync(file))
const findChromium = () => ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(Boolean)

/** The browser for the journeys: the setting CHROMIUM, one on the machine, or a newly installed one. */
export const chromium = async () => {
  const chosen = process.env.CHROMIUM
  if (chosen) {
    if (!fs.existsSync(chosen)) throw new Problem(`There is no browser at CHROMIUM=${chosen}.`)
    return chosen
  }
  if (!findChromium() && onPath('apt-get') && process.getuid() === 0) {
    console.log('Installing Chromium …')
    const log = temporary('apt.log')
    const env = { DEBIAN_FRONTEND: 'noninteractive' }
    await run('apt-get', ['update'], { log, env })
    await run('apt-get', ['install', '-y', 'chromium', 'fonts-noto-cjk'], { log, env })
  }
  const found = findChromium()
  if (!found)
    throw new Problem(
      'The journeys need the browser Chromium. Install it (on Debian: "apt-get install chromium fonts-noto-cjk" as root) or name one with CHROMIUM=/path/to/it.',
    )
  return found
}

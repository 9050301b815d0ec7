// npm test                      everything
// npm test -- unit stock        one part, and of its tests only the files whose name contains "stock"
import fs from 'node:fs'
import { Problem, main, run, temporary, install, build, chromium } from './tools.js'

// The plant's clock: where local time is UTC, nobody notices when the two are mixed up
process.env.TZ ??= 'Asia/Shanghai'

const testFiles = (folder, filter) =>
  fs.existsSync(folder)
    ? fs
        .readdirSync(folder, { recursive: true })
        .filter(file => file.endsWith('.test.ts') && file.includes(filter))
        .map(file => `${folder}/${file}`)
    : []

const counts = { passed: 0, failed: 0, skipped: 0 }

const jest = async filter => {
  const report = temporary('jest.json')
  // what the code logs matters to whoever works on that part
  const options = filter ? [filter] : ['--silent']
  const code = await run('jest', ['--json', `--outputFile=${report}`, '--passWithNoTests', ...options])
  if (!fs.existsSync(report)) throw new Problem('Jest could not start; the reason stands above.')
  const result = JSON.parse(fs.readFileSync(report, 'utf8'))
  counts.passed += result.numPassedTests
  // a file that cannot even be loaded has no tests to count
  counts.failed += result.numFailedTests + result.numRuntimeErrorTestSuites
  counts.skipped += result.numPendingTests + result.numTodoTests
  return code === 0
}

/** Files for Node's own test runner; each runs in a process of its own, `parallel` at a time. */
const nodeTests = async (files, { parallel, env } = {}) => {
  if (!files.length) return true
  const report = temporary('tests.tap')
  // a test that failed half-way may leave a server or a stream open
  const options = ['--test', '--test-force-exit', '--test-timeout=300000']
  options.push('--test-reporter=spec', '--test-reporter-destination=stdout')
  options.push('--test-reporter=tap', `--test-reporter-destination=${report}`)
  if (parallel) options.push(`--test-concurrency=${parallel}`)
  const code = await run('node', [...options, ...files], { env })
  const tap = fs.readFileSync(report, 'utf8')
  const count = name => Number(tap.match(new RegExp(`^# ${name} (\\d+)$`, 'm'))?.[1] ?? 0)
  counts.passed += count('pass')
  counts.failed += count('fail') + count('cancelled')
  counts.skipped += count('skipped') + count('todo')
  return code === 0
}

const parts = {
  types: async () =>
    (await run('tsc', ['--noEmit'])) + (await run('tsc', ['--noEmit', '-p', 'tsconfig.web.json'])) === 0,
  lint: async () => (await run('oxlint', ['--type-aware'])) === 0,
  packages: async () => {
    const report = temporary('modules.json')
    await run('expo-modules-autolinking', ['verify', '--json'], { log: report })
    const { duplicates } = JSON.parse(fs.readFileSync(report, 'utf8'))
    for (const { name, version, duplicates: others } of duplicates)
      console.log(
        `${name} ${[version, ...others.map(other => other.version)].join(' and ')}: no phone starts with both`,
      )
    return !duplicates.length
  },
  unit: async filter => {
    const app = await jest(filter)
    return (await nodeTests(testFiles('demo', filter))) && app
  },
  journeys: async filter => {
    const files = testFiles('e2e', filter)
    if (!files.length) return true
    const CHROMIUM = await chromium()
    await build()
    return nodeTests(files, { parallel: 4, env: { CHROMIUM } })
  },
}

main(async () => {
  const [only, filter = ''] = process.argv.slice(2)
  if (only && !parts[only]) throw new Problem(`There is no part "${only}"; there are ${Object.keys(parts).join(', ')}.`)
  await install()
  const rows = []
  for (const part of only ? [only] : Object.keys(parts)) {
    console.log(`\n— ${part} —`)
    const start = Date.now()
    const good = await parts[part](filter)
    rows.push(`${good ? '✔' : '✖'} ${part.padEnd(9)} ${((Date.now() - start) / 1000).toFixed(1)} s`)
  }
  const { passed, failed, skipped } = counts
  console.log(`\n${rows.join('\n')}\n`)
  if (passed + failed + skipped)
    console.log(`${passed} passed, ${failed} failed${skipped ? `, ${skipped} skipped` : ''}`)
  else if (filter) throw new Problem(`No test file's name contains "${filter}".`)
  return rows.some(row => row.startsWith('✖')) ? 1 : 0
})

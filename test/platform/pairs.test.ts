import { readdirSync } from 'fs'
import { join } from 'path'

test('a file and its twin for browsers have the same extension, or Metro takes the phone’s for both', () => {
  const files = readdirSync(join(__dirname, '../../src'), { recursive: true }).map(String)
  const strangers = files.filter(file => {
    const [, name, extension] = /^(.*)\.web\.(tsx?)$/.exec(file) ?? []
    return name && files.includes(`${name}.${extension === 'ts' ? 'tsx' : 'ts'}`)
  })
  expect(strangers).toEqual([])
})

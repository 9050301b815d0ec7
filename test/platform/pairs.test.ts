import { readdirSync } from 'fs'
import { join } from 'path'

const files = readdirSync(join(__dirname, '../../src'), { recursive: true }).map(String)

test('a file and its twin for browsers have the same extension, or Metro takes the phone’s for both', () => {
  const strangers = files.filter(file => {
    const [, name, extension] = /^(.*)\.web\.(tsx?)$/.exec(file) ?? []
    return name && files.includes(`${name}.${extension === 'ts' ? 'tsx' : 'ts'}`)
  })
  expect(strangers).toEqual([])
})

test('no two modules differ by capitals alone: on a Mac, where iPhone apps are built, they are one', () => {
  const modules = new Set(files.map(file => file.replace(/(\.web)?\.tsx?$/, '')))
  expect(new Set([...modules].map(name => name.toLowerCase())).size).toBe(modules.size)
})

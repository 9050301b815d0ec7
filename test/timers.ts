// What a test leaves waiting ends with it, such as a phone that asks every three seconds what became of its request.
// Otherwise it would go on in a world that is gone, and keep the worker from ending.
const { setTimeout, clearTimeout } = globalThis
const waiting = new Set<ReturnType<typeof setTimeout>>()
const wait = (...call: Parameters<typeof setTimeout>) => {
  const timer = setTimeout(...call)
  waiting.add(timer)
  return timer
}
globalThis.setTimeout = Object.assign(wait, setTimeout)
afterAll(() => waiting.forEach(timer => clearTimeout(timer)))

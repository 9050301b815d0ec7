import { listenToBackend } from '../../src/services/messages'
import { backend, sent, signIn } from '../backend'

const message = { title: '按灯报警', body: '水泵总装线' }

/** A stream that a test writes to. */
const openStream = () => {
  let write!: (bytes: Uint8Array) => void
  let close!: () => void
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      write = bytes => controller.enqueue(bytes)
      close = () => controller.close()
    },
  })
  return { write, close, answer: new Response(body, { headers: { 'Content-Type': 'text/event-stream' } }) }
}

/** Lets time pass, and everything happen that follows from it. */
const pass = async (milliseconds = 0) => {
  await jest.advanceTimersByTimeAsync(milliseconds)
  for (let turn = 0; turn < 5; turn++) await new Promise(setImmediate)
}

beforeEach(() => {
  // streams need them
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] })
  signIn()
})
afterEach(() => jest.useRealTimers())

test('messages are heard again after the backend was away, and after a silence', async () => {
  const streams = [openStream(), openStream(), openStream()]
  const answers = [streams[0].answer, new Response('', { status: 502 }), streams[1].answer, streams[2].answer]
  backend(() => answers[sent.length - 1])
  const hear = jest.fn()
  const end = listenToBackend(hear)
  const say = async ({ write }: (typeof streams)[number]) => {
    const bytes = new TextEncoder().encode(`id: ${hear.mock.calls.length}\ndata: ${JSON.stringify(message)}\n\n`)
    // as a network cuts it, in the middle of a character
    write(bytes.slice(0, 24))
    write(bytes.slice(24))
    await pass()
  }
  await pass()
  await say(streams[0])
  expect(hear.mock.calls).toEqual([[message]])
  expect(sent[0]).toMatchObject({ headers: { Authorization: 'bearer a' } })
  streams[0].close()
  await pass(2000)
  await pass(2000)
  await say(streams[1])
  expect(hear).toHaveBeenCalledTimes(2)
  // nothing tells a phone that the connection has gone
  await pass(50_000)
  await pass(2000)
  await say(streams[2])
  expect(hear).toHaveBeenCalledTimes(3)
  // what was sent in between comes with the next connection
  expect(sent.map(({ url }) => /lastEventId=(.*)/.exec(url)?.[1])).toEqual(['', '0', '0', '1'])
  end()
  await pass(120_000)
  expect(sent).toHaveLength(4)
})

test('a backend without such a stream is asked once a minute', async () => {
  backend(() => ({ code: 404 }))
  const end = listenToBackend(jest.fn())
  for (let minute = 0; minute < 3; minute++) await pass(60_000)
  expect(sent).toHaveLength(4)
  end()
})

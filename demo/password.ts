import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

const hash = (password: string, salt: string) => scryptSync(password, salt, 32, { N: 1024 })

/** What is kept of a password. */
export const sealed = (password: string) => {
  const salt = randomBytes(12).toString('hex')
  return `${salt}:${hash(password, salt).toString('hex')}`
}

export const opens = (password: string, seal: string | null | undefined) => {
  const [salt, kept] = (seal ?? '').split(':')
  return !!salt && !!kept && timingSafeEqual(hash(password, salt), Buffer.from(kept, 'hex'))
}

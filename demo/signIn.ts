/*
 * Serves the addresses for tokens and the one that makes a code for a mobile. Both token routes
 * run through grant, which checks the app's credentials, reads the form and hands a reader of its
 * fields to the function of the route; accounts does the signing in itself.
 */
import { type Context, Hono } from 'hono'
import type { Accounts } from './accounts.ts'
import { formBody } from './body.ts'
import { Refusal } from './refusal.ts'

/** The addresses at which people get their tokens. `client` is the app's own id and secret, joined by ":". */
export const signIn = (accounts: Accounts, client: string | undefined, log: (text: string) => void) => {
  const app = new Hono()

  const field = async (c: Context) => {
    const form = await formBody(c)
    // A field that is missing or not text reads as an empty string, so accounts gets strings only.
    return (name: string) => (typeof form[name] === 'string' ? form[name] : '')
  }
  const grant = async (c: Context, sign: (get: (name: string) => string, deviceId: string) => object) => {
    if (client && c.req.header('Authorization') !== `Basic ${btoa(client)}`)
      return c.json({ error: 'invalid_client', code: 401, msg: '应用凭证不正确' }, 401)
    // The sign function has to be synchronous, as the refusal of a promise would come too late for
    // this catch. Errors other than a Refusal go on to Hono.
    try {
      return c.json(sign(await field(c), c.req.header('deviceId') ?? ''))
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return c.json({ error: 'invalid_grant', code: 401, msg: error.message }, 401)
    }
  }
  app.post('/oauth/token', c =>
    grant(c, (get, deviceId) => {
      if (get('grant_type') === 'password') return accounts.byPassword(get('username'), get('password'), deviceId)
      if (get('grant_type') === 'refresh_token') return accounts.byRefreshToken(get('refresh_token'), deviceId)
      throw new Refusal('不支持的登录方式')
    }),
  )
  app.post('/authentication/mobile', c =>
    grant(c, (get, deviceId) => accounts.byCode(get('mobile'), get('smsCode'), deviceId)),
  )
  app.get('/code/sms', c => {
    const mobile = c.req.query('mobile') ?? ''
    const code = accounts.newCode(mobile)
    // The reply is the same with or without a code.
    if (code) log(`短信验证码 ${mobile}: ${code}`)
    return c.json({ code: 200 })
  })
  return app
}

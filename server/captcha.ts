import { Hono } from 'hono'
import { captchaText, drawCaptcha, makeCaptchas, VISITOR_COOKIE, visitorOf } from './data/captcha'
import type { State } from './state'

/** The captcha picture. A cookie identifies the browser, since a typed text must match the last picture that it got. */
export function captchaPictures(state: () => State) {
  let visitors = 0
  // The seed of the drawing: there are few texts, but each picture looks different.
  let seed = 300
  return new Hono().get('/newapi/user/users/createVerifyImage', (context) => {
    const visitor = visitorOf(context.req.header('cookie') ?? '') || String((visitors += 1))
    const text = captchaText(Number(context.req.query('n')) || 1)
    state().part(makeCaptchas).show(visitor, text)
    return context.body(drawCaptcha(text, (seed += 1)), 200, {
      'content-type': 'image/svg+xml',
      'cache-control': 'no-store',
      'set-cookie': `${VISITOR_COOKIE}=${visitor}; Path=/; SameSite=Lax`,
    })
  })
}

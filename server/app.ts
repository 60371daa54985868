import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { captchaPictures } from './captcha'
import { Control } from './control'
import { files } from './files'
import { groups } from './groups'
import { drawnPictures } from './pictures'
import { makeRoutes, sendReply } from './router'
import { web } from './web'

/** A platform server with a state of its own. It knows nothing of the "/api" under which it is reached. */
export function makeServer() {
  const control = new Control()
  const state = () => control.state
  const app = new Hono()
  app.route('/control', control.routes())
  // The app on a phone is of another origin. The controls, which come before this, are not for it.
  app.use(cors({ origin: '*' }))

  for (const server of ['platform', 'image', 'cloud', 'material', 'courier', 'update'])
    app.use(`/${server}/*`, control.watch)
  app.route('/platform', captchaPictures(state))
  app.route('/', makeRoutes(state, groups))
  app.route('/', files(state))
  app.route('/pictures', drawnPictures)
  app.route('/', web(state))

  app.notFound((context) => {
    const { method, path } = context.req
    if (!/^\/(platform|image|cloud|material)\//.test(path)) return context.text('404', 404)
    const name = path.replace(/^\/platform\//, '')
    return sendReply(context, { status: 0, msg: `测试服务器还没有这个接口：${method} ${name}` })
  })

  return { fetch: (request: Request, connection?: object) => app.fetch(request, connection), control }
}

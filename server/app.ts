import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { captchaPictures } from './captcha'
import { Control } from './control'
import { files } from './files'
import { groups } from './groups'
import { drawnPictures } from './pictures'
import { makeRoutes, sendReply } from './router'
import { web } from './web'

/** A platform server with its own state. Its paths have no "/api" in front: whoever mounts it adds that. */
export function makeServer() {
  const control = new Control()
  const state = () => control.state
  const app = new Hono()
  app.route('/control', control.routes())
  // On a phone the app has another origin. Not for the controls, which are registered above.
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

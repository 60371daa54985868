import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { base } from './answers/base'
import { favourites } from './answers/favourites'
import { goods } from './answers/goods'
import { home } from './answers/home'
import { order } from './answers/order'
import { pictures } from './answers/pictures'
import { shop } from './answers/shop'
import { shopCart } from './answers/shopCart'
import { upload } from './answers/upload'
import { user } from './answers/user'
import { utils } from './answers/utils'
import { captchaPictures } from './captcha'
import { Control } from './control'
import { files } from './files'
import { drawnPictures } from './pictures'
import { makeRoutes, sendReply, type Group } from './router'
import { web } from './web'

/** One file a group of server calls; each registers its answers. */
const groups: Group[] = [base, favourites, goods, home, order, pictures, shop, shopCart, upload, user, utils]

/** A platform server with a state of its own. It knows nothing of the "/api" under which it is reached. */
export function makeServer() {
  const control = new Control()
  const state = () => control.state
  const app = new Hono()
  app.use(cors({ origin: '*' }))
  app.route('/control', control.routes())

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

  return { fetch: (request: Request) => app.fetch(request), control }
}

/*
 * Draws the picture of some goods through the server, sends it back as a search and expects the
 * same goods first in both sources.
 */
import { expect, test } from 'vitest'
import { makeServer } from './app'
import { findGoods, mainView, picture } from './data/goods'

const server = makeServer()
const ask = (path: string, init?: RequestInit) => server.fetch(new Request(`http://market.test${path}`, init))

test.each([10001, 10002, 10007, 10115, 10233, 10342, 10777, 11500, 20007, 20112, 20121])(
  'searching with the picture of goods %i finds them first, on the market and on Taobao',
  async (id) => {
    const goods = findGoods(id)!
    // The server is called directly, so its paths go without the `/api` that `picture` puts in.
    const file = await ask(picture(goods, mainView(goods), 800).replace('/api', ''))
    const img_base64 = Buffer.from(await file.arrayBuffer()).toString('base64')
    for (const source of ['searchMvrGoodsV2', 'searchTbGoods']) {
      const body = JSON.stringify({ img_base64, page: 1, limit: 60, crop: 3 })
      const reply = await ask(`/image/soutu/${source}`, {
        method: 'POST',
        headers: { site: goods.site },
        body,
      })
      const { data } = (await reply.json()) as { data: { title: string }[] }
      // Goods are matched by title. A missing title gives -1 and fails like a wrong place.
      expect(data.findIndex(({ title }) => title === goods.title)).toBe(0)
    }
  },
  20_000,
)

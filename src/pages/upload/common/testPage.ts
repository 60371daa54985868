/** Helpers for tests of a platform's real upload page, from the server's replies to the sent product. */
import { expect, vi } from 'vitest'
import { aGoods, aSourceSku } from '@/components/zrmrv/upload/testRecords'
import type { GoodsUpload } from '@/project/api/upload/submission'
import type { SourceGoods } from '@/project/records/upload'
import { server, type Screen } from '@/testing/app'

const SOON = { timeout: 5000 }

/**
 * Replies to the page's request for the goods: 针织开衫 A12 of the stall 云裳 in category 7, with one main picture, one
 * detail picture and the SKUs 红_M, 红_L, 蓝_M, 蓝_L at 30, 35, 32 and 32 yuan. The user's defaults are a profit of 20 yuan
 * and a stock of 100.
 */
export function givenGoods(more: Partial<SourceGoods> = {}): void {
  const prices = { 红_M: 30, 红_L: 35, 蓝_M: 32, 蓝_L: 32 }
  const goods = aGoods({
    sku_list: Object.entries(prices).map(([key, price]) => aSourceSku(key, price)),
    goods_image_arr: [{ url: 'main.jpg' }],
    image_desc_arr: [{ url: 'detail.jpg' }],
    ...more,
  })
  server.reply('upGoods/getGoodsInfo', goods)
  server.reply('getUploadGoods', { id: 1, lirun_formula: null, lirun: '20', store: '100' })
}

/** Accepts every product: the stand-in server would refuse those in categories that it doesn't know. */
export const acceptProducts = (): void => server.reply('upGoodsV2/upGoods', { id: 1 }, Infinity)

/** Taps until the sheet closes, since the button ignores a tap that follows another one too quickly. */
const confirmSheet = (app: Screen, title: string): Promise<void> =>
  vi.waitFor(async () => {
    await app.tap('确定')
    expect(app.texts('.zr-sheet h2')).not.toContain(title)
  }, SOON)

/** Chooses the value of a property with one value. */
export async function chooseProperty(app: Screen, name: string, value: string): Promise<void> {
  await app.tapInTurn('商品属性:', name, value)
  await confirmSheet(app, '商品属性')
}

/** Chooses a category. `names` is its path from the top of the tree. */
export async function chooseCategory(app: Screen, ...names: string[]): Promise<void> {
  await app.tap('商品分类:')
  await app.wrapper.get('.level-path button').trigger('click')
  await app.tapInTurn(...names)
  await confirmSheet(app, '商品分类')
  await app.answer('确认修改')
}

export async function startUpload(app: Screen): Promise<void> {
  // The button ignores a tap within half a second after another one.
  await vi.waitFor(async () => {
    await app.tap('上 传')
    expect(app.dialog()).toContain('上传检测')
  }, 5000)
  await app.tap('开始上传')
}

/** What each shop shows after the upload. */
export async function uploadResults(app: Screen): Promise<string[]> {
  await vi.waitFor(() => expect(app.dialog()).toContain('上传完成'), SOON)
  return app.texts('.submit-box [role=status]').map((text) => text.slice(text.indexOf('上传')))
}

/** The sent products. Addresses of uploaded files are shortened to the file name, such as "zhutu-00". */
export const sentUploads = (app: Screen): GoodsUpload[] =>
  JSON.parse(
    JSON.stringify(app.sent('upGoodsV2/upGoods')).replace(
      /(https:\/\/media\.example\.com|jfs)\/\d+\/\d+\//g,
      '',
    ),
  ) as GoodsUpload[]

/** Uploads the goods, and expects success in every shop. Returns the sent products. */
export async function listGoods(app: Screen): Promise<GoodsUpload[]> {
  await startUpload(app)
  expect([...new Set(await uploadResults(app))]).toEqual(['上传成功！'])
  return sentUploads(app)
}

/** Any platform's real page under test: from the server's replies through the form to what is sent. */
import { expect, vi } from 'vitest'
import { aGoods, aSourceSku } from '@/components/zrmrv/upload/testRecords'
import type { GoodsUpload } from '@/project/api/upload/submission'
import type { SourceGoods } from '@/project/records/upload'
import { server, type Screen } from '@/testing/app'

const SOON = { timeout: 5000 }

/**
 * In place of the goods that the page asks for: 针织开衫 A12 of the stall 云裳 in category 7, with one main and one
 * detail picture, and 红_M, 红_L, 蓝_M, 蓝_L at 30, 35, 32 and 32. The user adds 20 and stocks 100 of each.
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

/** For a category that the stand-in server doesn't know, and would refuse. */
export const acceptProducts = (): void => server.reply('upGoodsV2/upGoods', { id: 1 }, Infinity)

/** The button drops a tap that follows the last one as quickly as a test's does. */
const confirmSheet = (app: Screen, title: string): Promise<void> =>
  vi.waitFor(async () => {
    await app.tap('确定')
    expect(app.texts('.zr-sheet h2')).not.toContain(title)
  }, SOON)

/** Chooses a value of a property that takes one. */
export async function chooseProperty(app: Screen, name: string, value: string): Promise<void> {
  await app.tapInTurn('商品属性:', name, value)
  await confirmSheet(app, '商品属性')
}

/** Goes down the tree by these names, from its top. */
export async function chooseCategory(app: Screen, ...names: string[]): Promise<void> {
  await app.tap('商品分类:')
  await app.wrapper.get('.level-path button').trigger('click')
  await app.tapInTurn(...names)
  await confirmSheet(app, '商品分类')
  await app.answer('确认修改')
}

export async function startUpload(app: Screen): Promise<void> {
  // The button takes no tap within half a second of the last.
  await vi.waitFor(async () => {
    await app.tap('上 传')
    expect(app.dialog()).toContain('上传检测')
  }, 5000)
  await app.tap('开始上传')
}

/** What each shop shows once the run has ended. */
export async function uploadResults(app: Screen): Promise<string[]> {
  await vi.waitFor(() => expect(app.dialog()).toContain('上传完成'), SOON)
  return app.texts('.submit-box [role=status]').map((text) => text.slice(text.indexOf('上传')))
}

/** The requests that listed the goods. A transferred file stands in them by its name alone: "zhutu-00". */
export const sentUploads = (app: Screen): GoodsUpload[] =>
  JSON.parse(
    JSON.stringify(app.sent('upGoodsV2/upGoods')).replace(
      /(https:\/\/media\.example\.com|jfs)\/\d+\/\d+\//g,
      '',
    ),
  ) as GoodsUpload[]

/** From "上 传" to the end, which has to be a success in every shop. */
export async function listGoods(app: Screen): Promise<GoodsUpload[]> {
  await startUpload(app)
  expect([...new Set(await uploadResults(app))]).toEqual(['上传成功！'])
  return sentUploads(app)
}

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openApp, server } from '@/testing/app'
import { chooseProperty, startUpload, uploadResults } from '../common/testPage'

const ROUTE = '/pages/upload/pdd/pdd'
const WITH_VIDEO = 10007
const SOON = { timeout: 5000 }

/** As far as the tap that starts the upload. */
async function start(id: number) {
  const app = await openApp(ROUTE, { query: { id } })
  await chooseProperty(app, '上市时节', '秋季')
  await startUpload(app)
  return app
}

test.each([
  ['one spec', 10018],
  ['specs from the custom list', 120001],
])('goods with %s are taken as the form makes them', async (_case, id) => {
  const app = await start(id)
  expect(await uploadResults(app)).toEqual(['上传成功！'])
})

test.each([
  ['直接上传', 1],
  ['忽略视频上传', 0],
])('the answer %s sends %i video', async (answer, count) => {
  const app = await start(WITH_VIDEO)
  await app.answer(answer)
  await uploadResults(app)
  expect(app.sent('upPtVideo')).toHaveLength(count)
})

test('backing out of the question about the video starts nothing, and it can be asked again', async () => {
  const app = await start(WITH_VIDEO)
  await app.back()
  expect(app.sent('getSpecValueIds')).toEqual([])
  await app.tap('开始上传')
  expect(app.dialog()).toContain('商品中含有【视频】')
})

test('a run goes on when its page is left', async () => {
  const release = server.hold('upPtImg')
  const app = await start(10018)
  await app.back()
  expect(app.dialog()).toContain('开始上传[10018]')
  await app.back()
  expect(app.routes()).not.toContain(ROUTE.slice(1))
  release()
  await vi.waitFor(() => expect(app.sent('upGoodsV2/upGoods')).toHaveLength(1), SOON)
})

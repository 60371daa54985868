// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import GoodsImagePopup from '@/components/upload/GoodsImagePopup.vue'
import SpecValueRow from '@/components/upload/SpecValueRow.vue'
import { hideAllMasks } from '@/platform'
import type { UploadSpecValue } from '@/project/records/upload'
import { openApp, server, type Screen } from '@/testing/app'
import { chooseCategory } from './testPage'

const UPLOAD = 'saveTmpImg'
const open = () => openApp('/pages/upload/pdd/pdd', { query: { id: 10001 } })

// jsdom doesn't load pictures.
beforeEach(() => {
  vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLImageElement) {
    queueMicrotask(() => this.onload?.(new Event('load')))
  })
})

/**
 * Confirms the cropper, which needs a real browser, in its place. The picture is still being uploaded when the mask
 * ends.
 */
async function cropPicture(app: Screen): Promise<void> {
  await app.settle()
  const cropper = app.wrapper.getComponent(GoodsImagePopup).getComponent({ name: 'zr-cropper' })
  cropper.vm.$emit('confirm', { path: 'data:image/jpeg;base64,AAAA', size: 3 })
  await app.settle()
  hideAllMasks()
}

test("a picture that uploads slowly is added to its own colour, and the goods can't be uploaded before", async () => {
  const app = await open()
  await app.tap('商品规格')
  const colours = app.wrapper.findAllComponents(SpecValueRow).slice(0, 2)
  const pictures = () => colours.map((row) => (row.props('modelValue') as UploadSpecValue).image)
  const before = pictures()

  const release = server.hold(UPLOAD)
  colours[0].vm.$emit('addImage')
  await cropPicture(app)
  colours[1].vm.$emit('addImage')
  await app.tap('上 传')
  expect(app.toast()).toBe('图片上传中，请稍候！')

  release()
  await app.settle()
  expect(pictures()).toEqual([expect.not.stringContaining(before[0]), before[1]])
  expect(app.wrapper.getComponent(GoodsImagePopup).props('show')).toBe(true)
})

test('a picture that is uploaded after the page was left is not added to the form, which may be being sent', async () => {
  const app = await open()
  await app.tap('商品规格')
  const colour = app.wrapper.getComponent(SpecValueRow)
  const value = colour.props('modelValue') as UploadSpecValue
  const { image } = value
  const release = server.hold(UPLOAD)
  colour.vm.$emit('addImage')
  await cropPicture(app)
  while (app.routes().length > 1) await app.back()
  release()
  await app.settle()
  expect([app.sent(UPLOAD).length, value.image]).toEqual([1, image])
})

test('a picture that is uploaded after a change of category is added to the same colour there', async () => {
  const app = await open()
  await app.tap('商品规格')
  const picture = () => (app.wrapper.getComponent(SpecValueRow).props('modelValue') as UploadSpecValue).image
  const before = picture()
  await chooseCategory(app, '女装', '上装', '衬衫')
  const release = server.hold(UPLOAD)
  app.wrapper.getComponent(SpecValueRow).vm.$emit('addImage')
  await cropPicture(app)
  await chooseCategory(app, '女装', '上装', 'T恤')
  await app.settle()
  expect(picture()).toBe(before)
  release()
  await app.settle()
  expect(picture()).not.toBe(before)
})

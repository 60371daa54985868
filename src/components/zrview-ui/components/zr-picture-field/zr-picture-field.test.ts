// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { requestError } from '@/common/errors'
import { choosePhotos } from '@/testing/choosers'
import { openPart } from '@/testing/part'
import ZrPictureField from './zr-picture-field.vue'

async function openField(start: string | string[], props: { max?: number; uploadError?: string } = {}) {
  const uploads: { arrive: (address: string) => void; fail: () => void }[] = []
  const upload = () =>
    new Promise<string>((arrive, reject) =>
      uploads.push({ arrive, fail: () => reject(requestError('图片过大')) }),
    )
  const { app, part: model } = await openPart(() => ref(start), {
    draw: (value) =>
      h(ZrPictureField, {
        ...props,
        upload,
        modelValue: value.value,
        'onUpdate:modelValue': (next: string | string[]) => (value.value = next),
      }),
  })
  await app.tap('添加图片')
  return { app, model, uploads }
}

test('uploads no more pictures than there is room for, all at once, and shows the mask until the last one is done', async () => {
  const { app, model, uploads } = await openField(['/a', '/b'], { max: 5 })
  await choosePhotos('1.png', '2.png', '3.png', '4.png')
  expect(uploads).toHaveLength(3)
  uploads[2].arrive('/3')
  uploads[1].fail()
  await app.settle()
  expect(app.isMasked()).toBe(true)
  uploads[0].arrive('/1')
  await app.settle()
  expect([model.value, app.isMasked(), app.toast()]).toEqual([['/a', '/b', '/3', '/1'], false, '图片过大'])
})

test.each([
  [[], '一张也没有'],
  [['/a'], ''],
])('with `uploadError`, a failed upload in a field with %j shows "%s"', async (start, toast) => {
  const { app, model, uploads } = await openField(start, { max: 5, uploadError: '一张也没有' })
  await choosePhotos('1.png')
  uploads[0].fail()
  await app.settle()
  expect([model.value, app.toast()]).toEqual([start, toast])
})

test('a field for one picture holds its URL, and an empty text when it has been deleted', async () => {
  const { app, model, uploads } = await openField('')
  await choosePhotos('1.png')
  uploads[0].arrive('/1')
  await app.settle()
  expect([model.value, app.texts('.ph-picture-grid__add')]).toEqual(['/1', []])
  await app.tap('删除图片')
  expect(model.value).toBe('')
})

test('uploads nothing when the user cancels the choice', async () => {
  const { app, uploads } = await openField('')
  await choosePhotos()
  expect([uploads, app.toast()]).toEqual([[], '请选择一张图片'])
})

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

test('uploads no more pictures than there is room for, all at once, behind the mask, and adds them in the order of the choice', async () => {
  const { app, model, uploads } = await openField(['/a', '/b'], { max: 5 })
  await choosePhotos('1.png', '2.png', '3.png', '4.png')
  expect(uploads).toHaveLength(3)
  uploads[2].arrive('/3')
  uploads[1].fail()
  await app.settle()
  expect(app.isMasked()).toBe(true)
  uploads[0].arrive('/1')
  await app.settle()
  expect([model.value, app.isMasked(), app.toast()]).toEqual([
    ['/a', '/b', '/1', '/3'],
    false,
    '1张图片上传失败：图片过大',
  ])
})

test.each([[[]], [['/a']]])(
  '`uploadError` replaces the reason if no picture is added to %j',
  async (start) => {
    const { app, model, uploads } = await openField(start, { max: 5, uploadError: '图片上传失败！' })
    await choosePhotos('1.png')
    uploads[0].fail()
    await app.settle()
    expect([model.value, app.toast()]).toEqual([start, '图片上传失败！'])
  },
)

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

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { callForegroundHooks } from '@/platform/pages/hooks'
import { $api } from '@/project/api'
import { server } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'
import { openPart } from '@/testing/part'
import { useAction } from './useAction'
import { usePictureUpload } from './usePictureUpload'

test('a picture that is refused because the login has ended opens the login', async () => {
  const onSuccess = vi.fn()
  const upload = async (path: string) => (await $api.user.uploadShopImage(path)).data.img_path
  const { app, part } = await openPart(() => usePictureUpload({ upload, onSuccess }))
  server.expireLogins()
  part.chooseAndUpload()
  await choosePhotos('a.png')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
  expect([app.toasts(), onSuccess.mock.calls]).toEqual([['登录失效，请重新登录'], []])
})

test('mask and lock begin when the album closes, while the photos are still being compressed', async () => {
  const { app, part } = await openPart(() => ({
    ...usePictureUpload({ upload: vi.fn(), onSuccess: vi.fn() }),
    ...useAction(),
  }))
  part.chooseAndUpload()
  await choosePhotos(new File([new Uint8Array(600 * 1024)], 'photo.jpg', { type: 'image/jpeg' }))
  const send = vi.fn()
  await part.runAction({ send })
  expect([app.isMasked(), app.toast(), send.mock.calls]).toEqual([true, '图片上传中，请稍候！', []])
})

test('the return from the album, which ends older masks, leaves the mask of the upload', async () => {
  const { app, part } = await openPart(() =>
    usePictureUpload({ upload: () => new Promise(() => {}), onSuccess: vi.fn() }),
  )
  part.chooseAndUpload()
  callForegroundHooks(false)
  await choosePhotos('a.png')
  callForegroundHooks(true)
  await app.settle()
  expect(app.isMasked()).toBe(true)
})

test('a dialog that is closed gives up its pictures: neither the mask nor the lock stays', async () => {
  const dialog = effectScope()
  const { app, part } = await openPart(() => ({
    ...useAction(),
    pictures: dialog.run(() =>
      usePictureUpload({ upload: () => new Promise(() => {}), onSuccess: vi.fn() }),
    )!,
  }))
  part.pictures.chooseAndUpload()
  await choosePhotos('a.png')
  dialog.stop()
  const send = vi.fn()
  await part.runAction({ send })
  expect([app.isMasked(), send.mock.calls]).toEqual([false, [[]]])
})

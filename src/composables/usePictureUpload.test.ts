// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { $api } from '@/project/api'
import { server } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'
import { openPart } from '@/testing/part'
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

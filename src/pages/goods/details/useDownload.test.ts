// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { openPart } from '@/testing/part'
import { useDownload } from './useDownload'
import { usePreview } from './usePreview'

const { phone } = vi.hoisted(() => ({
  phone: {
    httpDownload: vi.fn(),
    saveImageToAlbum: vi.fn(async (_path: string) => {}),
    saveVideoToAlbum: vi.fn(async (_path: string) => {}),
    previewImages: vi.fn(),
  },
}))
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), ...phone }))

beforeEach(() => vi.clearAllMocks())

const refuse = () => Promise.reject(new Error('refused'))

test.each([
  ['a video', 'video', { status: 200 }, undefined, '视频已保存到相册！'],
  ['a picture', 'image', { status: 200 }, undefined, '图片已保存到相册！'],
  ['a picture that the album refuses', 'image', { status: 200 }, refuse, '保存失败！'],
  ['a missing file', 'image', { status: 404 }, undefined, '下载失败!'],
  ['a broken connection', 'video', undefined, undefined, '下载失败!'],
] as const)('the download of %s', async (_, kind, answer, album, toast) => {
  let finish = () => {}
  phone.httpDownload.mockImplementationOnce(
    async ({ onProgress }: { onProgress: (percent: number) => void }) => {
      onProgress(35)
      await new Promise<void>((resolve) => (finish = resolve))
      return answer ? { ...answer, path: 'local' } : refuse()
    },
  )
  if (album) phone.saveImageToAlbum.mockImplementationOnce(album)
  const { app, part } = await openPart(useDownload)
  const { allowDownload, download } = part

  download('file', kind)
  await vi.waitFor(() => expect(phone.httpDownload).toHaveBeenCalled())
  expect(allowDownload.value).toBe(false)
  expect(document.querySelector('.ph-notice--shown')?.textContent).toBe('正在下载35%')
  download('other', kind)
  finish()
  await vi.waitFor(() => expect(allowDownload.value).toBe(true))

  expect(phone.httpDownload).toHaveBeenCalledOnce()
  expect([app.isMasked(), app.toast()]).toEqual([false, toast])
})

test('the preview saves the picture that was pressed long', async () => {
  phone.httpDownload.mockResolvedValueOnce({ status: 200, path: 'local' })
  const { part: preview } = await openPart(usePreview)
  preview(['a', 'b', 'c'], 1)
  const [{ current, menu, onMenu }] = phone.previewImages.mock.lastCall!
  expect([current, menu]).toEqual([1, ['保存图片']])
  onMenu(0, 2)
  await vi.waitFor(() => expect(phone.saveImageToAlbum).toHaveBeenCalledWith('local'))
  expect(phone.httpDownload.mock.lastCall![0].url).toBe('c')
})

import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { requestError } from '@/common/errors'
import { videoAt } from '@/components/zrmrv/upload/common/common'
import { $api } from '@/project/api'
import { unansweredError } from '@/project/api/http'
import type { PictureTransfer } from '@/project/api/upload/files'
import type { GoodsUpload } from '@/project/api/upload/submission'
import type { PddProduct } from '@/project/records/pinduoduoProduct'
import { propertyKind } from '@/project/records/upload'
import type { PddForm } from '../../pdd/service'
import { pddSubmit } from '../../pdd/submit'
import { pddForms } from '../../pdd/testForm'
import { aProperty, pictures } from '../testForm'
import { prepareAttempt, uploadToShops } from './pipeline'
import { submitStatus, uploadStatus, type UploadContext } from './progress'
import type { SubmitSteps, UploadCalls } from './steps'
import { createProgress } from './useUploadProgress'
import { giveLocalValueIds } from './valueIds'

const { aForm } = pddForms

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const reply = <Data>(data: Data) => Promise.resolve({ status: 1, msg: '', data })
const refusal = (msg: string) => Promise.reject(requestError(msg))
const inShop = ({ shop_id, imageUrl }: PictureTransfer) => reply({ url: `${shop_id}/${imageUrl}` })

function setUp(form: PddForm, own: Partial<SubmitSteps<PddForm>> = {}) {
  const calls = {
    uploadImageToPlatform: vi.fn<UploadCalls['uploadImageToPlatform']>(inShop),
    uploadVideoToPlatform: vi.fn<UploadCalls['uploadVideoToPlatform']>(() =>
      reply({ id: 77, url: 'shop.mp4' }),
    ),
    createImageFolderToPlatform: vi.fn<UploadCalls['createImageFolderToPlatform']>(() => reply({ id: 5 })),
    uploadGoods: vi.fn<UploadCalls['uploadGoods']>(() => reply({})),
    getPddUploadSpecIds: vi.fn<UploadCalls['getPddUploadSpecIds']>(({ list }) =>
      reply({ list: list.map(({ name }) => ({ name, spec_id: `id${name}` })) }),
    ),
  }
  const loadShops = vi.fn<UploadContext['loadShops']>(() => Promise.resolve({ data: form.shopList }))
  const maySendAgain = vi.fn<UploadContext['maySendAgain']>(() => Promise.resolve(false))
  const progress = createProgress()
  const context: UploadContext = {
    form,
    pt_id: 1,
    steps: { ...pddSubmit, ...own },
    calls: { ...$api.upload, ...calls },
    loadShops,
    maySendAgain,
  }
  const start = (withVideo = true) => {
    if (progress.submitStatus !== submitStatus.uploading) prepareAttempt(progress, form.shopList)
    return uploadToShops(progress, context, withVideo)
  }
  return {
    ...calls,
    loadShops,
    maySendAgain,
    start,
    async run(withVideo = true) {
      calls.uploadImageToPlatform.mockClear()
      void start(withVideo)
      await vi.runAllTimersAsync()
    },
    sent: () => calls.uploadImageToPlatform.mock.calls.map(([request]) => request),
    products: () =>
      calls.uploadGoods.mock.calls.map(
        ([request]: [GoodsUpload, ...unknown[]]) => request.up_data as PddProduct,
      ),
    results: () => [progress.submitStatus, ...progress.submitShopList.map((shop) => shop.upload_msg)],
  }
}

const DONE = '上传成功！'

describe('pictures', () => {
  it('are named and uploaded by kind; entries without an address are left out', async () => {
    const form = aForm()
    Object.assign(form.uploadDatas, {
      goods_images: pictures('a', '', 'a'),
      baidi_image: pictures('white'),
      vertical_image: pictures('tall'),
      desc_images: pictures('a', ''),
    })
    form.uploadDatas.sku_list[0].image = ''
    const made = setUp(form)
    await made.run()

    expect(
      made.sent().map(({ imageName, imageType, imageUrl }) => `${imageName} ${imageType} ${imageUrl}`),
    ).toEqual([
      'zhutu-00 1 a',
      'zhutu-01 1 a',
      'sku_img-01 3 红.jpg',
      'sku_img-02 3 蓝.jpg',
      'baidi-00 5 white',
      'baidi-00 4 tall',
      'xqt-00 2 a',
    ])
    expect(made.products()[0].items.map(({ sku_img }) => sku_img)).toEqual([
      '',
      '1/红.jpg',
      '1/蓝.jpg',
      '1/蓝.jpg',
    ])
  })

  it('are uploaded fifteen at a time, and one more starts 100 ms after each reply', async () => {
    const form = aForm()
    form.uploadDatas.desc_images = pictures(...Array.from({ length: 15 }, (_, index) => `d${index}`))
    const made = setUp(form)
    const answers: (() => void)[] = []
    made.uploadImageToPlatform.mockImplementation(
      (request) => new Promise((resolve) => answers.push(() => resolve(inShop(request)))),
    )
    const sentAfter = async (milliseconds: number) => {
      await vi.advanceTimersByTimeAsync(milliseconds)
      return answers.length
    }

    void made.start()
    expect(await sentAfter(5000)).toBe(15)
    answers[3]()
    expect(await sentAfter(50)).toBe(15)
    answers[0]()
    expect([await sentAfter(49), await sentAfter(1), await sentAfter(50), await sentAfter(5000)]).toEqual([
      15, 16, 17, 17,
    ])
    expect(made.sent().at(-1)?.imageName).toBe('xqt-13')
    expect(made.uploadGoods).not.toHaveBeenCalled()
  })

  it.each([
    [10, [2, DONE, DONE]],
    [11, [-2, '图片上传失败:忙', '图片上传失败:忙']],
  ])('with %i failed requests in each shop', async (failures, results) => {
    const made = setUp(aForm(2))
    made.uploadImageToPlatform.mockImplementation((request) => {
      const tries = made
        .sent()
        .filter((one) => one.shop_id === request.shop_id && one.imageUrl === 'main.jpg')
      return request.imageUrl === 'main.jpg' && tries.length <= failures ? refusal('忙') : inShop(request)
    })
    void made.start()
    await vi.advanceTimersByTimeAsync(0)
    // Retries have no pause, and the second shop waits.
    expect(made.sent().map(({ shop_id }) => shop_id)).toEqual(Array(11 + 3).fill(1))
    await vi.runAllTimersAsync()
    expect(made.results()).toEqual(results)
  })

  it('share the limit of failed requests with the video; the message names a detail picture before a SKU picture', async () => {
    const form = aForm()
    form.uploadDatas.goods_video = videoAt('a.mp4')
    const made = setUp(form)
    for (let count = 0; count < 10; count++)
      made.uploadVideoToPlatform.mockImplementationOnce(() => refusal('忙'))
    made.uploadImageToPlatform.mockImplementation((request) =>
      request.imageType === 1 ? inShop(request) : refusal(request.imageName),
    )
    await made.run()
    expect(made.sent()).toHaveLength(4)
    expect(made.results()).toEqual([-2, '图片上传失败:xqt-00'])
    expect(made.uploadGoods).not.toHaveBeenCalled()
  })

  it.each([
    [5, [2, DONE]],
    [1, [-2, '图片上传失败:平台未返回文件地址']],
  ])('of type %i whose replies have no address', async (type, results) => {
    const form = aForm()
    form.uploadDatas.baidi_image = pictures('white')
    const made = setUp(form)
    made.uploadImageToPlatform.mockImplementation((request) =>
      request.imageType === type ? reply({}) : inShop(request),
    )
    await made.run()
    expect(made.results()).toEqual(results)
  })
})

describe('the video', () => {
  const withVideo = (own?: Partial<SubmitSteps<PddForm>>) => {
    const form = aForm()
    form.uploadDatas.goods_video = videoAt('a.mp4')
    return setUp(form, own)
  }

  it.each([
    ['asks', false],
    ['never', true],
  ] as const)('is left out if the platform "%s" about it and the user answers %s', async (video, answer) => {
    const made = withVideo({ video })
    await made.run(answer)
    expect(made.uploadVideoToPlatform).not.toHaveBeenCalled()
    expect(made.products()[0].carousel_video).toEqual([])
  })

  it('fails the upload to the shop before a picture is sent', async () => {
    const made = withVideo()
    made.uploadVideoToPlatform.mockImplementation(() => refusal('太大'))
    await made.run()
    expect(made.results()).toEqual([-2, '视频上传失败:太大'])
    expect(made.sent()).toEqual([])
  })

  it('is not uploaded again when only its second step fails', async () => {
    const finishVideo = vi.fn(() => Promise.resolve({ upload_id: 9, upload_url: 'v9' }))
    const made = withVideo({ finishVideo: finishVideo.mockImplementationOnce(() => refusal('转码中')) })
    made.uploadVideoToPlatform.mockImplementation(() => reply({ material_id: 9 }))
    await made.run()
    expect(made.uploadVideoToPlatform).toHaveBeenCalledOnce()
    expect(made.products()[0].carousel_video).toEqual([{ file_id: 9, video_url: 'v9' }])
  })
})

describe('an upload', () => {
  it('loads the ids of the spec values once for all shops, with the id of the first shop', async () => {
    const made = setUp(aForm(2))
    await made.run()
    expect(made.getPddUploadSpecIds.mock.calls.map(([{ shop_id }]) => shop_id)).toEqual([1, 1])
    expect(made.products().map(({ items }) => items[1].spec_id_list)).toEqual(Array(2).fill(['id红', 'idL']))
  })

  it('sends numbers without a decimal point at the end', async () => {
    const form = aForm()
    form.uploadDatas.sold_price = '59.'
    form.uploadDatas.property_list.list = [
      aProperty(propertyKind.number, '净重', { property_value: '2.', property_unit: 'kg' }),
    ]
    const made = setUp(form)
    await made.run()
    expect(made.products()).toMatchObject([{ market_price: '59', goods_properties: [{ value: '2' }] }])
  })

  it('starts only once', async () => {
    const made = setUp(aForm())
    const first = made.start()
    expect(await made.start()).toBe(false)
    await vi.runAllTimersAsync()
    expect(await first).toBe(true)
    expect(made.uploadGoods).toHaveBeenCalledOnce()
  })

  it('after a failure sends only what the failed shop lacks, and skips the finished shop', async () => {
    const form = aForm(2)
    form.uploadDatas.goods_video = videoAt('a.mp4')
    const made = setUp(form, { needsFolder: true })
    made.uploadGoods.mockImplementationOnce(() => refusal('系统:标题违规'))
    await made.run()
    expect(made.results()).toEqual([-1, '系统:标题违规', DONE])

    form.shopList[0].water_image_config = { def_water_image: 'mark.png' }
    form.shopList[0].water_image_list = [
      { image: 'main.jpg', type: 1 },
      { image: 'detail.jpg', type: 1 },
    ]
    await made.run()
    expect(made.results()).toEqual([2, DONE, DONE])
    expect(made.sent()).toMatchObject([
      { shop_id: 1, spaceId: 5, imageUrl: 'main.jpg', water_image_url: 'mark.png' },
    ])
    expect(made.uploadVideoToPlatform).toHaveBeenCalledTimes(2)
    expect(made.createImageFolderToPlatform).toHaveBeenCalledTimes(2)
    expect(made.products().map(({ shop_id }) => shop_id)).toEqual([1, 2, 1])
    expect(made.products()[2]).toMatchObject({
      carousel_video: [{ file_id: 77, video_url: 'shop.mp4' }],
      detail_gallery: ['1/detail.jpg'],
    })
  })

  /** `before` and `now`: whether the shop has the goods (`is_up`), null if the server doesn't say. */
  it.each([
    { before: 0, now: 1, asks: 0, answer: false, uploads: 1, ends: 2 },
    // The server may still be working on the upload.
    { before: 0, now: 0, asks: 1, answer: false, uploads: 1, ends: -1 },
    { before: 0, now: 0, asks: 1, answer: true, uploads: 2, ends: 2 },
    { before: 0, now: null, asks: 1, answer: false, uploads: 1, ends: -1 },
    { before: null, now: 1, asks: 1, answer: false, uploads: 1, ends: -1 },
    { before: 0, now: 'refused', asks: 1, answer: false, uploads: 1, ends: -1 },
    { before: 1, now: 1, asks: 1, answer: false, uploads: 1, ends: -1 },
    { before: 1, now: 1, asks: 1, answer: true, uploads: 2, ends: 2 },
  ])(
    'without a reply: is_up was $before and is $now, the user answers $answer',
    async ({ before, now, asks, answer, uploads, ends }) => {
      const form = aForm()
      form.shopList[0].is_up = before as number
      const made = setUp(form)
      made.uploadGoods.mockImplementationOnce(() => Promise.reject(unansweredError(new Error('late'))))
      await made.run()
      expect(made.results()).toEqual([-1, expect.stringContaining('可能已上传成功')])
      expect(made.loadShops).not.toHaveBeenCalled()

      made.loadShops.mockImplementation(() =>
        now === 'refused'
          ? refusal('忙')
          : Promise.resolve({ data: [{ ...form.shopList[0], is_up: now as number }] }),
      )
      made.maySendAgain.mockResolvedValue(answer)
      await made.run()
      expect(made.maySendAgain).toHaveBeenCalledTimes(asks)
      expect(made.uploadGoods).toHaveBeenCalledTimes(uploads)
      expect(made.results()[0]).toBe(ends)
    },
  )

  it('of corrected goods asks before it lists them once more, and tells where the correction is missing', async () => {
    const form = aForm(3)
    const [first, second, third] = form.shopList
    form.shopList = [first, second]
    for (const shop of form.shopList) shop.is_up = 0
    const made = setUp(form)
    made.uploadGoods.mockImplementation(({ shop_id }) =>
      shop_id === 2 ? Promise.reject(unansweredError('late')) : reply({}),
    )
    await made.run()

    made.loadShops.mockResolvedValue({ data: [{ ...second, is_up: 1 }] })
    form.shopList = [first, second, third]
    form.uploadDatas.sold_price = '188'
    await made.run()
    expect(made.results()).toEqual([
      -1,
      '之前已上传成功，不含本次修改！',
      '店铺已有修改前的商品，本次修改未上传！',
      DONE,
    ])

    // The second listing gets no reply either, and the shop has had the goods before.
    made.maySendAgain.mockResolvedValueOnce(true)
    await made.run()
    await made.run()
    expect(made.maySendAgain.mock.calls.map(([, status]) => status)).toEqual([
      uploadStatus.outdated,
      uploadStatus.outdated,
      uploadStatus.unanswered,
    ])
    expect(made.products().map(({ shop_id }) => shop_id)).toEqual([1, 2, 3, 2])
  })

  it('without a reply for two versions does not guess which of them the shop has got', async () => {
    const form = aForm()
    form.shopList[0].is_up = 0
    const made = setUp(form)
    made.uploadGoods.mockImplementation(() => Promise.reject(unansweredError('late')))
    await made.run()
    form.uploadDatas.sold_price = '188'
    made.maySendAgain.mockResolvedValueOnce(true)
    await made.run()

    made.loadShops.mockResolvedValue({ data: [{ ...form.shopList[0], is_up: 1 }] })
    await made.run()
    expect(made.maySendAgain.mock.calls.map(([, status]) => status)).toEqual(
      Array(2).fill(uploadStatus.unanswered),
    )
  })

  it('fails for the shops that do not have the goods yet if the ids of the spec values can not be loaded', async () => {
    const made = setUp(aForm(3))
    made.uploadGoods.mockImplementation(({ shop_id }) => (shop_id === 2 ? reply({}) : refusal('忙')))
    await made.run()
    made.getPddUploadSpecIds.mockImplementationOnce(() => refusal('网络异常'))
    await made.run()
    expect(made.results()).toEqual([-1, '网络异常', DONE, '网络异常'])
  })

  it('continues with the next shop if a folder can not be created', async () => {
    const made = setUp(aForm(3), { needsFolder: true })
    made.createImageFolderToPlatform
      .mockImplementationOnce(() => refusal('空间已满'))
      .mockImplementationOnce(() => reply(undefined))
    await made.run()
    expect(made.results()).toEqual([
      -1,
      '创建素材文件夹失败: 空间已满',
      '创建素材文件夹失败: 平台未返回文件夹',
      DONE,
    ])
  })

  it('continues with the next shop after an error in the code that makes the product', async () => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    const payload = vi.fn(pddSubmit.payload).mockImplementationOnce(() => {
      throw new Error('no group')
    })
    const made = setUp(aForm(2), { payload })
    await made.run()
    expect(made.results()).toEqual([-1, '应用:no group', DONE])
    logged.mockRestore()
  })

  it("follows another platform's steps", async () => {
    const form = aForm()
    form.uploadDatas.baidi_image = pictures('white')
    const made = setUp(form, {
      setValueIds: giveLocalValueIds,
      sendsExtraPictures: false,
      skuPictures: () => [{ image: 'guide', name: 'sku_guide_img-0', type: 7 }],
      transferDefaults: { spaceId: '', water_image_url: '' },
      addressField: 'image_url',
      refusalText: (msg) => `请重选${msg}`,
    })
    made.uploadImageToPlatform.mockImplementation(() => reply({ url: 'wrong', image_url: 'right' }))
    made.uploadGoods.mockImplementation(() => refusal('品牌'))
    await made.run()

    expect(made.sent()).toMatchObject(
      [1, 7, 2].map((imageType) => ({ imageType, spaceId: '', water_image_url: '' })),
    )
    expect(made.products()[0].carousel_gallery).toEqual(['right'])
    expect(made.products()[0].items[1].spec_id_list).toEqual([-1, -2])
    expect(made.results()).toEqual([-2, '请重选品牌'])
  })
})

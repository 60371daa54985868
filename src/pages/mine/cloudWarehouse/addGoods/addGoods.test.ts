// @vitest-environment jsdom
import { expect, onTestFinished, test, vi } from 'vitest'
import CategoryPopup from '@/components/upload/CategoryPopup.vue'
import GoodsImagePopup from '@/components/upload/GoodsImagePopup.vue'
import { appEvents, hideAllMasks } from '@/platform'
import { $api } from '@/project/api'
import { editType } from '@/project/records/common'
import type { WarehousePicture } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { logIn, open as openAgain, openApp, server, type Screen } from '@/testing/app'
import { savedGoods } from './testForm'

const ROUTE = '/pages/mine/cloudWarehouse/addGoods/addGoods'
const RULES = 'getCateAttrAndSpecData'
const open = (query = {}) => openApp(ROUTE, { query })
/**
 * With type 1 the saved goods are edited, with type 0 they serve as the model for new ones, which
 * are sent to `add` without an id.
 */
const edit = (type = 1) => open({ type, id: 5003, site: 'www' })

/**
 * Taps down the category tree and confirms. Stopping at a parent still selects a category below
 * it: 箱包 alone gives 箱包-托特包.
 */
const chooseCategory = (app: Screen, ...way: string[]) => app.tapInTurn('商品分类:', ...way, '确定')

/** Calls the sheet's callback directly, since album and cropper need a real browser. */
async function addPicture(app: Screen, image: string, near: RegExp | string): Promise<void> {
  // Several fields have a button of this name, and `near` picks the one beside the given heading.
  await app.tap('添加图片', { near })
  app.wrapper.getComponent(GoodsImagePopup).props('onChoose')({ image, w: 600, h: 600 })
  await app.settle()
}

/** Repeats the tap, since buttons ignore one that follows too soon. */
const tapUntil = (app: Screen, button: string, check: () => void) =>
  vi.waitFor(() => app.tap(button).then(check), 5000)

/**
 * Waits for the end of the upload, not for its success: 上传完成 is shown for a failed save too. The
 * caller has to check the outcome in the dialog.
 */
async function submit(app: Screen): Promise<void> {
  await tapUntil(app, '提交内容', () => expect(app.dialog()).toContain('确定提交'))
  await app.tap('确定提交')
  await vi.waitFor(() => expect(app.dialog()).toContain('上传完成'), 5000)
}

/**
 * Must be called inside a test, since `onTestFinished` takes the listener away at its end.
 * Otherwise it would go on counting the saves of later tests.
 */
function listenToSaves() {
  const onSave = vi.fn()
  onTestFinished(appEvents.on('updateCloudWarehouseNotification', onSave))
  return onSave
}

test('new goods: two specs, one price for all, and each picture uploaded once into a new folder', async () => {
  const onSave = listenToSaves()
  const app = await open()
  expect(app.title()).toBe('新增云仓商品')
  await addPicture(app, 'a.jpg', /商品主图/)
  await chooseCategory(app, '女装')
  await app.tap('销售属性')
  // The specs stay closed until supplier and goods number are set, because the SKU codes are built
  // from both.
  expect(app.toast()).toBe('请先设置供应商以及货号！')
  await app.type('请输入商品标题', '碎花连衣裙')
  await app.type('请输入商品货号', 'N1')
  // The same picture as the main one, on purpose. Below, `a.jpg` is uploaded once and the detail
  // picture refers to it by the name `zhutu-00`.
  await addPicture(app, 'a.jpg', /商品详情图/)

  await app.tap('销售属性')
  // `nth` 0 is the first spec and gets 红, 1 is the second and gets M. Together they make the one
  // SKU with the key 红_M.
  for (const [nth, value] of ['红', 'M'].entries()) {
    await app.tap('自定义规格值', { nth })
    await app.type('请输入内容', value)
    await tapUntil(app, '确定', () => expect(app.texts('.spec-value')).toContain(value))
  }
  await addPicture(app, 'red.jpg', '规格:颜色')
  await app.tap('下一步,设置价格与库存')
  await app.tap('批量设置')
  await app.tap('确认选择')
  await app.type('请输入批发价', '39.9')
  await app.tap('确定修改')
  await app.tap('确定')
  // Changes the number after the SKUs were made. Folder and SKU code must both follow: the code
  // becomes 云裳制衣厂#N2#红_M.
  await app.type('请输入商品货号', 'N2')

  // All of this is there again if the save fails after the user has left, also if others are being created by then.
  const release = server.hold('saveImage')
  // Prepared while the upload is held, so the refusal meets the first save after `release`. The
  // second save is accepted.
  server.refuse('mrvUserGoods/add', { msg: '货号重复' })
  await tapUntil(app, '提交内容', () => expect(app.dialog()).toContain('确定提交'))
  await app.tap('确定提交')
  await app.back()
  await app.back()
  // Another new form opens while the first is still being saved. It must show neither the dialog
  // nor the category of the other.
  await openAgain(ROUTE)
  expect([app.dialog(), app.text()]).toEqual(['', expect.not.stringContaining('女装')])
  await app.back()
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('云仓商品提交结束'), 5000)
  // `answer` gives the text of the dialog that it closes. With no page of these goods open, the
  // message has to name them by title and number.
  expect(await app.answer('查看')).toMatch(/碎花连衣裙（货号：N2）\s上传失败: 系统:货号重复/)
  await app.tap('返回修改')
  await submit(app)

  expect(app.dialog()).toContain('上传成功！')
  // The goods were submitted twice, yet there is one folder and one upload per picture, so the
  // second attempt reuses what the first had finished.
  expect(app.sent('addFolder')).toEqual([{ p_id: 0, fol_name: 'N2' }])
  expect(app.sent('saveImage')).toMatchObject([
    { file_url: 'a.jpg', filename: 'zhutu-00', orign_name: 'zhutu-00', type: 'userGoods' },
    { file_url: 'red.jpg', filename: 'sku_img-00' },
  ])
  const [refused, ...accepted] = app.sent('mrvUserGoods/add')
  // The same body must be sent after the failure, which proves that nothing entered was lost on
  // the way.
  expect(accepted).toEqual([refused])
  expect(accepted).toMatchObject([
    {
      supplier_id: 301,
      cate_id: 5102,
      image_desc: [{ orign_name: 'zhutu-00', url: 'a.jpg' }],
      items: [{ key_name: '红_M', price: 39.9, sku_code: '云裳制衣厂#N2#红_M', image_url: 'red.jpg' }],
    },
  ])
  // The refused save sends no event, so there is one call for two attempts.
  expect(onSave.mock.calls).toEqual([[{ editType: 0 }]])
  await app.back()
  expect(app.top().route).not.toContain('addGoods')
})

test.each([
  [1, '编辑云仓商品', 'edit', 5003],
  [0, '新增云仓商品', 'add', undefined],
])('saved goods opened with type %i keep their folder, pictures and brand', async (type, title, path, id) => {
  const onSave = listenToSaves()
  // The rows differ in what happens at the end: type 1 sends `edit` with the id 5003, type 0 sends
  // `add` without an id.
  const app = await edit(type)
  expect(app.title()).toBe(title)
  await app.tap('所属站点:')
  expect(app.text()).not.toContain('沙河')
  await submit(app)

  // The pictures are in the picture space already and the folder 6003 exists, so nothing is
  // uploaded or created, even when the goods are saved as new.
  expect([app.sent('addFolder'), app.sent('saveImage')]).toEqual([[], []])
  const [body] = app.sent(`mrvUserGoods/${path}`)
  expect(body.id).toBe(id)
  expect(body).toMatchObject({ fol_id: 6003, items: { length: 4 } })
  expect(body.attr).toContainEqual({
    attr_id: expect.any(Number),
    attr_name: '品牌',
    attr_value_id: expect.any(Number),
    attr_value: '云裳',
  })
  expect(onSave.mock.calls).toEqual([[{ editType: type }]])
})

/**
 * The value ids are derived from the id of the property: for 袖长 with id 3 they are 30 and 31.
 */
const attribute = (id: number, attr_name: string, type: string, ...names: string[]) => ({
  id,
  attr_name,
  type,
  values: names.map((attr_value, at) => ({ attr_value, value_id: id * 10 + at })),
})

/** The category's rules, which have changed since the goods were saved. */
const changedRules = {
  attrs: [
    attribute(1, '材质', 'text'),
    attribute(2, '材质说明', 'text'),
    attribute(3, '袖长', 'select', '长袖', '短袖'),
    attribute(4, '风格', 'select', '通勤', '甜美'),
    attribute(5, '进口', 'select', '是'),
    attribute(6, '季节', '', '春', '夏'),
  ],
  specs: [{ id: 3, spec_name: '尺码', is_upload_image: 0 }],
}

/**
 * The update time is blanked, so that records read before and after a save can be compared as a
 * whole.
 */
const savedRecord = async () => ({
  ...(await $api.user.loadCloudWarehouseGoodsDetails({ id: 5003 }, 'www')).data,
  update_time: '',
})

/**
 * Saves goods that don't fit `changedRules`: a sleeve length outside the options, the property 领型
 * and the spec 8 without a rule, and value ids that match no option. Picture names are empty, the
 * remark has outer spaces and a line break, and just one of the two possible SKUs exists. The form
 * has to keep all of it.
 */
async function saveOddGoods(): Promise<void> {
  const { goods_image, image_desc, ...saved } = await savedRecord()
  const named = (pictures: WarehousePicture[]) => pictures.map((one) => ({ ...one, orign_name: '' }))
  const entry = (attr_id: number, attr_name: string, attr_value: string) => ({
    attr_id,
    attr_name,
    attr_value,
    attr_value_id: 77,
  })
  const plain = (value: string) => ({ value, url: '', image_id: '' })
  const body = {
    ...saved,
    supplier_type: 1 as const,
    fol_id: 6003,
    remark: ' 返单\n约5天 ',
    goods_image: named(goods_image),
    image_desc: named(image_desc),
    attr: [
      entry(2, '材质说明', '加厚磨毛'),
      entry(1, '材质', '棉'),
      entry(3, '袖长', '中长袖'),
      entry(4, '风格', '复古'),
      entry(6, '季节', '夏,冬'),
      entry(9, '领型', 'V领'),
    ],
    specs: { 8: [{ value: '红', url: 'red.jpg', image_id: 3 }, plain('蓝')], 3: [plain('M')] },
    items: [{ key_name: '红_M', price: 39.5, sku_code: '自编 1', image_url: '', sku_img_id: '' }],
  }
  // Goes straight to the API, since entering such goods through the form would already adapt them
  // to its rules.
  await $api.user.editCloudWarehouseGoods(body, editType.change, 'www')
}

test('goods that are saved without changes stay the same, even if their category has changed', async () => {
  server.reply(RULES, changedRules)
  const app = await openApp(ROUTE, { query: { type: 1, id: 5003, site: 'www' }, before: saveOddGoods })
  // Read after the odd goods were stored and before the form submits them.
  const before = await savedRecord()
  const number = await app.field('请输入商品货号')
  // Focus and blur without typing must not count as a new goods number, or the SKU code 自编 1 would
  // be replaced by a generated one.
  number.focus()
  number.blur()
  await submit(app)
  expect(await savedRecord()).toEqual(before)
})

test('a ticked value is added to the saved ones, and the property 货号 copies the goods number', async () => {
  const attrs = [...changedRules.attrs, attribute(7, '货号', 'text')]
  const saved = { 季节: '春', 货号: 'A12' }
  const attr = Object.entries(saved).map(([attr_name, attr_value]) => ({ attr_name, attr_value }))
  server.reply(RULES, { ...changedRules, attrs })
  // The saved season 春 is one of the options, so ticking 夏 has to give 春,夏 and not 夏 alone. The
  // saved number A12 gives way to N9.
  server.reply('mrvUserGoods/getInfo', savedGoods({ cate_id: 5115, attr }))
  const app = await edit(0)
  await app.type('请输入商品货号', 'N9')
  await app.tapInTurn('商品属性:', '季节', '夏', '确定')
  await submit(app)
  expect(app.sent('mrvUserGoods/add')).toMatchObject([
    {
      goods_sn: 'N9',
      attr: [
        { attr_name: '季节', attr_value: '春,夏' },
        { attr_name: '货号', attr_value: 'N9' },
      ],
    },
  ])
})

test('the SKU codes contain a goods number that was changed before the SKUs were loaded', async () => {
  // The first load of the rules fails, so there are no SKUs when the number is typed. Opening the
  // properties loads the rules again, and the codes are then built with N9.
  server.fail(RULES)
  const app = await edit()
  await app.type('请输入商品货号', 'N9')
  await app.tapInTurn('商品属性:', '确定', '价格库存')
  expect(app.text()).toContain('规格编码: 云裳制衣厂#N9#')
})

test('failed uploads are repeated ten times in all, and the next attempt uploads only missing pictures', async () => {
  const app = await edit()
  await addPicture(app, 'a.jpg', /商品主图/)
  // Eleven refusals cover the first try and its ten repetitions, so the attempt ends without an
  // upload and no save is sent.
  server.refuse('saveImage', { msg: '空间已满' }, 11)
  await submit(app)
  expect(app.dialog()).toContain('上传失败: 图片上传失败:系统:空间已满')
  expect([app.sent('saveImage').length, app.sent('mrvUserGoods/edit')]).toEqual([11, []])

  await app.tap('返回修改')
  // The twelfth upload succeeds, and now the save itself is refused. This separates a picture that
  // is done from goods that are not.
  server.refuse('mrvUserGoods/edit', { msg: '货号重复' })
  await submit(app)
  expect(app.dialog()).toContain('上传失败: 系统:货号重复')

  await app.tap('返回修改')
  await submit(app)
  expect(app.dialog()).toContain('上传成功！')
  // The third attempt sends no picture, so the uploads stay at 11 + 1 = 12. The two edits are the
  // refused and the accepted one.
  expect([app.sent('saveImage').length, app.sent('mrvUserGoods/edit').length]).toEqual([12, 2])
})

test('pictures are sent with their address in the picture space, and saved lists unchanged', async () => {
  const seasons = { attr_name: '适用季节', attr_value: ['春季', '秋季'] }
  server.reply('mrvUserGoods/getInfo', savedGoods({ cate_id: 5115, attr: [seasons] }))
  // The server stores the picture under another address than the temporary one. Address and id of
  // this reply must be in the saved goods.
  server.reply('saveImage', { id: 71, image_url: 'space/a.jpg' })
  const app = await edit(0)
  await addPicture(app, 'temp/a.jpg', /商品主图/)
  await submit(app)
  const [{ goods_image, attr }] = app.sent('mrvUserGoods/add')
  expect(goods_image).toContainEqual({ orign_name: 'zhutu-01', url: 'space/a.jpg', image_id: 71 })
  // This property's value is a list instead of a text, and has to be sent back in that form.
  expect(attr).toMatchObject([seasons])
})

test('new goods are not created twice if the save gets no reply', async () => {
  const SAVE = 'mrvUserGoods/add'
  const LIST = 'mrvUserGoods/getList'
  const app = await edit(0)
  // The server creates the goods, but the reply is lost.
  server.lose(SAVE)
  await tapUntil(app, '提交内容', () => expect(app.dialog()).toContain('确定提交'))
  const release = server.hold(SAVE)
  await app.tap('确定提交')
  // The save is held so that the list starts to fail once the save is under way. With the lookup
  // failing as well, the page can't tell whether the goods exist, and must call the result unknown
  // instead of failed.
  server.fail(LIST, 2)
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('提交结果未知'), 8000)
  expect(app.dialog()).not.toContain('上传失败')

  await app.tap('返回修改')
  await app.type('请输入商品备注', '加急')
  await submit(app)
  // The next attempt finds the goods that were created, so the new remark is sent as an edit.
  // There is still one `add`.
  expect([app.sent(SAVE).length, app.sent('mrvUserGoods/edit')]).toMatchObject([1, [{ remark: '加急' }]])
})

test('nothing is saved if the folder can not be created', async () => {
  // With `fol_id` 0 the goods have no folder yet, so saving has to begin by creating one.
  server.reply('mrvUserGoods/getInfo', savedGoods({ cate_id: 5115, fol_id: 0 }))
  server.refuse('addFolder', { msg: '名称重复' })
  const app = await edit()
  await submit(app)
  expect(app.dialog()).toContain('上传失败: 创建素材文件夹失败: 系统:名称重复')
})

test('the second back press closes the page during a save, which continues', async () => {
  const onSave = listenToSaves()
  const app = await edit(0)
  await addPicture(app, 'a.jpg', /商品主图/)
  const release = server.hold('saveImage')
  await app.tap('提交内容')
  await app.tap('确定提交')
  // The first press leaves page and dialog in place, the second closes the page.
  await app.back()
  expect(app.dialog()).toContain('开始上传')
  await app.back()
  expect(app.top().route).not.toContain('addGoods')

  release()
  // No page is left to show the result, so the event is what tells that the save has finished.
  await expect.poll(() => onSave.mock.calls.length, { timeout: 5000 }).toBe(1)
  expect([app.dialog(), app.sent('mrvUserGoods/add').length]).toEqual(['', 1])
})

/** Adds a picture to saved goods, submits them, and leaves the page while the picture is still being uploaded. */
async function leaveDuringSave() {
  // The upload is held before anything is submitted, so the save surely waits at the picture.
  // Callers get `release` and can first prepare the server's answer to the save.
  const release = server.hold('saveImage')
  const app = await edit()
  await addPicture(app, 'a.jpg', /商品主图/)
  await app.type('请输入商品备注', '加急')
  await app.tapInTurn('提交内容', '确定提交')
  await app.back()
  await app.back()
  expect(app.top().route).not.toContain('addGoods')
  return { app, release }
}

/**
 * Opens the page within the running app, where the earlier save is still going on, instead of
 * starting the app anew as `edit` does.
 */
const editAgain = () => openAgain(ROUTE, { query: { type: 1, id: 5003, site: 'www' } })

test('a save that is under way is shown by the next page of the goods, which then gets what was saved', async () => {
  const { app, release } = await leaveDuringSave()
  await editAgain()
  // The new page joins the running save instead of offering a form with the old data, which could
  // overwrite it.
  expect(app.dialog()).toContain('开始上传')
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('上传成功！'), 5000)
  await app.tap('退出页面')

  await editAgain()
  // The finished save is not shown a second time. The form now has what the server stored.
  expect(app.dialog()).toBe('')
  expect((await app.field('请输入商品备注')).value).toBe('加急')
  await app.type('请输入商品备注', '不急')
  await submit(app)
  const saved = app.sent('mrvUserGoods/edit')
  expect(saved).toMatchObject([{ remark: '加急' }, { remark: '不急' }])
  // Both saves have three pictures, so the added one is neither lost nor repeated by the second
  // save.
  expect(saved.map(({ goods_image }) => (goods_image as unknown[]).length)).toEqual(Array(2).fill(3))
})

test('a save that has failed unseen is shown by the next page, with all that was entered', async () => {
  const { app, release } = await leaveDuringSave()
  // Set before `release`, while the save still waits for the picture.
  server.refuse('mrvUserGoods/edit', { msg: '货号重复' })
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('上传失败: 系统:货号重复'), 5000)
  // The failure is reported outside the page. The answer 查看 leads to the goods, where the same
  // dialog appears with its way back to the form.
  await app.answer('查看')
  expect(app.dialog()).toContain('上传失败: 系统:货号重复')
  await app.tap('返回修改')
  expect((await app.field('请输入商品备注')).value).toBe('加急')
  await app.tap('价格库存')
  expect(app.text()).toContain('规格编码: 云裳制衣厂#YS103#')
  await app.tap('确定')
  await app.type('请输入商品货号', 'N9')
  await submit(app)
  expect(app.dialog()).toContain('上传成功！')
  // The picture was uploaded before the refused save, so this attempt doesn't upload it again.
  expect(app.sent('saveImage')).toHaveLength(1)
  expect(app.sent('mrvUserGoods/edit').at(-1)).toMatchObject({
    id: 5003,
    goods_sn: 'N9',
    items: { length: 4 },
  })
})

test('the page after a save that failed unseen has what was saved elsewhere meanwhile, and what was typed', async () => {
  const { app, release } = await leaveDuringSave()
  server.refuse('mrvUserGoods/edit', { msg: '货号重复' })
  release()
  await vi.waitFor(() => expect(app.dialog()).toContain('货号重复'), 5000)
  await app.answer('知道了')
  const { data } = await server.unwatched(() => $api.user.loadCloudWarehouseGoodsDetails({ id: 5003 }, 'www'))
  // Prices changed elsewhere while the save was failing. They arrive as the text '94' and have to
  // be sent as the number 94.
  const sku_list = data.sku_list.map((sku) => ({ ...sku, price: '94', sku_price: '94' }))
  // The title and the prices were not touched in the form, so the server's new ones win. The
  // remark was typed, so 加急 wins over 不急.
  server.reply('mrvUserGoods/getInfo', { ...data, title: '新标题', remark: '不急', sku_list })

  await editAgain()
  await app.tap('返回修改')
  await submit(app)
  // Both sources are joined: the pictures are the server's ones plus the one that was added in the
  // form.
  expect(app.sent('mrvUserGoods/edit').at(-1)).toMatchObject({
    title: '新标题',
    remark: '加急',
    goods_image: { length: data.goods_image.length + 1 },
    items: sku_list.map(() => ({ price: 94 })),
  })
})

test('if the login has expired, the login page opens, and the form can be saved afterwards', async () => {
  const app = await edit(0)
  // The form is loaded by now, so the expired login is first noticed when the goods are saved.
  server.expireLogins()
  await app.tapInTurn('提交内容', '确定提交')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
  await logIn()
  // Going back from the login page leads to the same form, whose dialog still offers the way back
  // to editing.
  await app.back()
  await app.tap('返回修改')
  await submit(app)
  expect(app.dialog()).toContain('上传成功！')
})

test('goods are not saved if another account has logged in meanwhile', async () => {
  const app = await edit(0)
  await addPicture(app, 'a.jpg', /商品主图/)
  const release = server.hold('saveImage')
  await app.tap('提交内容')
  await app.tap('确定提交')
  // The account changes while the upload is held. The save that follows would otherwise store the
  // goods under the wrong user.
  await logIn('13800138001')
  release()
  await expect.poll(() => app.dialog(), { timeout: 5000 }).toContain('上传失败: 登录账号已更换！')
  expect(app.sent('mrvUserGoods/add')).toEqual([])
})

test('a site without suppliers and categories shows the form', async () => {
  server.reply('v1/getCateList', [])
  const app = await open({ site: 'xt' })
  // Empty lists must still end the loading state, or the form would stay covered.
  expect(app.isMasked()).toBe(false)
  await app.tap('提交内容')
  expect(app.toast()).toBe('信息有误，供货来源不能为空！')
})

test('without a warehouse site, or with a type but no id, nothing is requested', async () => {
  const app = await open({ type: 1 })
  expect(app.text()).not.toContain('提交内容')
  vi.spyOn($user, 'getSites').mockReturnValue([])
  expect((await open()).text()).not.toContain('提交内容')
  // The suppliers are loaded for the form, so the missing request shows that neither page began to
  // load.
  expect(app.sent('erpUserGoodsSupplier/getList')).toEqual([])
})

test('the suppliers are loaded again after visiting their page, and the form keeps its values', async () => {
  const app = await edit()
  await app.type('请输入商品备注', '加急')
  await app.tap('点击前往管理【供应商】')
  // Replaces the list while the supplier page is open, so that the reload on return brings a list
  // without the selected supplier. The form must go on showing its name.
  server.reply('erpUserGoodsSupplier/getList', [{ id: 399, supplier_name: '新厂', status: 1 }])
  await app.back()
  expect(app.text()).toContain('云裳制衣厂')
  expect((await app.field('请输入商品备注')).value).toBe('加急')

  await app.tap('供货来源:')
  await app.tap('新厂')
  await app.tap('确认')
  await app.tap('价格库存')
  // Choosing another supplier rebuilds the codes with its name and keeps the goods number.
  expect(app.text()).toContain('规格编码: 新厂#YS103#')
})

test('the SKU codes follow the name of a supplier that was renamed', async () => {
  const rename = async (supplier_name: string) => {
    const { rows } = await $api.user.loadCloudWarehouseSupplierList({}, 'www')
    // Accepts either name because the function runs twice: 云裳制衣厂 becomes 云裳, and 云裳 becomes 云裳二厂.
    const supplier = rows.find(({ supplier_name: name }) => name === '云裳制衣厂' || name === '云裳')!
    await $api.user.editCloudWarehouseSupplierInfo({ ...supplier, supplier_name }, editType.change, 'www')
  }
  const app = await openApp(ROUTE, {
    query: { type: 1, id: 5003, site: 'www' },
    before: () => rename('云裳'),
  })
  await app.tap('价格库存')
  // The goods were saved under the old name, but their codes take the supplier's current one.
  expect(app.text()).toContain('规格编码: 云裳#YS103#')
  await app.tap('确定')

  await app.tap('点击前往管理【供应商】')
  await server.unwatched(() => rename('云裳二厂'))
  await app.back()
  expect(app.text()).toContain('供货来源:云裳二厂')
  await app.tap('价格库存')
  // A rename during the visit to the supplier page has to reach both the form and the codes,
  // although the same supplier stays selected.
  expect(app.text()).toContain('规格编码: 云裳二厂#YS103#')
})

test('changing the site clears supplier, category and browsed path, and keeps the title', async () => {
  const app = await open()
  await chooseCategory(app, '箱包')
  await app.type('请输入商品标题', '帆布包')
  await app.tap('所属站点:')
  await app.tap('新塘')
  await app.tap('确定')
  await app.answer('确定')
  expect(app.text()).not.toMatch(/箱包|云裳制衣厂|商品属性/)

  // Works only if the category sheet starts at the top level again. With the path of the old site,
  // 牛仔 would not be on view.
  await chooseCategory(app, '牛仔')
  expect(app.text()).toContain('牛仔-女牛仔裤')
  expect((await app.field('请输入商品标题')).value).toBe('帆布包')
})

test('while another site is loading, the categories of the old one are not shown', async () => {
  const app = await open()
  // Never released, so the new site stays in its loading state while the list is checked.
  server.hold('erpUserGoodsSupplier/getList')
  await app.tap('所属站点:')
  await app.tap('新塘')
  await app.tap('确定')
  await app.answer('确定')
  expect(app.wrapper.getComponent(CategoryPopup).props('dataList')).toEqual([])
})

test('changing the category clears the specs immediately, and rules that failed to load are loaded when needed', async () => {
  const app = await edit()
  expect(app.text()).toContain('已设置 4个规格')
  // The rules of the new category fail to load. The specs of the old one must go anyway, as they
  // don't belong to the new category.
  server.fail(RULES)
  await chooseCategory(app, '箱包')
  expect(await app.answer('确认修改')).toContain('商品属性、标题等信息将重置')
  // Without rules no property is known, hence 0 of 0 required ones.
  expect(app.text()).toMatch(/箱包-托特包.*必填 0 \/ 0/)
  expect(app.text()).not.toContain('已设置')
  expect(app.isMasked()).toBe(false)

  // Opening the specs loads the rules again. The specs appear with their names, but without values
  // from the old category.
  await app.tap('销售属性')
  expect(app.text()).toContain('规格:颜色')
  expect(app.texts('.spec-value')).toEqual([])
})

test('saved goods get their SKUs even if the rules load only at the second try', async () => {
  server.fail(RULES)
  const app = await edit()
  expect(app.text()).not.toContain('已设置')
  // Opening the properties triggers the second load, and the saved specs are then matched to the
  // rules without further input.
  await app.tap('商品属性:')
  expect(app.text()).toContain('已设置 4个规格')
})

test('the property 货号 copies the goods number until the user enters something else', async () => {
  // The reply holds without limit, because the rules are loaded again when the category changes
  // below.
  server.reply(RULES, { attrs: [{ id: 1, attr_name: '货号', type: 'text' }], specs: [] }, Infinity)
  const app = await open()
  await chooseCategory(app, '女装')
  await app.type('请输入商品货号', 'N1')
  await app.tapInTurn('商品分类:', '半身裙')
  await tapUntil(app, '确定', () => expect(app.dialog()).toContain('修改为其他的分类'))
  await app.answer('确认修改')
  await app.tap('商品属性:')
  const property = await app.field('未填写')
  // Changing the category resets the properties, so N1 must have been copied from the goods number
  // once more.
  expect(property.value).toBe('N1')
  await app.type('请输入商品货号', 'N2')
  expect(property.value).toBe('N2')
  await app.type('未填写', 'X')
  // X makes the number equal to the property by chance. If equality alone counted as a copy, the
  // property would follow to X3, but it belongs to the user now.
  for (const number of ['X', 'X3']) await app.type('请输入商品货号', number)
  expect(property.value).toBe('X')
})

test('the goods can not be saved while a picture is still being uploaded', async () => {
  const app = await edit()
  // jsdom doesn't load pictures.
  vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLImageElement) {
    // Deferred so that the handler can also be assigned after `src`.
    queueMicrotask(() => this.onload?.(new Event('load')))
  })
  const release = server.hold('saveTmpImg')
  await app.tap('添加图片', { near: /商品主图/ })
  const cropper = app.wrapper.getComponent(GoodsImagePopup).getComponent({ name: 'zr-cropper' })
  // Stands in for the user's confirmation in the cropper and starts the upload, which then waits
  // at `saveTmpImg`.
  cropper.vm.$emit('confirm', { path: 'data:image/jpeg;base64,AAAA', size: 3 })
  await app.settle()
  // Clears the masks, so that the form can be submitted while the upload is still waiting.
  hideAllMasks()
  await app.tap('提交内容')
  expect(app.toast()).toBe('图片上传中，请稍候！')
  release()
  await app.settle()
  // Once the upload has finished, the same form can be submitted, so the block was temporary.
  await submit(app)
})

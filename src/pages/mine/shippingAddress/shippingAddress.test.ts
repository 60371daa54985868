// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { addressBook, addressEditor } from '@/project/pageLinks'
import { validateReceiver } from '@/project/records/receiver'
import { openApp, server, type Screen } from '@/testing/app'
import { addressFrom } from './edit/addressForm'

const BOOK = '/pages/mine/shippingAddress/shippingAddress'
const EDITOR = '/pages/mine/shippingAddress/edit/edit'
test('validation reports the first missing field', () => {
  // Broken JSON gives an empty address. The name is only a number in brackets, which must count as
  // missing.
  const form = { ...addressFrom('{ broken'), shipping_name: ' [0678]' }
  const faults = Object.entries({
    shipping_name: '张[0678]',
    mobile: '1',
    province_id: 1,
    city_id: '2',
    district_id: 3,
    address: '路',
  }).map(([field, value]) => {
    // Validated before the field is filled, so each fault belongs to the field that is set next.
    // The order of the keys above is therefore the expected order of the messages.
    const fault = validateReceiver(form)
    Object.assign(form, { [field]: value })
    return fault
  })
  expect([...faults, validateReceiver(form)]).toEqual([
    '请输入收件人！',
    '请输入手机号码！',
    '请选择省份！',
    '请选择城市!',
    '请选择区域!',
    '请输入详细地址！',
    '',
  ])
})

async function recognise(app: Screen, text: string): Promise<void> {
  await app.type(/^智能识别参考/, text)
  await app.tap('自动识别')
  // Recognition may have to wait for the regions, so the helper returns only when the mask is
  // gone.
  await expect.poll(() => app.isMasked()).toBe(false)
}

test('a pasted address fills the form and can be saved; other texts change nothing', async () => {
  const app = await openApp(BOOK, { real: /shippingAddress/ })
  await app.tap('+ 添加收货地址')
  await recognise(app, '李四 13900001111 广东省广州市天河区沙河大街1号')
  // This text contains no address, so the values from the first one must still be there when the
  // form is saved.
  await recognise(app, '今天天气不错 明天再说')
  await app.tap('添加发货地址', { nth: 1 })
  expect(app.toast()).toBe('添加成功！')
  expect(app.text()).toContain('广东省 广州市 天河区 沙河大街1号')
  expect(app.sent('colAddress/add')).toMatchObject([{ shipping_name: '李四', mobile: '13900001111' }])
})

test('a temporary address is saved only if the user wants that, and errors are shown', async () => {
  // The characters &, # and % would damage a query that isn't encoded, and the spaces around the
  // number show where it is trimmed.
  const item = {
    ...addressFrom(),
    shipping_name: 'A&B#1',
    mobile: ' 139 ',
    province_id: 1,
    city_id: 2,
    district_id: 3,
    address: '100%',
  }
  const reloadDatas = vi.fn()
  const app = await openApp(EDITOR, {
    query: { type: addressEditor.temporary, item: JSON.stringify(item) },
    events: { reloadDatas },
  })
  await app.tap('确认时收藏地址')
  server.refuse('colAddress/add', { msg: '地址已满' })
  await app.tap('确定地址')
  expect(app.toast()).toBe('系统:地址已满')
  // A refused save must keep the editor open and return nothing, or the opening page would go on
  // as if the address had been saved.
  expect(reloadDatas).not.toHaveBeenCalled()

  // The second tap turns saving off again, so the address is returned without another request and
  // the refused one stays the only one.
  await app.tap('确认时收藏地址')
  await app.tap('确定地址')
  expect(app.sent('colAddress/add')).toMatchObject([{ mobile: '139' }])
  // The opening page gets the number as typed, ' 139 ', while the request above carried '139'.
  expect(reloadDatas.mock.calls).toEqual([[item]])
})

const FORMER = '张三 13800000000 广东省 广州市 天河区 沙河大街1号'
const PERSON = '李四 13900001111'

/**
 * Opens the editor with a complete address already recognised. `reloadDatas` stands for the
 * listener of the opening page, so its calls are what that page would receive.
 */
async function openTemporary() {
  const reloadDatas = vi.fn()
  const app = await openApp(EDITOR, { query: { type: addressEditor.temporary }, events: { reloadDatas } })
  await recognise(app, FORMER)
  return { app, reloadDatas }
}

test('a temporary address with a pasted correction is returned', async () => {
  const { app, reloadDatas } = await openTemporary()
  // Only a number is pasted, so it replaces the former number and the name stays.
  await recognise(app, '13900001111')
  await app.tap('确定地址')
  expect(reloadDatas.mock.calls).toMatchObject([[{ shipping_name: '张三', mobile: '13900001111' }]])
})

test('if the region tree fails to load, the old region is removed, and the next try sets the new one', async () => {
  const reloadDatas = vi.fn()
  const former = {
    province: '广东省',
    province_id: 1,
    city: '广州市',
    city_id: 2,
    district: '天河区',
    district_id: 3,
  }
  const item = JSON.stringify({ ...addressFrom(), ...former, address: '沙河大街1号' })
  const app = await openApp(EDITOR, {
    query: { type: addressEditor.temporary, item },
    events: { reloadDatas },
  })
  // Set only after the editor has opened, so that the failure hits the recognition of the new
  // address.
  server.fail('getRegion')
  await recognise(app, `${PERSON} 浙江省杭州市余杭区文一西路969号`)
  expect(app.toast()).toBe('网络不可用')
  await app.tap('确定地址')
  // The former region must be gone by now. Otherwise the new street would be returned with 天河区,
  // which belongs to the old address.
  expect(app.toast()).toBe('请选择省份！')
  // The pasted text is still in its field, so a second tap is enough to try again.
  await app.tap('自动识别')
  await app.tap('确定地址')
  expect(reloadDatas.mock.calls).toMatchObject([[{ shipping_name: '李四', district: '余杭区' }]])
})

const PLACE = '浙江省杭州市余杭区文一西路969号'

test('the user hears what a pasted text lacks', async () => {
  const app = await openApp(EDITOR, { query: { type: addressEditor.temporary } })
  await recognise(app, '今天天气不错 明天再说')
  expect(app.toast()).toBe('未识别到收货人信息！')
  // Two names share one number, so neither can be taken as the recipient.
  await recognise(app, `李四 王五 13900001111 ${PLACE}`)
  expect(app.toast()).toBe('请补充收货人！')
  // Here each name has its own number and address, which makes two recipients instead of one
  // unclear name.
  await recognise(app, `${PERSON} ${PLACE} 王五 13700001111 ${PLACE}`)
  expect(app.toast()).toBe('文本中有多个收货人，请逐个识别！')
})

test('what the user types while the regions are being loaded stays', async () => {
  const reloadDatas = vi.fn()
  const app = await openApp(EDITOR, { query: { type: addressEditor.temporary }, events: { reloadDatas } })
  // Keeps the recognition waiting for the regions while the name is typed below.
  const release = server.hold('getRegion')
  await app.type(/^智能识别参考/, `${PERSON} ${PLACE}`)
  await app.tap('自动识别')
  await app.type('请输入收货人姓名', '王五')
  release()
  await expect.poll(() => app.isMasked()).toBe(false)
  await app.tap('确定地址')
  // The typed 王五 wins over 李四 from the text, but the district still comes from the text.
  expect(reloadDatas.mock.calls).toMatchObject([[{ shipping_name: '王五', district: '余杭区' }]])
})

test('a temporary address is dropped if the user leaves while it is being saved', async () => {
  const { app, reloadDatas } = await openTemporary()
  const release = server.hold('colAddress/add')
  await app.tap('确认时收藏地址')
  await app.tap('确定地址')
  // Leaving before the reply means the save still happens once, but its late success must not
  // reach the opening page.
  await app.back()
  release()
  await app.settle()
  expect(app.sent('colAddress/add')).toHaveLength(1)
  expect(reloadDatas).not.toHaveBeenCalled()
})

test('addresses are deleted after a confirmation, and a chosen one is returned to the opening page', async () => {
  const book = await openApp(BOOK)
  await book.tap('删除', { near: '陈晓' })
  await book.answer('确定')
  expect(book.text()).not.toContain('陈晓')

  const selectShippingAddressItem = vi.fn()
  const app = await openApp(BOOK, {
    query: { type: addressBook.pick },
    events: { selectShippingAddressItem },
  })
  // When the book is opened to pick an address, entries can't be edited; a tap returns the entry
  // and closes the book.
  expect(app.text()).not.toContain('修改')
  await app.tap('周雨桐')
  expect(selectShippingAddressItem.mock.calls).toMatchObject([[{ city: '成都市' }]])
  expect(app.top().route).not.toContain('shippingAddress')
})

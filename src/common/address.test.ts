import { expect, test } from 'vitest'
import { parse } from './address'

const PLACE = '浙江省杭州市余杭区文一西路969号'
const READ = '李四 13900001111 浙江省 杭州市 余杭区 文一西路969号'

test.each([
  [`姓名：李四\n手机：13900001111\n地区：浙江省杭州市余杭区\n详细地址：文一西路969号`, READ],
  [`收件人 李四 电话 13900001111 地址 ${PLACE}`, READ],
  [`联系人：李四 联系电话：+86 139-0000-1111 收货地址：${PLACE}`, READ],
  [`姓名李四 手机号13900001111 地址${PLACE}`, READ],
  [`李四 13900001111转0678 ${PLACE}`, `${READ} 0678`],
  [`李四，13900001111-0678，${PLACE}`, `${READ} 0678`],
  [`李四[0678] 13900001111 ${PLACE}`, `${READ} 0678`],
  [`${PLACE} 5幢301 李四 13900001111`, `${READ} 5幢301`],
  ['李四 13900001111 浙江省杭州市余杭区 电话局巷3号', '李四 13900001111 浙江省 杭州市 余杭区 电话局巷3号'],
  ['姓名：李四', '李四'],
  ['手机号码: 13900001111 转 0678', '13900001111 0678'],
])('%j is read as %s', async (text, expected) => {
  const [{ name, mobile, province, city, area, details, extension }] = await parse(text)
  const parts = [name, mobile, province, city, area, details, extension]
  expect(parts.filter(Boolean).join(' ')).toBe(expected)
})

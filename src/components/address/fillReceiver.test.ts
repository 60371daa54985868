import { expect, test } from 'vitest'
import { parse } from '@/common/address'
import type { RegionNode } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { emptyReceiver, type Receiver } from '@/project/records/receiver'
import { fillReceiver, messageFor, type FormState } from './fillReceiver'
import { findRegion } from './regionTree'

const tree: RegionNode[] = [
  {
    id: 33,
    name: '浙江省',
    children: [{ id: 3301, name: '杭州市', children: [{ id: 330110, name: '余杭区' }] }],
  },
  {
    id: 44,
    name: '广东省',
    children: [{ id: 4401, name: '广州市', children: [{ id: 440106, name: '天河区' }] }],
  },
]
const FORMER = '张三 13800000000 广东省 广州市 天河区 沙河大街1号'
const PERSON = '李四 13900001111'
const PLACE = '浙江省杭州市余杭区文一西路969号'
const READ = `${PERSON} 浙江省 杭州市 余杭区 文一西路969号`

const show = ({ shipping_name, mobile, province, city, district, address }: Receiver): string =>
  [shipping_name, mobile, province, city, district, address].filter(Boolean).join(' ')

async function paste(texts: string[]): Promise<string[]> {
  let state: FormState = { form: emptyReceiver(), former: emptyReceiver() }
  let message = ''
  for (const pasted of [FORMER, ...texts]) {
    const text = await parse(pasted)
    state = fillReceiver(state, text)
    if (text.province) Object.assign(state.form, findRegion(tree, { ...text, district: text.area }))
    message = messageFor(text, state.form)
  }
  return [show(state.form), message]
}

test.each([
  [[`${PERSON} ${PLACE}`], READ, ''],
  [[`${PERSON} 广东省 胜和路1号`], `${PERSON} 广东省 胜和路1号`, '请补充所在区域！'],
  [[`${PERSON} 浙江省乌有市幸福路1号`], `${PERSON} 浙江省 乌有市幸福路1号`, '请补充所在区域！'],
  [[`${PERSON} 浙江省杭州市余杭区`], `${PERSON} 浙江省 杭州市 余杭区`, '请补充详细地址！'],
  [[`${PERSON} 文一西路969号`], `${PERSON} 文一西路969号`, '请补充所在区域！'],
  [[`李四 ${PLACE}`], '李四 浙江省 杭州市 余杭区 文一西路969号', '请补充手机号码！'],
  [[PLACE], '浙江省 杭州市 余杭区 文一西路969号', '请补充收货人、手机号码！'],
  [[PERSON], PERSON, '请补充所在区域、详细地址！'],
  // One value alone corrects the former receiver.
  [['李四'], FORMER.replace('张三', '李四'), ''],
  [['13900001111'], FORMER.replace('13800000000', '13900001111'), ''],
  [['手机号错了，是13900001111'], FORMER.replace('13800000000', '13900001111'), ''],
  [['电话换成13900001111了'], FORMER.replace('13800000000', '13900001111'), ''],
  [['地址还是上次的，电话13900001111'], FORMER.replace('13800000000', '13900001111'), ''],
  [['收货人：李四，其他不变'], FORMER.replace('张三', '李四'), ''],
  // A number with hidden or missing digits belongs to somebody else, though.
  [['李四 1390000111'], '李四', '请补充手机号码、所在区域、详细地址！'],
  [['李** 139****1111'], '李**', '请补充手机号码、所在区域、详细地址！'],
  [['李四 王五 13900001111'], '13900001111 李四 王五', '请补充收货人、所在区域！'],
  [['今天天气不错 明天再说'], FORMER, '未识别到收货人信息！'],
  [['今天能发货吗'], FORMER, '未识别到收货人信息！'],
  [['1'.repeat(3000)], FORMER, '未识别到收货人信息！'],
  // Several texts
  [[PERSON, PLACE], READ, ''],
  [[PLACE, PERSON], READ, ''],
  [['李四', '13900001111', PLACE], READ, ''],
  [[PLACE, '李四', '13900001111'], READ, ''],
  [[`王五 13700001111 ${PLACE}`, PERSON, PLACE], READ, ''],
  [[PLACE, '李四'], '李四 浙江省 杭州市 余杭区 文一西路969号', '请补充手机号码！'],
  // The first text lacks its district, and the second a sure name.
  [
    ['王五 13700001111 浙江省杭州市幸福路1号', `13900001111 ${PLACE}`],
    '13900001111 浙江省 杭州市 余杭区 文一西路969号',
    '请补充收货人！',
  ],
  [['王五 13700001111 浙江省杭州市幸福路1号', PERSON], PERSON, '请补充所在区域、详细地址！'],
  // Two receivers share a virtual number.
  [
    [`王五 13900001111-0678 ${PLACE}`, `${PERSON}-1234`],
    '李四[1234] 13900001111',
    '请补充所在区域、详细地址！',
  ],
  [[`${PERSON} ${PLACE} 王五 13700001111 ${PLACE}`], '', '文本中有多个收货人，请逐个识别！'],
])('%j pasted over a former receiver gives "%s"', async (texts, expected, message) => {
  expect(await paste(texts)).toEqual([expected, message])
})

import { AREA } from 'address-parse'
import { expect, test } from 'vitest'
import { parse } from './address'

const NAMES =
  '李四 陈晓 欧阳娜娜 小雨520 A3小雨 用户88 Lucy 爱吃鱼的猫 陈晓[1234] 江宁 安吉 海宁 东方 黄山 长安 李海南 杭州小李 小明妈妈 王女士 momo 阿依古丽·买买提'.split(
    ' ',
  )
const STREETS = [
  '文一西路969号',
  '文一西路86',
  '东湖花园 120302',
  '万达广场 3栋1单元',
  '城中村东路12号',
  '老城区幸福路1号',
  '北京路88号',
  '南京市场3楼12号',
  '中山路1号(近地铁2号线)',
  '金色家园（二期）6号楼',
  '仓前街道 绿城小区 5-2-301',
  '路口镇 路边村18号',
  '西湖区政府旁',
  '大学城北区 8#501',
  '高新科技有限公司前台',
  '兴业银行大厦1201室（前台代收）',
  '菜鸟驿站',
  '恒大名都 B座1203',
  '公园1号 沙县小吃',
  '小王庄丰巢柜',
  '石沙路18号 档口：3A032',
  '东湖花园 [西区] 3栋',
]
/** As it is written, the number, and its extension. */
const PHONES: [written: string, mobile: string, extension?: string][] = [
  ['13900001111', '13900001111'],
  ['139 0000 1111', '13900001111'],
  ['139-0000-1111', '13900001111'],
  ['+86 13900001111', '13900001111'],
  ['86-13900001111', '13900001111'],
  ['008613900001111', '13900001111'],
  ['0571-88886666', '0571-88886666'],
  ['18412345678-0678', '18412345678', '0678'],
  ['18412345678转0678', '18412345678', '0678'],
  ['18412345678 分机0678', '18412345678', '0678'],
  ['18412345678(0678)', '18412345678', '0678'],
  ['18412345678#0678', '18412345678', '0678'],
  ['18412345678,0678', '18412345678', '0678'],
]

type Form = (name: string, phone: string, region: string[], street: string) => string
const joined = (region: string[]) => region.join('')
const FORMS: Form[] = [
  // Without labels
  (name, phone, region, street) => `${name} ${phone} ${joined(region)}${street}`,
  (name, phone, region, street) => `${name} ${phone} 中国${region.join(' ')} ${street}`,
  (name, phone, region, street) => `${name}，${phone}，${region.join(' ')} ${street} ，000000`,
  (name, phone, region, street) => `${name}\n${phone}\n${region.join(' ')}\n${street}`,
  (name, phone, region, street) => `${name}-${phone}-${joined(region)}${street}`,
  (name, phone, region, street) => `${name}*${phone}*${joined(region)}${street}`,
  (name, phone, region, street) => `1.${name}\n2.${phone}\n3.${joined(region)}${street}`,
  (name, phone, region, street) => `👤${name}\n📞${phone}\n📍${joined(region)}${street}`,
  (name, phone, region, street) => `${joined(region)}${street} ${name} ${phone}`,
  (name, phone, region, street) => `${joined(region)}${street}（${name} 收）${phone}`,
  (name, phone, region, street) => `${joined(region)}${street}\n${phone}\n${name}`,
  (name, phone, region, street) => `${name}，${joined(region)}${street}，${phone}`,
  (name, phone, region, street) => `${phone} ${name} ${joined(region)}${street}`,
  (name, phone, region, street) => [name, phone, ...region, street].join('\t'),
  (name, phone, region, street) => `帮我寄到${joined(region)}${street}，${name}，${phone}，谢谢`,
  (name, phone, region, street) => `寄给${name}，${phone}，${joined(region)}${street}，麻烦今天发出`,
  // With labels
  (name, phone, region, street) =>
    `收货人：${name}\n手机号码：${phone}\n所在地区：${joined(region)}\n详细地址：${street}`,
  (name, phone, region, street) =>
    `订单编号：240102-123456789012345\n收件人: ${name}\n收货地址: ${region.join(' ')} ${street}\n联系电话: ${phone}\n备注: 放门口`,
  (name, phone, region, street) => `姓名${name} 电话${phone} 地址${joined(region)}${street}`,
  (name, phone, region, street) => `【收货人】${name}【电话】${phone}【地址】${joined(region)}${street}`,
  (name, phone, region, street) =>
    `收货人\n${name}\n手机号码\n${phone}\n所在地区\n${region.join(' ')}\n详细地址\n${joined(region)}${street}`,
  (name, phone, region, street) => `${name} ${phone}\n配送地址：${joined(region)}${street}`,
  (name, phone, region, street) => `收货地址：${name}，${phone}，${region.join(' ')} ${street}`,
  (name, phone, region, street) => `姓名\t电话\t地址\n${name}\t${phone}\t${joined(region)}${street}`,
]

/** Notes for the courier, which belong to the street. */
const NOTES = [
  '',
  '',
  '',
  '',
  '（门卫室收）',
  '(前台收)',
  '（周末不收）',
  '（物业收，勿放驿站）',
  '（白天没人）',
  '【需本人签收】',
  '（家里有狗，易碎）',
  '（婴儿睡觉勿按门铃）',
  '，同事代收',
  '（老人收）',
]

const OTHER = '13700002222'
/** Numbers and names beside the receiver's own. */
const ADDITIONS: ((text: string) => string)[] = [
  ...Array<(text: string) => string>(8).fill((text) => text),
  (text) => `发件人：小美服饰\n${text}`,
  (text) => `寄件人：王五 ${OTHER}\n${text}`,
  (text) => `${text}\n寄件人：王五 ${OTHER}`,
  (text) => `买家手机：${OTHER}\n${text}`,
  (text) => `供货商电话：${OTHER}\n${text}`,
  (text) => `${text}\n客服电话：${OTHER}`,
  (text) => `店铺：小美服饰\n${text}`,
  (text) => `买家昵称：小鱼\n${text}`,
  (text) => `${text}\n寄件信息\n小美服饰 ${OTHER}\n广东省广州市天河区体育西路1号`,
  (text) => `${text}\n售后${OTHER}`,
  (text) => `${text}\n运动鞋 黑色 38码`,
  (text) => `${text}（备注：放门口）`,
  (text) => `${text} 备用${OTHER}`,
  (text) => `${text}，打不通打${OTHER}`,
  (text) => `${text}\n${text}`,
]

/** The ways to write a region: with its official names, with short ones, or with a repeated or missing city. */
function waysToWrite(code: string): string[][] {
  const province = AREA.province_list[`${code.slice(0, 2)}0000`]
  const city = AREA.city_list[`${code.slice(0, 4)}00`]
  const area = AREA.area_list[code]
  const short = province.replace(/(?:壮族|回族|维吾尔)?自治区$|特别行政区$|省$/, '')
  if (province.length === 2)
    return [
      [province, `${province}市`, area],
      [`${province}市`, area],
      [`${province}市`, '市辖区', area],
    ]
  if (city.includes('直辖'))
    return [
      [province, area],
      [province, city, area],
      [short, area, area],
    ]
  return [
    [province, city, area],
    [short, city, area],
    [short, city.replace(/(.)市$/, '$1'), area],
  ]
}

/** What else people write beside a receiver. */
const REMARKS = ['海创园', '放门口', '周末送', '白天打', 'B座', '二楼', '王五', '张姐']
const SEPARATORS = [' ', '  ', '，', ', ', '\n', '\t', ' / ', ' | ']

/** The same numbers in each run. */
function seededChoice(seed: number) {
  let state = seed
  return <Item>(items: Item[]): Item => {
    state = (state * 48271) % 2147483647
    return items[state % items.length]
  }
}

const spaceless = (values: (string | undefined)[]): string =>
  values.map((value = '') => value.replace(/\s/g, '')).join(' ')

const placeOf = (code: string): string[] => [
  AREA.province_list[`${code.slice(0, 2)}0000`].replace(/^(..)$/, '$1市'),
  AREA.city_list[`${code.slice(0, 4)}00`],
  AREA.area_list[code],
]

/** Some lists also have a "其它区" for the rest of a city. */
const counties = Object.keys(AREA.area_list).filter((code) => !/其它区|市辖区/.test(AREA.area_list[code]))

test('receivers in every county are read right or asked for, in every form', async () => {
  const choose = seededChoice(45)
  const wrong: string[] = []
  const asked: string[] = []
  let count = 0
  for (const [index, code] of counties.entries()) {
    // Every twelfth form for each county, in turn.
    for (let number = index % 12; number < FORMS.length; number += 12) {
      count++
      const name = choose(NAMES)
      const street = choose(STREETS) + choose(NOTES)
      const [phone, mobile, extension] = choose(PHONES)
      const text = choose(ADDITIONS)(FORMS[number](name, phone, choose(waysToWrite(code)), street))
      const read = await parse(text)
      const found = [read.name, read.mobile, read.province, read.city, read.area, read.details]
      const [, person, inName] = /^(.*?)(?:\[(\d+)\])?$/.exec(name) ?? []
      const expected = [person, mobile, ...placeOf(code), street, extension ?? inName]
      if (found.includes('')) asked.push(text)
      else if (spaceless([...found, read.extension]) !== spaceless(expected))
        wrong.push(`${JSON.stringify(text)}: ${found.join(' ')} ${read.extension}`)
    }
  }
  expect(wrong).toEqual([])
  expect(asked.length / count, asked.slice(0, 20).join('\n\n')).toBeLessThan(0.01)
}, 60_000)

test('no number or name of another person takes the place of a missing one', async () => {
  const choose = seededChoice(47)
  const strangers = ADDITIONS.filter((add) => add('').includes(OTHER))
  const wrong: string[] = []
  for (const [index, code] of counties.entries()) {
    const form = FORMS[index % FORMS.length]
    const region = choose(waysToWrite(code))
    const withoutNumber = form('李四', choose(['1390000111', '139000011112']), region, choose(STREETS))
    const withoutName = form('', '13900001111', region, choose(STREETS) + choose(NOTES))
    for (const text of [choose(strangers)(withoutNumber), choose(ADDITIONS)(withoutName)]) {
      const { name, mobile } = await parse(text)
      if ((name && name !== '李四') || (mobile && mobile !== '13900001111'))
        wrong.push(`${JSON.stringify(text)}: ${name} ${mobile}`)
    }
  }
  expect(wrong).toEqual([])
})

test('no piece of a text gets lost, in any order', async () => {
  const choose = seededChoice(46)
  const lettersOf = (text: string) => text.replace(/\[\d{4}\]|[^\p{L}\d]/gu, '')
  const lost: string[] = []
  for (const code of Object.keys(AREA.area_list)) {
    const [name, street, remark] = [choose(NAMES), choose(STREETS), choose(REMARKS)]
    const [phone] = choose(PHONES)
    const pieces = [name, phone, joined(choose(waysToWrite(code))), street]
    const ordered = choose([pieces, pieces.toReversed(), [...pieces.slice(2), ...pieces.slice(0, 2)]])
    const text = ordered.toSpliced(choose([0, 1, 2, 3, 4]), 0, remark).join(choose(SEPARATORS))
    const read = await parse(text)
    const isAsked = !read.name || !read.mobile || !read.area || !read.details
    const found = lettersOf(read.name + read.details)
    if (!isAsked && ![name, street, remark].every((piece) => found.includes(lettersOf(piece))))
      lost.push(`${JSON.stringify(text)}: ${read.name} ${read.details}`)
  }
  expect(lost).toEqual([])
})

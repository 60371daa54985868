// @vitest-environment jsdom
import { afterEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import type { Region, RegionIds } from '@/project/records/site'
import { byText, inPage, mountInPage } from '../../libs/testPage'
import ZrRegionPicker from './zr-regionPicker.vue'

const region = (id: number, name: string, children?: Region[]): Region => ({ id, name, type: 0, children })
const tree = [
  region(1, '广东', [
    region(11, '广州', [region(111, '天河'), region(112, '白云')]),
    region(12, '佛山', [region(121, '禅城')]),
  ]),
  region(2, '浙江', [region(21, '杭州', [region(211, '余杭')])]),
  region(3, '香港'),
]

let unmount = (): void => {}
afterEach(() => unmount())

function openPicker() {
  const wrapper = mountInPage(ZrRegionPicker, { props: { show: true } })
  unmount = () => wrapper.unmount()
  const picker = wrapper.vm as unknown as { initData(regions: Region[], address?: RegionIds): void }
  const texts = (selector: string) => inPage(selector).map((element) => element.textContent?.trim())
  return {
    wrapper,
    async init(address?: RegionIds, regions = tree) {
      picker.initData(regions, address)
      await nextTick()
      return {
        tabs: texts('.zr-region__tab'),
        list: texts('.zr-region__row').map((text) => text?.slice(0, 2)),
      }
    },
    async tap(name: string) {
      inPage('.zr-region__row')
        .find((row) => row.textContent?.includes(name))!
        .click()
      await nextTick()
      return wrapper.emitted('change')!.at(-1)![0]
    },
  }
}

const provinces = ['广东', '浙江', '香港']
const districts = ['天河', '白云']
const whole = { province_id: 1, city_id: 11, district_id: 112 }

it.each<[string, RegionIds | undefined, RegionIds | undefined, string[], string[]]>([
  ['a whole address', undefined, whole, ['广东', '广州', '白云'], districts],
  ['no address', undefined, {}, ['请选择'], provinces],
  ['no address any more', whole, { province_id: 0 }, ['请选择'], provinces],
  ['the same address again', whole, whole, ['广东', '广州', '白云'], provinces],
  [
    'another city of the province',
    whole,
    { ...whole, city_id: 12, district_id: 121 },
    ['广东', '佛山', '禅城'],
    ['禅城'],
  ],
  [
    'another district of the city',
    whole,
    { ...whole, district_id: 111 },
    ['广东', '广州', '天河'],
    districts,
  ],
  [
    'the province alone',
    whole,
    { province_id: 1, city_id: 0, district_id: '' },
    ['广东', '请选择'],
    ['广州', '佛山'],
  ],
  [
    'a city without its district',
    whole,
    { province_id: 1, city_id: 11 },
    ['广东', '广州', '请选择'],
    districts,
  ],
  ['an unknown province', whole, { province_id: 99 }, ['广东', '广州', '白云'], provinces],
])('preselects %s', async (_, before, address, tabs, list) => {
  const { init } = openPicker()
  if (before) await init(before)
  expect(await init(address)).toEqual({ tabs, list })
})

it('ignores an empty region tree', async () => {
  const { init } = openPicker()
  const before = await init(whole)
  expect(await init({ province_id: 2 }, [])).toEqual(before)
})

it('reports the whole choice after every tap, and never closes itself', async () => {
  const { wrapper, init, tap } = openPicker()
  await init()
  const none = { city_id: 0, city: '', district_id: 0, district: '' }
  expect(await tap('广东')).toEqual({ province_id: 1, province: '广东', ...none })
  expect(await tap('广州')).toMatchObject({ city_id: 11, district_id: 0 })
  expect(await tap('天河')).toEqual({
    province_id: 1,
    province: '广东',
    city_id: 11,
    city: '广州',
    district_id: 111,
    district: '天河',
  })

  byText('广东', 'button').click()
  await nextTick()
  expect(await tap('广东')).toMatchObject({ district_id: 111 })
  byText('广东', 'button').click()
  await nextTick()
  expect(await tap('香港')).toEqual({ province_id: 3, province: '香港', ...none })
  expect([inPage('.zr-region__tab').length, inPage('.zr-region__row').length]).toEqual([1, 0])
  expect(wrapper.emitted('close')).toBeUndefined()
})

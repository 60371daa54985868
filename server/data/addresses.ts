import type { Receiver } from '../../src/project/records/receiver'
import { ownList } from './owner'

export interface Address extends Receiver {
  id: number
  is_default: number
}

/** `region`: province, city and district. `code`: the district's id, from which the ids of the other two follow. */
function receiver(
  shipping_name: string,
  mobile: string,
  region: string,
  code: number,
  address: string,
): Receiver {
  const [province, city, district] = region.split(' ')
  return {
    shipping_name,
    mobile,
    province,
    province_id: code - (code % 10_000),
    city,
    city_id: code - (code % 100),
    district,
    district_id: code,
    address,
  }
}

/** The demo account's buyers. Freight is cheapest to `guangzhou`; one courier doesn't deliver to `urumqi`. */
export const receivers = {
  hangzhou: receiver(
    '林婉清',
    '13757120468',
    '浙江省 杭州市 西湖区',
    330106,
    '文三路128号翠苑一区3幢2单元501',
  ),
  guangzhou: receiver('陈晓', '13800138000', '广东省 广州市 天河区', 440106, '体育西路66号天誉花园B座1802'),
  chengdu: receiver('周雨桐', '18628031957', '四川省 成都市 武侯区', 510107, '科华北路59号锦绣公寓7栋903'),
  wuhan: receiver(
    '何嘉怡[0678]',
    '17801234567',
    '湖北省 武汉市 洪山区',
    420111,
    '珞喻路726号光谷新苑12栋驿站',
  ),
  nanjing: receiver('许一诺', '15950482216', '江苏省 南京市 鼓楼区', 320106, '中山北路215号云锦大厦1106室'),
  urumqi: receiver(
    '马晓燕',
    '13999182035',
    '新疆维吾尔自治区 乌鲁木齐市 天山区',
    650102,
    '解放北路90号天山小区4号楼302',
  ),
}

/** The address book, newest first. */
export const addressesOf = ownList((): Address[] =>
  Object.values(receivers).map((one, at, all) => ({
    id: 500 + all.length - at,
    ...one,
    is_default: Number(!at),
  })),
)

import type { LogisticsPlan, XhsAttribute, XhsVariation } from '../../../src/project/records/xiaohongshu'
import type { OutsideShop } from '../outsideShops'
import { allFabrics, copyCategories } from './marketTree'

/*
 * Xiaohongshu has the same categories as the market here. 玩具 has only one spec ("variation"), too few for goods with
 * two. Shop 62 has one more attribute in 男装.
 */

export const xhsMarket = copyCategories(60_000)

export const XHS_BRAND = 'a600'
const SECOND_SHOP = 62
/** `inputType` */
const [TEXT, SINGLE, MULTIPLE, PICTURE] = [0, 1, 2, 3]

/** The id of a value is the attribute's id followed by "v" and a number from 1. */
const attribute = (
  id: string,
  name: string,
  inputType: number,
  values: string[] = [],
  isRequired = false,
): XhsAttribute => ({
  id,
  name,
  inputType,
  isRequired,
  values_list: values.map((valueName, at) => ({ valueId: `${id}v${at + 1}`, valueName })),
})

const commonAttributes = [
  attribute('a602', '适用季节', SINGLE, ['春季', '夏季', '秋季', '冬季', '四季通用'], true),
  attribute('a603', '产地', TEXT),
  {
    ...attribute('a604', '适用场景', MULTIPLE, ['日常', '通勤', '约会', '校园', '旅行', '运动']),
    propValueMaximum: 4,
  },
  // Can only be set in the platform's seller backend.
  attribute('a605', '吊牌图', PICTURE),
]

export function xhsAttributes(id: number, shop: OutsideShop): XhsAttribute[] {
  const { sold, top } = xhsMarket.leaf(id)
  const { 面料: fabrics, ...attrs } = sold[0].attrs
  return [
    attribute(XHS_BRAND, '品牌', SINGLE),
    ...(fabrics ? [attribute('a601', '面料', SINGLE, allFabrics, true)] : []),
    ...commonAttributes,
    ...Object.entries(attrs).map(([name, values], at) => attribute(`a${620 + at}`, name, SINGLE, values)),
    ...(shop.id === SECOND_SHOP && top === '男装'
      ? [attribute('a610', '是否商场同款', SINGLE, ['是', '否'])]
      : []),
  ]
}

export function xhsVariations(id: number): XhsVariation[] {
  const { sold, top } = xhsMarket.leaf(id)
  const style = { id: 's3', name: '款式' }
  if (top === '玩具') return [style]
  const size = sold[0].attrs['面料'] ? { id: 's2', name: '尺码' } : { id: 's4', name: '尺寸' }
  return [{ id: 's1', name: '颜色分类' }, size, style]
}

/** Shop 62 has none. */
export const logisticsPlans = ({ id }: OutsideShop): LogisticsPlan[] =>
  (id === SECOND_SHOP ? [] : ['广州仓·普通快递', '杭州仓·顺丰速运']).map((planInfoName, at) => ({
    planInfoId: `p${id}0${at + 1}`,
    planInfoName,
  }))

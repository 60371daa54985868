import type { PddProperty } from '../../../src/project/records/pinduoduo'
import type { PddProduct } from '../../../src/project/records/pinduoduoProduct'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
import { BRAND, pddCategoryId, pddRule, pddTree } from './pddCategories'
import { brands, type ListingPlatform } from './platform'
import { spaceOf } from './shopSpace'

/** The platform numbers the names of spec values, alike for all shops. */
class SpecValues {
  private readonly known: { spec: string; name: string }[] = []
  private readonly first = 2_000_001

  idOf(spec: string, name: string) {
    const at = this.known.findIndex((one) => one.spec === spec && one.name === name)
    return this.first + (at < 0 ? this.known.push({ spec, name }) - 1 : at)
  }

  specOf = (id: unknown): string | undefined => this.known[Number(id) - this.first]?.spec
}

export const makeSpecValues = () => new SpecValues()

function checkProperties(sent: PddProduct['goods_properties'], properties: PddProperty[]) {
  const entriesOf = (id: unknown) => sent.filter(({ ref_pid }) => Number(ref_pid) === Number(id))
  const stranger = sent.find(({ ref_pid }) => !properties.some((one) => one.ref_pid === Number(ref_pid)))
  // Another shop's property may come along, but not one without an id.
  if (stranger && !Number(stranger.ref_pid)) refuse('属性id不能为空')

  for (const { ref_pid, name, required, is_sale, values = [], ...rule } of properties) {
    if (is_sale) continue
    const entries = entriesOf(ref_pid)
    const isShown = (rule.show_condition ?? []).every(({ parent_ref_pid, parent_vids }) =>
      entriesOf(parent_ref_pid).some(({ vid }) => parent_vids.includes(Number(vid))),
    )
    if (!isShown && entries.length) refuse(`属性[${name}]与其父属性不匹配`)
    if (isShown && required && !entries.length) refuse(`必填属性[${name}]未填写`)
    if (entries.length > (rule.choose_max_num || 1)) refuse(`属性[${name}]的值过多`)
    const allowed = ref_pid === BRAND ? brands.map(({ brand_id }) => brand_id) : values.map(({ vid }) => vid)
    if (allowed.length && entries.some(({ vid }) => !allowed.includes(Number(vid)))) {
      refuse(`属性[${name}]的值不存在`)
    }
  }
}

function checkSkus({ items = [], market_price }: Partial<PddProduct>, { state }: Owner) {
  if (!items.length) refuse('sku不能为空')
  const { specOf } = state.part(makeSpecValues)
  const specs = items[0].spec_id_list.map(specOf)
  const isKnown = items.every(({ spec_id_list }) => String(spec_id_list.map(specOf)) === String(specs))
  if (!isKnown || !specs.length || specs.includes(undefined)) refuse('规格值id不存在')
  if (specs.length > 2) refuse('最多只能有2种规格')

  const whole = specs.reduce((all, _, at) => all * new Set(items.map((one) => one.spec_id_list[at])).size, 1)
  const combinations = new Set(items.map(({ spec_id_list }) => String(spec_id_list)))
  if (combinations.size !== whole || items.length !== whole) refuse('sku规格组合不完整或有重复')

  for (const { price, multi_price } of items) {
    if (!(Number(multi_price) > 0 && Number(price) > 0)) refuse('sku价格必须大于0')
    if (Number(price) <= Number(multi_price)) refuse('单买价必须高于拼单价')
    if (!(Number(market_price) > Number(price))) refuse('参考价必须高于最高单买价')
  }
  if (!items.some(({ store_count }) => store_count > 0)) refuse('总库存必须大于0')
}

function checkPictures(product: Partial<PddProduct>, shop: OutsideShop, owner: Owner) {
  const { carousel_gallery = [], detail_gallery = [], carousel_video = [], items = [] } = product
  const { idOf } = spaceOf(owner, shop)
  if (!carousel_gallery.length || !detail_gallery.length) refuse('轮播图和详情图不能为空')
  const pictures = [...carousel_gallery, ...detail_gallery, ...items.map(({ sku_img }) => sku_img)]
  if (!pictures.every(idOf)) refuse('图片不在店铺的图片空间内')
  if (carousel_video.some(({ file_id, video_url }) => idOf(video_url) !== file_id)) refuse('视频不存在')
}

export const pdd: ListingPlatform = {
  tree: pddTree,
  addressField: 'url',
  // The goods without parameters are bound to no category either.
  categoryOf: ({ id, way }) => (id % 10000 === 24 ? 0 : pddCategoryId(way[way.length - 1])),

  check(product: Partial<PddProduct>, shop, owner) {
    const { goods_properties_rule, two_pieces_discount_rule: range } = pddRule(Number(product.cat_id), shop)
    if (!product.goods_name) refuse('商品标题不能为空')
    const banned = /最低价|销量第一|国家级/.exec(product.goods_name)
    if (banned) refuse(`商品标题含有违禁词：${banned[0]}`)
    if (!shop.templates.some(({ template_id }) => template_id === Number(product.cost_template_id))) {
      refuse('运费模板不存在')
    }
    const discount = Number(product.two_pieces_discount)
    if (!(discount >= range.min_two_pieces_discount && discount <= range.max_two_pieces_discount)) {
      refuse('满件折扣不在允许的范围内')
    }
    checkProperties(product.goods_properties ?? [], goods_properties_rule.properties)
    checkSkus(product, owner)
    checkPictures(product, shop, owner)
  },
}

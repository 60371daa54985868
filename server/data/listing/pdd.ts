/*
 * Checks a product for this platform and refuses it at the first rule it breaks. `check` gets the
 * rule of the category first, then goes through title, freight template, discount, properties,
 * SKUs and media. The spec values are the shared state: `idOf` hands out their ids, and
 * `checkSkus` turns ids back into specs with the registry in the owner's state, so an id has to be
 * issued before a product can use it.
 */
import type { PddProperty } from '../../../src/project/records/pinduoduo'
import type { PddProduct } from '../../../src/project/records/pinduoduoProduct'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
import {
  checkCombinations,
  checkPictures,
  checkPricesAndStock,
  checkTitle,
  freightTemplate,
  refuseUnfilled,
  refuseTooManyValues,
  refuseUnknownValue,
} from './checks'
import { BRAND, pddMarket, pddRule } from './pddCategories'
import { brandIds, type ListingPlatform } from './platform'
import { spaceOf } from './shopSpace'

/** The platform gives each spec value an id, the same for all shops. */
class SpecValues {
  private readonly known: { spec: string; name: string }[] = []
  private readonly first = 2_000_001

  /**
   * An id is the position in `known` plus `first`, so entries must never be removed or reordered.
   * `push` returns the new length, hence the -1: the first pair gets 2000001, the second 2000002,
   * and a repeated pair gets its old id.
   */
  idOf(spec: string, name: string) {
    const at = this.known.findIndex((one) => one.spec === spec && one.name === name)
    return this.first + (at < 0 ? this.known.push({ spec, name }) - 1 : at)
  }

  /**
   * An arrow function, because `checkSkus` takes it out of the object and passes it to `map`,
   * where a method would lose `this`. Ids that were not issued give undefined.
   */
  specOf = (id: unknown): string | undefined => this.known[Number(id) - this.first]?.spec
}

export const makeSpecValues = () => new SpecValues()

function checkProperties(sent: PddProduct['goods_properties'], properties: PddProperty[]) {
  const entriesOf = (id: unknown) => sent.filter(({ ref_pid }) => Number(ref_pid) === Number(id))
  const unknown = sent.find(({ ref_pid }) => !properties.some((one) => one.ref_pid === Number(ref_pid)))
  // Properties that only exist for another shop are accepted, but not one without an id.
  if (unknown && !Number(unknown.ref_pid)) refuse('属性id不能为空')

  for (const { ref_pid, name, required, is_sale, values = [], ...rule } of properties) {
    if (is_sale) continue
    const entries = entriesOf(ref_pid)
    // Each condition needs one matching entry of its parent. Without conditions `every` is true,
    // so the property is shown.
    const isShown = (rule.show_condition ?? []).every(({ parent_ref_pid, parent_vids }) =>
      entriesOf(parent_ref_pid).some(({ vid }) => parent_vids.includes(Number(vid))),
    )
    if (!isShown && entries.length) refuse(`属性[${name}]与其父属性不匹配`)
    if (isShown && required && !entries.length) refuseUnfilled(name)
    // `||` rather than `??`: typed properties have a maximum of 0, which must count as 1 here.
    if (entries.length > (rule.choose_max_num || 1)) refuseTooManyValues(name)
    // Brands have no values in the rule, so their ids come from `brandIds`. An empty list means
    // that the value is typed and not compared.
    const allowed = ref_pid === BRAND ? brandIds : values.map(({ vid }) => vid)
    if (allowed.length && entries.some(({ vid }) => !allowed.includes(Number(vid)))) {
      refuseUnknownValue(name)
    }
  }
}

function checkSkus({ items = [], market_price }: Partial<PddProduct>, { state }: Owner) {
  if (!items.length) refuse('sku不能为空')
  const { specOf } = state.part(makeSpecValues)
  const specs = items[0].spec_id_list.map(specOf)
  // All SKUs must have the specs of the first one, in the same order. If they all share an unknown
  // id the texts are still equal, which is why undefined is looked for separately.
  const isKnown = items.every(({ spec_id_list }) => String(spec_id_list.map(specOf)) === String(specs))
  if (!isKnown || !specs.length || specs.includes(undefined)) refuse('规格值id不存在')
  if (specs.length > 2) refuse('最多只能有2种规格')

  checkCombinations(items.map(({ spec_id_list }) => spec_id_list))
  checkPricesAndStock(
    items.map(({ multi_price, store_count }) => ({ price: multi_price, stock: store_count })),
  )
  for (const { price, multi_price } of items) {
    if (Number(price) <= Number(multi_price)) refuse('单买价必须高于拼单价')
    // Together with the line above: multi_price < price < market_price. Written as a negation so
    // that a missing price, which becomes NaN, is refused too.
    if (!(Number(market_price) > Number(price))) refuse('参考价必须高于最高单买价')
  }
}

function checkMedia(product: Partial<PddProduct>, shop: OutsideShop, owner: Owner) {
  const { carousel_gallery = [], detail_gallery = [], carousel_video = [], items = [] } = product
  const { idOf } = spaceOf(owner, shop)
  checkPictures(owner, shop, {
    main: carousel_gallery,
    detail: detail_gallery,
    other: items.map(({ sku_img }) => sku_img),
  })
  if (carousel_video.some(({ file_id, video_url }) => idOf(video_url) !== file_id)) refuse('视频不存在')
}

export const pdd: ListingPlatform = {
  tree: pddMarket.tree,
  addressField: 'url',
  categoryOf: pddMarket.categoryOf,

  check(product: Partial<PddProduct>, shop, owner) {
    const { goods_properties_rule, two_pieces_discount_rule: range } = pddRule(Number(product.cat_id), shop)
    checkTitle(product.goods_name)
    freightTemplate(shop, product.cost_template_id)
    const discount = Number(product.two_pieces_discount)
    // Also negated because of NaN. Clothes and shoes allow 50 to 99, other goods 70 to 99.
    if (!(discount >= range.min_two_pieces_discount && discount <= range.max_two_pieces_discount)) {
      refuse('满件折扣不在允许的范围内')
    }
    checkProperties(product.goods_properties ?? [], goods_properties_rule.properties)
    checkSkus(product, owner)
    checkMedia(product, shop, owner)
  },
}

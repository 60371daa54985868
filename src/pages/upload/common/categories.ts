import { createEventHook } from '@vueuse/core'
import { computed, reactive, shallowReactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { usePage } from '@/common/mixin'
import { uploadConverter } from '@/components/zrmrv/upload'
import { emptyCategoryFields } from '@/components/zrmrv/upload/common/common'
import { initSkus } from '@/components/zrmrv/upload/common/sku'
import { addPictureLists, mapToStandardValues } from '@/components/zrmrv/upload/common/spec'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { CategoryTemplate, ChosenCategory, UploadShop } from '@/project/records/upload'
import { $user } from '@/project/user'
import { clearBrand, confirmBrand } from './brands'
import { useChildren } from './children'
import type { UploadForm } from './form'
import {
  CategoryRefusal,
  EmptyReply,
  type CategoryData,
  type CategorySource,
  type UploadPlatform,
} from './platform'
import { checkShops, disableShop, enableShop, usableShops } from './shops'

/** What the page knows of a category. It is kept for the whole visit. */
interface Category {
  id: Id
  /** The properties of all shops that have answered, with the rules of the first. */
  merged?: CategoryData
  /** The shops that have answered or are being asked. */
  asked: Set<Id>
  asksTemplates: boolean
  /** What the screen shows of it. */
  lists: { templates?: CategoryTemplate[]; goodsTitles?: string[] }
}

/** Nobody waits for this load any more. */
class Abandoned extends Error {}

/** Adds a further shop's properties, and tells whether that changes the form. */
function mergeProperties(merged: unknown[], others: unknown[], source: CategorySource): boolean {
  let changed = false
  for (const other of others) {
    const known = merged.find((property) => isSameId(source.keyOf(property), source.keyOf(other)))
    if (!known) merged.push(other)
    if (!known || source.reconcile(known, other)) changed = true
  }
  return changed
}

/** Loads the category of the form for its shops, and builds properties, specs and SKUs from it. */
export function useCategories(form: UploadForm, platform: UploadPlatform) {
  const page = usePage()
  const converter = uploadConverter(platform.category.converter)
  const datas = form.uploadDatas
  const children = useChildren(form, platform.category)
  const categories = new Map<string, Category>()
  /** Shops that only the present category keeps out. */
  const refused = new Set<UploadShop>()
  /** One entry for each awaited reply: a shop's, or the size groups. */
  const awaited = shallowReactive<Category[]>([])
  /** One entry for each awaited check of a shop's brand and other defaults. */
  const unconfirmed = shallowReactive<UploadShop[]>([])
  const built = createEventHook()
  let builds = 0

  const current = computed((): Category => {
    const id = datas.pt_c_id
    const category = categories.get(String(id)) ?? {
      id,
      asked: new Set(),
      asksTemplates: false,
      lists: reactive({}),
    }
    categories.set(String(id), category)
    return category
  })
  const isShown = (category: Category): boolean => page.isOpen && category === current.value

  /** Without templates the goods can be listed all the same, so a failure is not told. */
  async function loadTemplates(category: Category): Promise<void> {
    if (category.asksTemplates || form.uploadRules.cate_template_rule.max_num <= 0) return
    category.asksTemplates = true
    try {
      const params = { pt_cat_id: category.id, pt_id: platform.platform_type }
      category.lists.templates = (await $api.upload.loadUploadCategoryTemplate(params)).data
    } catch {
      category.asksTemplates = false
    }
  }

  const shopsToPrepare = (shops: UploadShop[]): UploadShop[] =>
    usableShops(shops).filter((shop) => shop.checked || !platform.preparesTickedShops)

  function initShop(shop: UploadShop): void {
    unconfirmed.push(shop)
    void Promise.all([confirmBrand(shop, form, platform), platform.initShop?.(shop, form)]).finally(() =>
      unconfirmed.splice(unconfirmed.indexOf(shop), 1),
    )
  }

  function buildProperties({ propertys }: CategoryData): void {
    datas.property_list = converter.createPropertyList(propertys, form.dataItem)
    datas.brand_property = datas.property_list.brand_property
    datas.material_quality_property = datas.property_list.material_quality_property
    children.load()
  }

  async function buildGrid({ rules }: CategoryData): Promise<void> {
    const turn = builds
    const specs = converter.createCategorySpecs(rules, form.dataItem)
    const strict = specs.filter((spec) => !spec.support_diy)
    const sizeGroups = strict.length > 0 ? await $user.loadSizeGroups().catch(() => []) : []
    if (turn !== builds) return
    for (const spec of strict) mapToStandardValues(spec, sizeGroups)
    if (platform.specPictureLists) addPictureLists(specs, datas.goods_images)
    datas.spec_list = specs
    initSkus({ datas, goods: form.dataItem, rules: form.uploadRules })
  }

  /** Replaces what the user had entered. A step that fails costs no other. */
  function build(category: Category, data: CategoryData): void {
    async function step(failure: string, run: () => unknown): Promise<void> {
      try {
        await run()
      } catch (error) {
        console.error(failure, error)
      }
    }

    builds++
    page.hideLoading()
    void loadTemplates(category)
    Object.assign(form.uploadRules, data.rules)
    void step('初始化分类属性值失败！', () => buildProperties(data))
    shopsToPrepare(form.shopList).forEach(initShop)
    awaited.push(category)
    void step('初始化销售属性失败', () => buildGrid(data)).then(() =>
      awaited.splice(awaited.indexOf(category), 1),
    )
    void step('初始化服务内容失败', () => platform.initService?.(form))
    void built.trigger()
  }

  function mask(category: Category): void {
    if (!category.merged) page.showLoading('加载分类数据。。')
  }

  async function attempt<Reply>(
    category: Category,
    question: string,
    send: () => Promise<Reply>,
  ): Promise<Reply> {
    let dialog = { content: question, confirmText: '重新加载' }
    try {
      return await send()
    } catch (thrown) {
      if (thrown instanceof CategoryRefusal) throw thrown
      if (thrown instanceof EmptyReply) dialog = { content: thrown.message, confirmText: '重新获取' }
    }
    if (!isShown(category)) throw new Abandoned()
    page.hideLoading()
    const answer = await page.confirm({ title: '提示', cancelText: '返回', ...dialog })
    if (answer !== 'confirm') page.close()
    if (answer !== 'confirm' || !isShown(category)) throw new Abandoned()
    mask(category)
    return attempt(category, question, send)
  }

  async function tellFailure(shop: UploadShop, thrown: unknown): Promise<void> {
    if (!(thrown instanceof CategoryRefusal)) return showError(toRequestError(thrown).msg)
    if (thrown.to === 'shop') {
      refused.add(shop)
      return disableShop(shop, thrown.message)
    }
    await page.alert({ title: '提示', content: thrown.message, confirmText: '返回' })
    page.close()
  }

  async function loadForShop(shop: UploadShop): Promise<void> {
    const category = current.value
    if (!category.id || category.asked.has(shop.id)) return
    category.asked.add(shop.id)
    awaited.push(category)
    try {
      const data = await platform.category.load({
        shop,
        cate_id: category.id,
        path: datas.path,
        goods: form.dataItem,
        attempt: (question, send) => attempt(category, question, send),
      })
      const changed =
        !category.merged || mergeProperties(category.merged.propertys, data.propertys, platform.category)
      category.merged ??= data
      const laterRules = platform.category.laterRules?.(data.rules)
      Object.assign(category.merged.rules, laterRules)
      if (isShown(category)) Object.assign(form.uploadRules, laterRules)
      if (changed && isShown(category)) build(category, category.merged)
    } catch (thrown) {
      category.asked.delete(shop.id)
      if (thrown instanceof Abandoned || !isShown(category)) return
      if (category.asked.size === 0) page.hideLoading()
      await tellFailure(shop, thrown)
    } finally {
      awaited.splice(awaited.indexOf(category), 1)
    }
  }

  /** The user has ticked this shop. */
  function addShop(shop: UploadShop): void {
    // It asks with the brand that it came with, as the shops ticked from the start do.
    void loadForShop(shop)
    if (platform.preparesTickedShops && current.value.merged) initShop(shop)
    platform.tickShop?.(shop)
  }

  /** A shop that has not been asked yet will be, with its new brand, when it is ticked. */
  function reloadForShop(shop: UploadShop): void {
    if (current.value.asked.delete(shop.id)) void loadForShop(shop)
  }

  /** For the ticked shops, else for the first that is usable. */
  function load(): void {
    const category = current.value
    if (!category.id) {
      void page.alert({
        title: '提示',
        content: '非常抱歉，当前未检测商品到对应平台分类，请手动选择上传分类！',
      })
      return
    }
    if (category.merged) build(category, category.merged)
    const usable = usableShops(form.shopList)
    const ticked = usable.filter((shop) => shop.checked)
    if (usable.length > 0) mask(category)
    for (const shop of ticked.length > 0 ? ticked : usable.slice(0, 1)) void loadForShop(shop)
  }

  function change({ id, path, ids }: ChosenCategory): void {
    builds++
    Object.assign(datas, emptyCategoryFields(), { pt_c_id: id, path, pt_c_id_path: ids })
    platform.leaveCategory?.(form)
    refused.forEach(enableShop)
    refused.clear()
    for (const shop of form.shopList) {
      shop.goods_title = form.dataItem.title
      if (platform.nullBrandValue) shop.brand_list = []
      clearBrand(shop, platform)
    }
    load()
  }

  /** Checks every shop anew. One that has become usable gets its defaults for the category. */
  async function recheckShops(): Promise<void> {
    const unusable = form.shopList.filter((shop) => shop.disable)
    await checkShops(form.shopList, platform)
    refused.clear()
    if (current.value.merged) shopsToPrepare(unusable).forEach(initShop)
  }

  return {
    lists: computed(() => current.value.lists),
    /** A reply may still rebuild the form, or change a ticked shop's brand. */
    isLoading: computed(
      () =>
        awaited.includes(current.value) ||
        children.isLoading.value ||
        unconfirmed.some((shop) => shop.checked),
    ),
    /** Tells each time that the form has been built from a category. */
    onBuilt: built.on,
    load,
    loadForShop,
    addShop,
    reloadForShop,
    loadChildren: children.load,
    change,
    recheckShops,
  }
}

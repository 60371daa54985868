import { createEventHook } from '@vueuse/core'
import { computed, reactive, shallowReactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { uploadConverter } from '@/components/zrmrv/upload'
import { emptyCategoryFields } from '@/components/zrmrv/upload/common/common'
import { initSkus } from '@/components/zrmrv/upload/common/sku'
import { addPictureLists, mapToStandardValues } from '@/components/zrmrv/upload/common/spec'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import {
  shopRefusalText,
  type CategoryTemplate,
  type ChosenCategory,
  type PropertyList,
  type UploadShop,
} from '@/project/records/upload'
import { $user } from '@/project/user'
import { clearBrand, confirmBrand } from './brands'
import type { UploadForm } from './form'
import { CategoryRefusal, EmptyReply, type CategoryData, type UploadPlatform } from './platform'
import { checkShops, disableShop, enableShop, usableShops } from './shops'
import { useChildren } from './useChildren'

/** What the page knows of a category. It is kept for the whole visit. */
interface Category {
  id: Id
  /** What each shop asks of goods in it. Without `data`, the shop's reply is awaited. */
  replies: Map<Id, { data?: CategoryData }>
  asksTemplates: boolean
  /** What the screen shows of it. */
  lists: { templates?: CategoryTemplate[]; goodsTitles?: string[] }
}

/** How far a form has been made. It goes with the form, which a later page may take over. */
const createProgress = () => ({
  categories: new Map<string, Category>(),
  /** Shops that only the present category keeps out. */
  refused: new Set<UploadShop>(),
  /** The replies that the form is made of. */
  taken: new Set<CategoryData>(),
  /** Shops that have got their defaults for the present category. Since then they are the user's. */
  prepared: new Set<UploadShop>(),
})

const progresses = new WeakMap<UploadForm, ReturnType<typeof createProgress>>()

/** Nobody waits for this reply any more. */
class Abandoned extends Error {}

/**
 * Makes properties, specs and SKUs from the first shop's category. Further shops add their properties, and only another
 * category starts the form anew.
 */
export function useCategories(form: UploadForm, platform: UploadPlatform) {
  const page = usePage()
  const source = platform.category
  const converter = uploadConverter(source.converter)
  const datas = form.uploadDatas
  const children = useChildren(form, source)
  const progress = progresses.get(form) ?? createProgress()
  progresses.set(form, progress)
  const { categories, refused, taken, prepared } = progress
  /** What else the form waits for: its SKUs, and each shop's brand and other defaults. */
  const unprepared = shallowReactive(new Set<{ shop?: UploadShop }>())
  const built = createEventHook()

  const current = computed((): Category => {
    const id = datas.pt_c_id
    const category = categories.get(String(id)) ?? {
      id,
      replies: shallowReactive(new Map<Id, { data?: CategoryData }>()),
      asksTemplates: false,
      lists: reactive({}),
    }
    categories.set(String(id), category)
    return category
  })
  const isShown = (category: Category): boolean => page.isOpen && category === current.value

  /** The shops whose replies count: the ticked ones. Until there is a form, the first usable shop can give it. */
  function sources(): UploadShop[] {
    const usable = usableShops(form.shopList)
    const ticked = usable.filter((shop) => shop.checked)
    return ticked.length > 0 || taken.size > 0 ? ticked : usable.slice(0, 1)
  }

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

  async function prepare(work: Promise<unknown>, shop?: UploadShop): Promise<void> {
    const entry = { shop }
    unprepared.add(entry)
    await work.finally(() => unprepared.delete(entry))
  }

  function prepareShops(): void {
    for (const shop of usableShops(form.shopList)) {
      if (prepared.has(shop) || (platform.preparesTickedShops && !shop.checked)) continue
      prepared.add(shop)
      const brand = confirmBrand(shop, form, platform)
      // What fails is asked for again at the next tick.
      const own = Promise.resolve(platform.initShop?.(shop, form)).catch(() => prepared.delete(shop))
      void prepare(Promise.all([brand, own]), shop)
    }
  }

  const describedGoods = () => ({ ...form.dataItem, goods_sn: datas.goods_sn })

  function setProperties(list: PropertyList): void {
    datas.property_list = list
    datas.brand_property = list.brand_property
    datas.material_quality_property = list.material_quality_property
    children.load()
  }

  async function buildGrid({ rules }: CategoryData): Promise<void> {
    const { property_list } = datas
    const specs = converter.createCategorySpecs(rules, form.dataItem)
    const strict = specs.filter((spec) => !spec.support_diy)
    const sizeGroups = strict.length > 0 ? await $user.loadSizeGroups().catch(() => []) : []
    // Another category was chosen.
    if (property_list !== datas.property_list) return
    for (const spec of strict) mapToStandardValues(spec, sizeGroups)
    if (platform.specPictureLists) addPictureLists(specs, datas.goods_images)
    datas.spec_list = specs
    initSkus({ datas, goods: form.dataItem, rules: form.uploadRules })
  }

  /** One that fails costs no other. */
  async function step(failure: string, run: () => unknown): Promise<void> {
    try {
      await run()
    } catch (error) {
      console.error(failure, error)
    }
  }

  function start(data: CategoryData): void {
    page.hideLoading()
    void loadTemplates(current.value)
    Object.assign(form.uploadRules, data.rules)
    void step('初始化分类属性值失败！', () =>
      setProperties(converter.createPropertyList(data.propertys, describedGoods())),
    )
    void prepare(step('初始化销售属性失败', () => buildGrid(data)))
    void step('初始化服务内容失败', () => platform.initService?.(form))
    void built.trigger()
  }

  /** What has been entered stays. */
  function merge(data: CategoryData): void {
    void step('初始化分类属性值失败！', () => {
      converter.mergeProperties(datas.property_list, data.propertys, describedGoods(), source.prevails)
      setProperties(datas.property_list)
    })
    if (!source.laterRules) return
    Object.assign(form.uploadRules, source.laterRules(data.rules))
    platform.initService?.(form)
  }

  /** Brings the form up to the shops that are ticked now, and asks those that have not been asked. */
  function update(): void {
    const category = current.value
    if (!category.id || !page.isOpen) return
    for (const shop of sources()) {
      const reply = category.replies.get(shop.id)
      if (!reply) void ask(category, shop)
      if (!reply?.data || taken.has(reply.data)) continue
      taken.add(reply.data)
      if (taken.size === 1) start(reply.data)
      else merge(reply.data)
    }
    // After the calls: each shop asks with the brand that it came with.
    if (taken.size > 0) prepareShops()
    else if (sources().length > 0) page.showLoading('加载分类数据。。')
    else page.hideLoading()
  }

  async function ask(category: Category, shop: UploadShop): Promise<void> {
    const reply = shallowReactive<{ data?: CategoryData }>({})
    category.replies.set(shop.id, reply)
    // After a change of brand the shop is asked again.
    const isAwaited = () =>
      isShown(category) && category.replies.get(shop.id) === reply && sources().includes(shop)

    /** A shop whose call fails twice is left out, since asking on and on would cost the user his form. */
    async function attempt<Reply>(question: string, send: () => Promise<Reply>): Promise<Reply> {
      try {
        return await send()
      } catch (thrown) {
        if (thrown instanceof CategoryRefusal) throw thrown
        const dialog =
          thrown instanceof EmptyReply
            ? { content: thrown.message, confirmText: '重新获取' }
            : { content: question, confirmText: '重新加载' }
        if (!isAwaited() || !(await isToBeRepeated(dialog, shop)) || !isAwaited()) throw new Abandoned()
        update()
        return send()
      }
    }

    try {
      const { id: cate_id } = category
      reply.data = await source.load({ shop, cate_id, path: datas.path, goods: form.dataItem, attempt })
    } catch (thrown) {
      const tells = isAwaited() && !(thrown instanceof Abandoned)
      if (category.replies.get(shop.id) === reply) category.replies.delete(shop.id)
      if (tells) await leaveOut(shop, thrown)
    }
    if (isShown(category)) update()
  }

  /** Who declines goes back to his form without the shop, or leaves the page while there is no form. */
  async function isToBeRepeated(
    dialog: { content: string; confirmText: string },
    shop: UploadShop,
  ): Promise<boolean> {
    page.hideLoading()
    const answer = await page.confirm({ title: '提示', cancelText: '返回', ...dialog })
    if (answer === 'confirm') return true
    if (taken.size > 0) shop.checked = false
    else page.close()
    return false
  }

  async function leaveOut(shop: UploadShop, thrown: unknown): Promise<void> {
    if (thrown instanceof CategoryRefusal && thrown.to === 'all' && taken.size === 0) {
      page.hideLoading()
      await page.alert({ title: '提示', content: thrown.message, confirmText: '返回' })
      return page.close()
    }
    refused.add(shop)
    if (thrown instanceof CategoryRefusal) disableShop(shop, thrown.message)
    else disableShop(shop, shopRefusalText(thrown instanceof EmptyReply ? '' : toRequestError(thrown).msg))
  }

  /** The user has ticked this shop. */
  function addShop(shop: UploadShop): void {
    update()
    platform.tickShop?.(shop)
  }

  /** The shop's brand has changed, and its properties may depend on that. */
  function reloadForShop(shop: UploadShop): void {
    current.value.replies.delete(shop.id)
    update()
  }

  function load(): void {
    if (current.value.id) return update()
    const content = '非常抱歉，当前未检测商品到对应平台分类，请手动选择上传分类！'
    void page.alert({ title: '提示', content })
  }

  function change({ id, path, ids }: ChosenCategory): void {
    taken.clear()
    Object.assign(datas, emptyCategoryFields(), { pt_c_id: id, path, pt_c_id_path: ids })
    platform.leaveCategory?.(form)
    refused.forEach(enableShop)
    refused.clear()
    prepared.clear()
    for (const shop of form.shopList) {
      shop.goods_title = form.dataItem.title
      if (platform.nullBrandValue) shop.brand_list = []
      clearBrand(shop, platform)
    }
    load()
  }

  async function recheckShops(): Promise<void> {
    await checkShops(form.shopList, platform)
    refused.clear()
  }

  return {
    lists: computed(() => current.value.lists),
    /** A reply may still add to the form, or change a ticked shop's brand. */
    isLoading: computed(() => {
      const { replies } = current.value
      const isAsked = ({ id }: UploadShop) => replies.has(id) && !replies.get(id)?.data
      return (
        form.shopList.some((shop) => shop.checked && isAsked(shop)) ||
        [...unprepared].some(({ shop }) => !shop || shop.checked) ||
        children.isLoading.value
      )
    }),
    /** Tells each time that a category has started the form anew. */
    onBuilt: built.on,
    hasForm: () => taken.size > 0,
    load,
    update,
    addShop,
    reloadForShop,
    loadChildren: children.load,
    change,
    recheckShops,
  }
}

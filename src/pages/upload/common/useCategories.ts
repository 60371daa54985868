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

/** A category that was chosen while the page was open. Kept, so that choosing it again loads nothing twice. */
interface Category {
  id: Id
  /** Each shop's reply: the properties and rules that it has for this category. Without `data` it is still loading. */
  replies: Map<Id, { data?: CategoryData }>
  hasRequestedTemplates: boolean
  lists: { templates?: CategoryTemplate[]; goodsTitles?: string[] }
}

/** What is kept with a form, since a later page can continue with it. */
const createFormState = () => ({
  categories: new Map<string, Category>(),
  /** Shops that can't be used in the present category only. */
  refusedShops: new Set<UploadShop>(),
  /** The replies that are part of the form. */
  usedReplies: new Set<CategoryData>(),
  /** Shops that have their defaults for the present category. After that, only the user changes them. */
  preparedShops: new Set<UploadShop>(),
})

const formStates = new WeakMap<UploadForm, ReturnType<typeof createFormState>>()

/**
 * Ends the loading of a category without a message: the user has declined a retry, or the reply is no longer needed.
 */
class LoadingAbandoned extends Error {}

/**
 * Builds the category's part of the form: properties, specs and SKUs. The first shop's reply builds it. Further shops
 * add their properties and change nothing that was entered. Another category builds it anew.
 */
export function useCategories(form: UploadForm, platform: UploadPlatform) {
  const page = usePage()
  const source = platform.category
  const converter = uploadConverter(source.converter)
  const datas = form.uploadDatas
  const children = useChildren(form, source)
  const formState = formStates.get(form) ?? createFormState()
  formStates.set(form, formState)
  const { categories, refusedShops, usedReplies, preparedShops } = formState
  /** What is still being loaded apart from the category: a shop's defaults, or (without a shop) the SKUs. */
  const pending = shallowReactive(new Set<{ shop?: UploadShop }>())
  const formBuilt = createEventHook()

  const current = computed((): Category => {
    const id = datas.pt_c_id
    const category = categories.get(String(id)) ?? {
      id,
      replies: shallowReactive(new Map<Id, { data?: CategoryData }>()),
      hasRequestedTemplates: false,
      lists: reactive({}),
    }
    categories.set(String(id), category)
    return category
  })
  const isShown = (category: Category): boolean => page.isOpen && category === current.value

  /**
   * The shops whose properties belong in the form: the ticked ones. Without any, the first usable shop builds the form.
   */
  function shopsForForm(): UploadShop[] {
    const usable = usableShops(form.shopList)
    const ticked = usable.filter((shop) => shop.checked)
    return ticked.length > 0 || usedReplies.size > 0 ? ticked : usable.slice(0, 1)
  }

  /** Failures are ignored, since goods can be listed without templates. */
  async function loadTemplates(category: Category): Promise<void> {
    if (category.hasRequestedTemplates || form.uploadRules.cate_template_rule.max_num <= 0) return
    category.hasRequestedTemplates = true
    try {
      const params = { pt_cat_id: category.id, pt_id: platform.platform_type }
      category.lists.templates = (await $api.upload.loadUploadCategoryTemplate(params)).data
    } catch {
      category.hasRequestedTemplates = false
    }
  }

  async function trackPending(work: Promise<unknown>, shop?: UploadShop): Promise<void> {
    const entry = { shop }
    pending.add(entry)
    await work.finally(() => pending.delete(entry))
  }

  function prepareShops(): void {
    for (const shop of usableShops(form.shopList)) {
      if (preparedShops.has(shop) || (platform.preparesOnlyTickedShops && !shop.checked)) continue
      preparedShops.add(shop)
      const brand = confirmBrand(shop, form, platform)
      // After a failure, the next tick tries again.
      const defaults = Promise.resolve(platform.initShop?.(shop, form)).catch(() =>
        preparedShops.delete(shop),
      )
      void trackPending(Promise.all([brand, defaults]), shop)
    }
  }

  const describedGoods = () => ({ ...form.dataItem, goods_sn: datas.goods_sn })

  function setProperties(list: PropertyList): void {
    datas.property_list = list
    datas.brand_property = list.brand_property
    datas.material_quality_property = list.material_quality_property
    children.load()
  }

  async function buildSkus({ rules }: CategoryData): Promise<void> {
    const { property_list } = datas
    const specs = converter.createCategorySpecs(rules, form.dataItem)
    const standardOnly = specs.filter((spec) => !spec.support_diy)
    const sizeGroups = standardOnly.length > 0 ? await $user.loadSizeGroups().catch(() => []) : []
    const hasCategoryChanged = property_list !== datas.property_list
    if (hasCategoryChanged) return
    for (const spec of standardOnly) mapToStandardValues(spec, sizeGroups)
    if (platform.specPictureLists) addPictureLists(specs, datas.goods_images)
    datas.spec_list = specs
    initSkus({ datas, goods: form.dataItem, rules: form.uploadRules })
  }

  /** Logs an error, so that the other parts of the form are still built. */
  async function buildPart(failure: string, build: () => unknown): Promise<void> {
    try {
      await build()
    } catch (error) {
      console.error(failure, error)
    }
  }

  function buildForm(data: CategoryData): void {
    page.hideLoading()
    void loadTemplates(current.value)
    Object.assign(form.uploadRules, data.rules)
    void buildPart('初始化分类属性值失败！', () =>
      setProperties(converter.createPropertyList(data.propertys, describedGoods())),
    )
    void trackPending(buildPart('初始化销售属性失败', () => buildSkus(data)))
    void buildPart('初始化服务内容失败', () => platform.initService?.(form))
    void formBuilt.trigger()
  }

  /** Adds a further shop's properties to the form. */
  function extendForm(data: CategoryData): void {
    void buildPart('初始化分类属性值失败！', () => {
      converter.mergeProperties(datas.property_list, data.propertys, describedGoods(), source.replacesKind)
      setProperties(datas.property_list)
    })
    if (!source.furtherShopRules) return
    Object.assign(form.uploadRules, source.furtherShopRules(data.rules))
    platform.initService?.(form)
  }

  /** Adds the replies of the ticked shops to the form, and loads those that are missing. */
  function update(): void {
    const category = current.value
    if (!category.id || !page.isOpen) return
    for (const shop of shopsForForm()) {
      const reply = category.replies.get(shop.id)
      if (!reply) void loadFromShop(category, shop)
      if (!reply?.data || usedReplies.has(reply.data)) continue
      usedReplies.add(reply.data)
      if (usedReplies.size === 1) buildForm(reply.data)
      else extendForm(reply.data)
    }
    // Only now, since this can change a shop's brand, and the requests above need the original one.
    if (usedReplies.size > 0) prepareShops()
    else if (shopsForForm().length > 0) page.showLoading('加载分类数据。。')
    else page.hideLoading()
  }

  async function loadFromShop(category: Category, shop: UploadShop): Promise<void> {
    const reply = shallowReactive<{ data?: CategoryData }>({})
    category.replies.set(shop.id, reply)
    // `reloadForShop` may have started a newer request for the same shop.
    const isNeeded = () =>
      isShown(category) && category.replies.get(shop.id) === reply && shopsForForm().includes(shop)

    /** Sends a request, and once more if the user wants to. A second failure excludes the shop. */
    async function attempt<Reply>(question: string, send: () => Promise<Reply>): Promise<Reply> {
      try {
        return await send()
      } catch (thrown) {
        if (thrown instanceof CategoryRefusal) throw thrown
        const dialog =
          thrown instanceof EmptyReply
            ? { content: thrown.message, confirmText: '重新获取' }
            : { content: question, confirmText: '重新加载' }
        if (!isNeeded() || !(await confirmRetry(dialog, shop)) || !isNeeded()) throw new LoadingAbandoned()
        update()
        return send()
      }
    }

    try {
      const { id: cate_id } = category
      reply.data = await source.load({ shop, cate_id, path: datas.path, goods: form.dataItem, attempt })
    } catch (thrown) {
      const showsFailure = isNeeded() && !(thrown instanceof LoadingAbandoned)
      if (category.replies.get(shop.id) === reply) category.replies.delete(shop.id)
      if (showsFailure) await excludeShop(shop, thrown)
    }
    if (isShown(category)) update()
  }

  /** If the user declines, the shop is unticked. Without a form to go back to, the page closes. */
  async function confirmRetry(
    dialog: { content: string; confirmText: string },
    shop: UploadShop,
  ): Promise<boolean> {
    page.hideLoading()
    const answer = await page.confirm({ title: '提示', cancelText: '返回', ...dialog })
    if (answer === 'confirm') return true
    if (usedReplies.size > 0) shop.checked = false
    else page.close()
    return false
  }

  /** Disables the shop with the reason. If no shop can use the category, the page closes instead. */
  async function excludeShop(shop: UploadShop, thrown: unknown): Promise<void> {
    if (thrown instanceof CategoryRefusal && thrown.to === 'all' && usedReplies.size === 0) {
      page.hideLoading()
      await page.alert({ title: '提示', content: thrown.message, confirmText: '返回' })
      return page.close()
    }
    refusedShops.add(shop)
    if (thrown instanceof CategoryRefusal) disableShop(shop, thrown.message)
    else disableShop(shop, shopRefusalText(thrown instanceof EmptyReply ? '' : toRequestError(thrown).msg))
  }

  /** Call it when the user has ticked a shop. */
  function addShop(shop: UploadShop): void {
    update()
    platform.onShopTicked?.(shop)
  }

  /** Call it when a shop's brand has changed, if the properties depend on the brand. */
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
    usedReplies.clear()
    Object.assign(datas, emptyCategoryFields(), { pt_c_id: id, path, pt_c_id_path: ids })
    platform.onCategoryChange?.(form)
    refusedShops.forEach(enableShop)
    refusedShops.clear()
    preparedShops.clear()
    for (const shop of form.shopList) {
      shop.goods_title = form.dataItem.title
      if (platform.nullBrandValue) shop.brand_list = []
      clearBrand(shop, platform)
    }
    load()
  }

  async function recheckShops(): Promise<void> {
    await checkShops(form.shopList, platform)
    refusedShops.clear()
  }

  return {
    lists: computed(() => current.value.lists),
    /** A reply can still add to the form, or change a ticked shop's brand. */
    isLoading: computed(() => {
      const { replies } = current.value
      const isShopLoading = ({ id }: UploadShop) => replies.has(id) && !replies.get(id)?.data
      return (
        form.shopList.some((shop) => shop.checked && isShopLoading(shop)) ||
        [...pending].some(({ shop }) => !shop || shop.checked) ||
        children.isLoading.value
      )
    }),
    /** Its callback is called each time that a category has built the form anew. */
    onFormBuilt: formBuilt.on,
    hasForm: () => usedReplies.size > 0,
    load,
    update,
    addShop,
    reloadForShop,
    loadChildren: children.load,
    change,
    recheckShops,
  }
}

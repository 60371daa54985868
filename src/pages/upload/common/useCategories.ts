import { createEventHook } from '@vueuse/core'
import { computed, reactive, shallowReactive } from 'vue'
import { toRequestError } from '@/common/errors'
import type { Changes } from '@/components/upload/typedFields'
import { useTypedParts } from '@/components/upload/useTypedParts'
import { uploadConverter } from '@/components/zrmrv/upload'
import { emptyCategoryFields } from '@/components/zrmrv/upload/common/common'
import { updateRequired } from '@/components/zrmrv/upload/common/matching'
import { initSkus } from '@/components/zrmrv/upload/common/sku'
import { addPictureLists, mapToStandardValues } from '@/components/zrmrv/upload/common/spec'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import {
  shopRefusalText,
  type ChosenCategory,
  type PropertyList,
  type UploadShop,
} from '@/project/records/upload'
import { $user } from '@/project/user'
import { clearBrand, confirmBrand } from './brands'
import { freshState, rememberCategory, type Category } from './categoryState'
import type { UploadForm } from './form'
import { formParts, shopFields } from './formParts'
import { CategoryRefusal, EmptyReply, type CategoryData, type UploadPlatform } from './platform'
import { checkShops, disableShop, enableShop, usableShops } from './shops'
import { useChildren } from './useChildren'

/**
 * Ends the loading of a category without a message: the user has declined a retry, or the reply is no longer needed.
 */
class LoadingAbandoned extends Error {}

/**
 * Builds the category's part of the form: properties, specs and SKUs. The first shop's reply builds it. Further shops
 * add their properties and change nothing that was entered. Another category builds it anew; if that can't be loaded, the
 * form goes back to the former one.
 */
export function useCategories(form: UploadForm, platform: UploadPlatform, typedBefore?: Changes) {
  const page = usePage()
  const source = platform.category
  const converter = uploadConverter(source.converter)
  const datas = form.uploadDatas
  const { fill, refill, typed, forgetBefore } = useTypedParts(formParts(form), typedBefore)
  fill('prediction')
  fill('goods')
  fill('shops')
  const children = useChildren(form, source, () => fill('properties', { keepsKnown: true }))
  const categories = new Map<string, Category>()
  const state = freshState()
  /** What is still being loaded apart from the category: a shop's defaults, or (without a shop) the SKUs. */
  const pending = shallowReactive(new Set<{ shop?: UploadShop }>())
  const formBuilt = createEventHook()
  /** Goes back to the form as it was before the last change of category. Undefined if nothing was shown then. */
  let restoreFormer: (() => void) | undefined
  let lastQuestion: Promise<unknown> = Promise.resolve()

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
    return ticked.length > 0 || state.usedReplies.size > 0 ? ticked : usable.slice(0, 1)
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
      if (state.preparedShops.has(shop) || (platform.preparesOnlyTickedShops && !shop.checked)) continue
      state.preparedShops.add(shop)
      const remember = refill('shops', String(shop.id), shopFields)
      const brand = confirmBrand(shop, form, platform)
      // After a failure, the next tick tries again.
      const defaults = Promise.resolve(platform.initShop?.(shop, form)).catch(() =>
        state.preparedShops.delete(shop),
      )
      // The user can already change what is set by now, while the rest is being loaded.
      remember()
      void trackPending(Promise.all([brand, defaults]).then(remember), shop)
    }
  }

  const describedGoods = () => ({ ...form.dataItem, goods_sn: datas.goods_sn })

  function setProperties(list: PropertyList): void {
    const keepsKnown = datas.property_list === list
    datas.property_list = list
    datas.brand_property = list.brand_property
    datas.material_quality_property = list.material_quality_property
    fill('properties', { keepsKnown })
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
    fill('specs')
    fill('prices')
  }

  /** Logs an error, so that the other parts of the form are still built. */
  async function buildPart(failure: string, build: () => unknown): Promise<void> {
    try {
      await build()
    } catch (error) {
      console.error(failure, error)
    }
  }

  const startSkus = (data: CategoryData) =>
    void trackPending(buildPart('初始化销售属性失败', () => buildSkus(data)))

  function buildForm(data: CategoryData): void {
    page.hideLoading()
    void loadTemplates(current.value)
    Object.assign(form.uploadRules, data.rules)
    void buildPart('初始化分类属性值失败！', () =>
      setProperties(converter.createPropertyList(data.propertys, describedGoods())),
    )
    startSkus(data)
    void buildPart('初始化服务内容失败', () => platform.initService?.(form))
    fill('services')
    void formBuilt.trigger()
  }

  /** Adds a further shop's properties to the form. */
  function extendForm(data: CategoryData): void {
    void buildPart('初始化分类属性值失败！', () => {
      converter.mergeProperties(datas.property_list, data.propertys, describedGoods(), source.replacesKind)
      setProperties(datas.property_list)
    })
  }

  /** Demands what the ticked shops demand. Without any, the reply that has built the form decides. */
  function applyShopRules(): void {
    const used = [...state.usedReplies]
    const ticked = shopsForForm().map(({ id }) => current.value.replies.get(id)?.data)
    const ofTicked = used.filter((reply) => ticked.includes(reply))
    const deciding = ofTicked.length > 0 ? ofTicked : used.slice(0, 1)
    const listOf = ({ propertys }: CategoryData) => converter.createPropertyList(propertys, describedGoods())
    if (used.length > 1)
      void buildPart('初始化分类属性值失败！', () =>
        updateRequired(datas.property_list, deciding.map(listOf), used.map(listOf)),
      )
    Object.assign(form.uploadRules, source.sharedRules?.(deciding.map(({ rules }) => rules)))
  }

  /** Adds the replies of the ticked shops to the form, and loads those that are missing. */
  function update(): void {
    const category = current.value
    if (!category.id || !page.isOpen) return
    for (const shop of shopsForForm()) {
      const reply = category.replies.get(shop.id)
      if (!reply) void loadFromShop(category, shop)
      if (!reply?.data || state.usedReplies.has(reply.data)) continue
      state.usedReplies.add(reply.data)
      if (state.usedReplies.size === 1) buildForm(reply.data)
      else extendForm(reply.data)
    }
    if (state.usedReplies.size > 0) {
      applyShopRules()
      // Only now, since this can change a shop's brand, and the requests above need the original one.
      prepareShops()
    } else if (shopsForForm().length > 0) page.showLoading('加载分类数据。。')
    else page.hideLoading()
  }

  /** Questions about failures wait for each other, since an answer can make the next one needless. */
  function askInTurn<Answer>(ask: () => Answer): Promise<Awaited<Answer>> {
    const answer = lastQuestion.then(ask)
    lastQuestion = answer.catch(() => {})
    return answer as Promise<Awaited<Answer>>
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
        const repeats = await askInTurn(async () => isNeeded() && (await confirmRetry(dialog, shop)))
        if (!repeats || !isNeeded()) throw new LoadingAbandoned()
        update()
        return send()
      }
    }

    try {
      const { id: cate_id } = category
      const first = form.firstCategory
      const isStarted = first && isSameId(first.cate_id, cate_id) && first.shop === shop
      if (isStarted) form.firstCategory = undefined
      reply.data = await (isStarted
        ? first.load(attempt)
        : source.load({ shop, cate_id, path: datas.path, goods: form.dataItem, attempt }))
    } catch (thrown) {
      if (!(thrown instanceof LoadingAbandoned))
        await askInTurn(async () => isNeeded() && excludeShop(shop, thrown))
      if (category.replies.get(shop.id) === reply) category.replies.delete(shop.id)
    }
    if (isShown(category)) update()
  }

  /** Without a category to go back to, the page closes. */
  function leaveCategory(): void {
    if (restoreFormer) restoreFormer()
    else page.close()
  }

  /** If the user declines, the further shop is unticked, or the category left. */
  async function confirmRetry(
    dialog: { content: string; confirmText: string },
    shop: UploadShop,
  ): Promise<boolean> {
    page.hideLoading()
    const answer = await page.confirm({ title: '提示', cancelText: '返回', ...dialog })
    if (answer === 'confirm') return true
    if (state.usedReplies.size > 0) shop.checked = false
    else leaveCategory()
    return false
  }

  /** Disables the shop with the reason. If none of the user's shops can use a new category, it is left instead. */
  async function excludeShop(shop: UploadShop, thrown: unknown): Promise<void> {
    const isRefusal = thrown instanceof CategoryRefusal
    const msg = isRefusal
      ? thrown.message
      : shopRefusalText(thrown instanceof EmptyReply ? '' : toRequestError(thrown).msg)
    // An unticked shop doesn't take the place of a ticked one.
    const others = usableShops(form.shopList).filter((one) => one !== shop && (one.checked || !shop.checked))
    const refusesAll = (isRefusal && thrown.to === 'all') || (others.length === 0 && restoreFormer)
    if (refusesAll && state.usedReplies.size === 0) {
      page.hideLoading()
      await page.alert({ title: '提示', content: msg, confirmText: '返回' })
      return leaveCategory()
    }
    state.refusedShops.add(shop)
    disableShop(shop, msg)
  }

  /** Call it when the user has ticked or unticked a shop. */
  function followTick(shop: UploadShop): void {
    update()
    if (shop.checked) platform.onShopTicked?.(shop)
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

  function rememberFormer(): void {
    // Replies that arrive while another category is shown are dropped. So what is still loading is loaded again later:
    // the defaults of shops here, SKUs and child properties on the way back.
    for (const { shop } of pending) if (shop) state.preparedShops.delete(shop)
    const restore = rememberCategory(form, state)
    restoreFormer = () => {
      restoreFormer = undefined
      restore()
      const [first] = state.usedReplies
      if (first && datas.spec_list.length === 0) startSkus(first)
      children.load()
      update()
    }
  }

  function change({ id, path, ids }: ChosenCategory): void {
    // While a category is being loaded, the one before it is still the one to go back to.
    if (state.usedReplies.size > 0 || !datas.pt_c_id) rememberFormer()
    forgetBefore()
    state.refusedShops.forEach(enableShop)
    Object.assign(state, freshState())
    Object.assign(datas, emptyCategoryFields(), { pt_c_id: id, path, pt_c_id_path: ids })
    platform.onCategoryChange?.(form)
    for (const shop of form.shopList) {
      shop.goods_title = form.dataItem.title
      if (platform.nullBrandValue) shop.brand_list = []
      clearBrand(shop, platform)
    }
    load()
  }

  async function recheckShops(): Promise<void> {
    await checkShops(form.shopList, platform)
    state.refusedShops.clear()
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
    typed,
    load,
    update,
    followTick,
    reloadForShop,
    loadChildren: children.load,
    change,
    recheckShops,
  }
}

import { computed, shallowReactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { addChildren } from '@/components/zrmrv/upload/common/children'
import { changeCategroyPropertyValue, chosenIds } from '@/components/zrmrv/upload/common/property'
import { useCategoryTemplate } from '@/components/zrmrv/upload/common/useCategoryTemplate'
import { usePage } from '@/composables/usePage'
import {
  hasValue,
  type CategoryTemplate,
  type PropertyItem,
  type PropertyList,
} from '@/project/records/upload'
import type { UploadForm } from './form'
import type { CategorySource } from './platform'
import { usableShops } from './shops'

/** For a platform that names a property's children only when it is asked about one of its values. */
export function useChildren(form: UploadForm, source: CategorySource) {
  const page = usePage()
  const datas = form.uploadDatas
  /** The values of each property that have been asked about, with the last template that gave them. */
  const asked = new WeakMap<PropertyItem, Map<string, CategoryTemplate | undefined>>()
  /** One entry for each awaited reply. */
  const awaited = shallowReactive<PropertyList[]>([])

  async function ask(parent: PropertyItem, givenBy?: CategoryTemplate): Promise<void> {
    const usable = usableShops(form.shopList)
    const shop = usable.find(({ checked }) => checked) ?? usable[0]
    const values = chosenIds(parent)
    if (!source.loadChildren || !shop) return
    const key = String(values)
    const known = asked.get(parent) ?? new Map<string, CategoryTemplate | undefined>()
    const wasAsked = known.has(key)
    asked.set(parent, known.set(key, givenBy ?? known.get(key)))
    if (wasAsked) return

    const list = datas.property_list
    const isShown = (): boolean => page.isOpen && list === datas.property_list
    awaited.push(list)
    try {
      const reply = await source.loadChildren({ shop, cate_id: datas.pt_c_id, parent })
      if (!isShown()) return
      const added = addChildren(list, parent, values, source.converter.createCategoryProperties(reply))
      const template = known.get(key)
      // The others keep what the user has entered meanwhile.
      if (template) useCategoryTemplate({ ...list, list: added }, template)
      changeCategroyPropertyValue(parent, list)
      load(template)
    } catch (thrown) {
      known.delete(key)
      if (isShown()) showError(toRequestError(thrown).msg)
    } finally {
      awaited.splice(awaited.indexOf(list), 1)
    }
  }

  /** For every value that has not been asked about. A template that gave it fills the children too. */
  function load(template?: CategoryTemplate): void {
    for (const property of datas.property_list.list)
      if (property.has_children && property.show && hasValue(property)) void ask(property, template)
  }

  return { load, isLoading: computed(() => awaited.includes(datas.property_list)) }
}

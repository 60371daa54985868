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

/**
 * Child properties, for platforms that don't send them with the category: they have to be loaded for each value that
 * the user chooses in the parent property. `onAdd` is called when some have been added.
 */
export function useChildren(form: UploadForm, source: CategorySource, onAdd: () => void) {
  const page = usePage()
  const datas = form.uploadDatas
  /** The values of each property whose children were loaded, with the last template that has set the value. */
  const loadedValues = new WeakMap<PropertyItem, Map<string, CategoryTemplate | undefined>>()
  /** An entry for each request that is under way: the properties that it is for. */
  const loading = shallowReactive<PropertyList[]>([])

  async function loadFor(parent: PropertyItem, setByTemplate?: CategoryTemplate): Promise<void> {
    const usable = usableShops(form.shopList)
    const shop = usable.find(({ checked }) => checked) ?? usable[0]
    const values = chosenIds(parent)
    if (!source.loadChildren || !shop) return
    const key = String(values)
    const known = loadedValues.get(parent) ?? new Map<string, CategoryTemplate | undefined>()
    const isKnown = known.has(key)
    loadedValues.set(parent, known.set(key, setByTemplate ?? known.get(key)))
    if (isKnown) return

    const list = datas.property_list
    const isShown = (): boolean => page.isOpen && list === datas.property_list
    loading.push(list)
    try {
      const reply = await source.loadChildren({ shop, cate_id: datas.pt_c_id, parent })
      if (!isShown()) return void known.delete(key)
      const added = addChildren(list, parent, values, source.converter.createCategoryProperties(reply))
      onAdd()
      const template = known.get(key)
      // Only the new properties: in the others the user may have changed what the template had set.
      if (template) useCategoryTemplate({ ...list, list: added }, template)
      changeCategroyPropertyValue(parent, list)
      load(template)
    } catch (thrown) {
      known.delete(key)
      if (isShown()) showError(toRequestError(thrown).msg)
    } finally {
      loading.splice(loading.indexOf(list), 1)
    }
  }

  /** Loads the children of every chosen value. If a template has set the values, it fills the children too. */
  function load(template?: CategoryTemplate): void {
    for (const property of datas.property_list.list)
      if (property.has_children && property.show && hasValue(property)) void loadFor(property, template)
  }

  return { load, isLoading: computed(() => loading.includes(datas.property_list)) }
}

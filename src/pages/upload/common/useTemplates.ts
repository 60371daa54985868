import { computed } from 'vue'
import { doneIf } from '@/common/errors'
import { showMessage, showSuccess } from '@/common/feedback'
import { createCategoryTemplate } from '@/components/zrmrv/upload/common/useCategoryTemplate'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { CategoryTemplate, TemplateEntry } from '@/project/records/upload'
import { useUpload } from './useUpload'

const NOTHING_FILLED = '当前属性并未填写！'

/** The user's property templates for the present category. `onSuccess` is called when a change is saved. */
export function useTemplates() {
  const page = usePage()
  const { form, platform, categories, actions } = useUpload()
  const list = computed(() => categories.lists.value.templates ?? [])
  const currentCategory = () => ({ pt_id: platform.platform_type, pt_cat_id: form.uploadDatas.pt_c_id })
  const presentValues = () => createCategoryTemplate(form.uploadDatas.property_list)

  async function add(template_name: string, onSuccess: () => void): Promise<void> {
    const lists = categories.lists.value
    const data = presentValues()
    if (!template_name) return showMessage('请输入模板名称！')
    if (data.length === 0) return showMessage(NOTHING_FILLED)
    const category = currentCategory()
    const isNew = ({ id }: CategoryTemplate) => !lists.templates?.some((known) => isSameId(known.id, id))
    await actions.runAction({
      content: () => ({ ...category, template_name, data }),
      send: async (content) => (await $api.upload.saveUploadCategoryTemplate(content)).data,
      async findOutcome() {
        const { data: saved } = await $api.upload.loadUploadCategoryTemplate(category)
        const reply = saved.find((template) => isNew(template) && template.template_name === template_name)
        return reply && { kind: 'done', reply }
      },
      onSuccess(template) {
        lists.templates = [...(lists.templates ?? []), template]
        onSuccess()
      },
    })
  }

  const update = (
    template: CategoryTemplate,
    template_name: string,
    data: TemplateEntry[],
    onSuccess?: () => void,
  ) =>
    actions.runAction({
      send: () => $api.upload.saveUploadCategoryTemplate({ id: template.id, template_name, data }),
      onSuccess() {
        Object.assign(template, { template_name, data })
        onSuccess?.()
        showSuccess('保存成功！')
      },
    })

  async function rename(template: CategoryTemplate, name: string, onSuccess: () => void): Promise<void> {
    if (name) await update(template, name, template.data, onSuccess)
    else showMessage('请输入模版名称！')
  }

  async function overwrite(template: CategoryTemplate, onSuccess: () => void): Promise<void> {
    const data = presentValues()
    if (data.length === 0) return showMessage(NOTHING_FILLED)
    const content = `是否使用当前填写属性覆盖保存到'${template.template_name}'模版？`
    if ((await page.confirm({ title: '保存提示', content })) === 'confirm')
      await update(template, template.template_name, data, onSuccess)
  }

  async function remove(template: CategoryTemplate, onSuccess: () => void): Promise<void> {
    const lists = categories.lists.value
    const category = currentCategory()
    const isOther = ({ id }: CategoryTemplate) => !isSameId(id, template.id)
    await actions.runAction({
      confirm: { title: '删除提示', content: '是否确定删除该分类模板？' },
      content: () => ({ id: template.id }),
      send: $api.upload.deleteUploadCategoryTemplate,
      async findOutcome() {
        const { data } = await $api.upload.loadUploadCategoryTemplate(category)
        return doneIf(data.every(isOther))
      },
      onSuccess() {
        lists.templates = lists.templates?.filter(isOther)
        onSuccess()
      },
    })
  }

  return { list, add, rename, overwrite, remove }
}

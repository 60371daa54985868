/*
 * Stores a member's templates and lets them list, add, edit and delete them. They lie in one list
 * per member, and `pt_id` together with `pt_cat_id` decides to which category a template belongs.
 */
import { now, timeText } from '../data/clock'
import { byId, remove } from '../data/lists'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

interface Template {
  id: number
  pt_id: number
  pt_cat_id: number
  template_name: string
  data: unknown[]
  update_time: string
}

/**
 * Counts per category, so a member can have more templates in total.
 */
const MAX_TEMPLATES = 3

/**
 * `lastId` just grows, so a deleted id isn't given out again: after 1, 2 and 3, with 3 deleted,
 * the next is 4.
 */
const makeTemplates = () => ({ lastId: 0, all: [] as Template[] })

const ofCategory = ({ mine, number }: MemberCall) =>
  mine(makeTemplates).all.filter(
    ({ pt_id, pt_cat_id }) => pt_id === number('pt_id') && pt_cat_id === number('pt_cat_id'),
  )

const find = ({ mine, number }: MemberCall) => byId(mine(makeTemplates).all, number('id'), '模板不存在')

/**
 * The part of a template that `add` and `edit` share. An empty name is refused here, before
 * anything is stored.
 */
const contents = ({ text, list }: MemberCall) => ({
  template_name: text('template_name') || refuse('模板名称不能为空'),
  data: list('data'),
  update_time: timeText(now()),
})

/** Sets of property values that the user saves for a platform's category. */
export const categoryTemplates: Group = ({ member }) => {
  member('POST', 'pt/ptUpGoodsCatTemplate/getList', (call) => ok(ofCategory(call)))

  member('POST', 'pt/ptUpGoodsCatTemplate/add', (call) => {
    if (ofCategory(call).length >= MAX_TEMPLATES) refuse(`每个分类最多保存${MAX_TEMPLATES}个模板`)
    const templates = call.mine(makeTemplates)
    const place = { pt_id: call.number('pt_id'), pt_cat_id: call.number('pt_cat_id') }
    // `contents` runs first, so a refused name uses up no id.
    const template = { ...contents(call), ...place, id: (templates.lastId += 1) }
    templates.all.push(template)
    return ok(template)
  })

  // Replaces name, data and time; the id and the category stay, as `contents` doesn't contain
  // them.
  member('POST', 'pt/ptUpGoodsCatTemplate/edit', (call) => ok(Object.assign(find(call), contents(call))))

  member('POST', 'pt/ptUpGoodsCatTemplate/del', (call) => {
    remove(call.mine(makeTemplates).all, find(call))
    return ok()
  })
}

/** Loading the parts of a category, with the questions that the user is asked after a failure. */
import { requestError } from '@/common/errors'
import { EmptyReply, type CategoryRequest } from './platform'

const partLoader =
  (failed: string, empty: string) =>
  <Data>({ attempt }: CategoryRequest, send: () => Promise<{ data?: Data }>): Promise<Data> =>
    attempt(failed, async () => {
      const { data } = await send()
      if (!data) throw new EmptyReply(empty)
      return data
    })

export const PROPERTIES_FAILED = '平台分类属性加载失败，是否重新加载？'

/** The data of a reply. For platforms that send the whole category in one: missing data counts as a failed request. */
export async function dataOf<Data>(reply: Promise<{ data?: Data }>): Promise<Data> {
  const { data } = await reply
  if (!data) throw requestError('平台未返回分类属性！')
  return data
}

export const loadProperties = partLoader(PROPERTIES_FAILED, PROPERTIES_FAILED)
export const loadRules = partLoader(
  '平台分类规则加载失败，是否重新加载？',
  '平台分类规则获取失败，是否重新获取？',
)

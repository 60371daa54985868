/** Loading the parts of a category, with the questions that the user is asked after a failure. */
import { requestError } from '@/common/errors'
import { EmptyReply, type CategoryData, type CategoryRequest, type CategorySource } from './platform'

export type CategoryLoad = (attempt: CategoryRequest['attempt']) => Promise<CategoryData>

/**
 * Sends the requests for a category before its page can ask the user anything. The returned function waits for the data.
 * After a failure, the `attempt` that it is given asks the user.
 */
export function startCategory(
  source: CategorySource,
  request: Omit<CategoryRequest, 'attempt'>,
): CategoryLoad {
  let takeOver!: (attempt: CategoryRequest['attempt']) => void
  const attemptOfPage = new Promise<CategoryRequest['attempt']>((resolve) => (takeOver = resolve))
  const data = source.load({
    ...request,
    async attempt(question, send) {
      const sent = [send()]
      return sent[0].catch(async () => (await attemptOfPage)(question, () => sent.pop() ?? send()))
    },
  })
  // If the shop turns out to be unusable, nobody waits for its data.
  data.catch(() => {})
  return (attempt) => {
    takeOver(attempt)
    return data
  }
}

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

import { defineComponent, type VNodeChild } from 'vue'
import { openApp, type AppOptions, type Screen } from './app'

export const PART_ROUTE = '/pages/common/test/test'

/** Opens a page with `setup` as its setup function, to test a composable. `draw` renders the page from its result. */
export async function openPart<Part>(
  setup: () => Part,
  { draw, ...options }: AppOptions & { draw?: (part: Part) => VNodeChild } = {},
): Promise<{ app: Screen; part: Part }> {
  let part!: Part
  const view = defineComponent(() => {
    part = setup()
    return () => draw?.(part)
  })
  const app = await openApp(PART_ROUTE, { ...options, views: { ...options.views, [PART_ROUTE]: view } })
  return { app, part }
}

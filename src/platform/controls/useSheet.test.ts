// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { takeConsoleErrors } from '@/testing/app'
import { openPart } from '@/testing/part'
import { openSheet } from './openSheet'
import { useSheet } from './useSheet'

/**
 * Without a title, `trim` is called on undefined, so the sheet throws while rendering.
 */
const Sheet = defineComponent((props: { title: string }) => () => h('p', props.title.trim()), {
  props: { title: { type: String, required: true } },
})

// Both setups return a function with the same parameters, so one test body serves them.
test.each([
  ['component', useSheet],
  ['function', () => openSheet],
])('the sheet of a %s is closed if it throws while rendering, and with its page', async (_caller, setup) => {
  const { app, part } = await openPart(setup)
  const open = (title?: string) =>
    part(
      async () => ({ default: Sheet }),
      () => ({ title }),
    )
  expect(await open()).toBeUndefined()
  expect(takeConsoleErrors().join()).toContain('trim')

  // This second call also shows that the failed sheet has released its caller, as a busy one would
  // return undefined without opening anything.
  const answer = open('尺码')
  await app.settle()
  expect(document.body.textContent).toContain('尺码')
  await app.back()
  expect(await answer).toBeUndefined()
  expect(document.body.textContent).not.toContain('尺码')
})

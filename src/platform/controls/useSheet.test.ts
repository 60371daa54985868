// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { takeConsoleErrors } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useSheet } from './useSheet'

const Sheet = defineComponent((props: { title: string }) => () => h('p', props.title.trim()), {
  props: { title: { type: String, required: true } },
})

test('a sheet that throws while rendering is closed, and the next one opens', async () => {
  const { app, part: openSheet } = await openPart(useSheet)
  const open = (title?: string) =>
    openSheet(
      async () => ({ default: Sheet }),
      () => ({ title }),
    )
  expect(await open()).toBeUndefined()
  expect(takeConsoleErrors().join()).toContain('trim')

  void open('尺码')
  await app.settle()
  expect(document.body.textContent).toContain('尺码')
})

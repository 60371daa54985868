import type { Plugin, Rolldown } from 'vite'

/**
 * The code for the start and the home tab, split into three files of similar size, which phones compile in parallel.
 * More files would be slower. A module goes into the first file whose pattern matches, and may only import modules of
 * the same or an earlier file. The captcha page must not load them: "services" also loads the styles and would start
 * the app.
 */
const parts: [name: string, modules: RegExp][] = [
  ['vue', /node_modules\/@?vue\/|^\0/],
  [
    'services',
    /node_modules\/(?!@?vant|virtua)|\/phone\/version|\/src\/(app|common|composables|project)\/|\/src\/platform\/(?!controls\/(ph-|pager))/,
  ],
  ['index', /^(?!.*\/captcha\.(html|ts))/],
]

const isStyle = (id: string): boolean => id.endsWith('.css')

export const codeSplitting: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [
    // Shared with the captcha page, so these need a file of their own.
    { name: 'settings', test: /\/src\/settings\.ts|modulepreload-polyfill/ },
    ...parts.map(([name, modules]): Rolldown.CodeSplittingGroup => ({
      name,
      tags: ['$initial'],
      // All styles in one sheet, in the order of their imports.
      test: (id) => (isStyle(id) ? name === 'index' : modules.test(id)),
    })),
  ],
}

/**
 * Chromium, also in Android's web view, compiles each function at its first call, which delays the first rendering.
 * With this comment at the top of a file it compiles all functions while the file is loading. Likely pages are
 * preloaded, so they are compiled before the user taps.
 */
export const compileAhead: Plugin = {
  name: 'compile-ahead',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}

import type { Plugin, Rolldown } from 'vite'

/**
 * What the app needs until its home tab stands, in three files of about the same size, which a phone compiles side by
 * side. More files cost more than they bring. Each takes what those before it have left, and must need no code of a
 * later one. They belong to the app's page alone: whoever imports "services" gets the styles, and so starts the app.
 */
const parts: [name: string, modules: RegExp][] = [
  ['vue', /node_modules\/@?vue\/|^\0/],
  [
    'services',
    /node_modules\/(?!@?vant|virtua)|\/phone\/version|\/src\/(common|project)\/|\/src\/platform\/(?!controls\/(ph-|pager))/,
  ],
  ['index', /^(?!.*\/captcha\.(html|ts))/],
]

const isStyle = (id: string): boolean => id.endsWith('.css')

export const codeSplitting: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [
    // The captcha page shares these, and must not start the app with them.
    { name: 'settings', test: /\/src\/settings\.ts|modulepreload-polyfill/ },
    ...parts.map(([name, modules]): Rolldown.CodeSplittingGroup => ({
      name,
      tags: ['$initial'],
      // The styles stay in one sheet, in the order of their imports.
      test: (id) => (isStyle(id) ? name === 'index' : modules.test(id)),
    })),
  ],
}

/**
 * Chromium, and with it Android's web view, compiles a function when it is first called, one by one in the way of the
 * first drawing. With this line at the top of a file it compiles all of them while the file is still loading. Likely
 * pages are loaded ahead, so they are compiled long before the tap.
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

import type { Plugin } from 'vite'

/**
 * Chromium, and with it Android's web view, compiles a function when it is first called, one by one in the way of the
 * first drawing. With this line at the top of a file it compiles all of them while the file is still loading. Nearly
 * all that the app's first file holds is called at the start.
 */
export const compileAhead: Plugin = {
  name: 'compile-ahead',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && file.isEntry) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}

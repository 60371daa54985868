import { rmSync } from 'node:fs'
import { build, type Plugin } from 'vite'
import { serveApp } from '../../server/serve'

const FOLDER = `.cache/bench/${process.pid}`
const BARE_PAGE = 'src/bench/bare/index.html'

/** Leaves the app out: it would share its parts with the bare page. */
const onlyBarePage: Plugin = {
  name: 'only-bare-page',
  config: ({ build }) => {
    build!.rollupOptions = { input: BARE_PAGE }
  },
}

const buildInto = (name: string, mode: string, ...plugins: Plugin[]) =>
  build({ mode, plugins, logLevel: 'error', build: { outDir: `${FOLDER}/${name}`, emptyOutDir: false } })

/** The app as users get it, and the pages that only the benchmark has; each in a folder and on a server of its own. */
export async function serveApps() {
  process.once('exit', () => rmSync(FOLDER, { recursive: true, force: true }))
  await buildInto('app', 'production')
  await buildInto('pages', 'bench')
  await buildInto('pages', 'bench', onlyBarePage)
  const [app, pages] = [await serveApp(0, `${FOLDER}/app`), await serveApp(0, `${FOLDER}/pages`)]
  // Packing would slow the first measures.
  await Promise.all([app.packed, pages.packed])
  const at = ({ port }: { port: number }, path: string) => `http://127.0.0.1:${port}${path}`
  return {
    app: at(app, '/'),
    /** For measures that need a server of their own. */
    appFolder: `${FOLDER}/app`,
    cards: at(pages, '/bench'),
    plainList: at(pages, '/bench?plain'),
    barePage: at(pages, `/${BARE_PAGE}`),
    close() {
      app.close()
      pages.close()
    },
  }
}

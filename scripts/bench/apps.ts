import { rmSync } from 'node:fs'
import { build } from 'vite'
import { serveApp } from '../../server/serve'

const FOLDER = `.cache/bench/${process.pid}`

const buildInto = (name: string, mode: string) =>
  build({ mode, logLevel: 'error', build: { outDir: `${FOLDER}/${name}` } })

/** The app as users get it, and the pages that only the benchmark has; each in a folder and on a server of its own. */
export async function serveApps() {
  process.once('exit', () => rmSync(FOLDER, { recursive: true, force: true }))
  await buildInto('app', 'production')
  await buildInto('pages', 'bench')
  const [app, pages] = [await serveApp(0, `${FOLDER}/app`), await serveApp(0, `${FOLDER}/pages`)]
  // Packing would slow the first measures.
  await Promise.all([app.pack(), pages.pack()])
  const at = ({ port }: { port: number }, path: string) => `http://127.0.0.1:${port}${path}`
  return {
    app: at(app, '/'),
    /** For measures that need a server of their own. */
    appFolder: `${FOLDER}/app`,
    cards: at(pages, '/bench'),
    plainList: at(pages, '/bench?plain'),
    close() {
      app.close()
      pages.close()
    },
  }
}

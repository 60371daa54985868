import { rmSync } from 'node:fs'
import { build } from 'vite'
import { serveApp } from '../../server/serve'

const FOLDER = `.cache/bench/${process.pid}`

const buildInto = (name: string, mode: string) =>
  build({ mode, logLevel: 'error', build: { outDir: `${FOLDER}/${name}` } })

/** Builds and serves the app twice: as users get it, and with the pages of the benchmark (src/bench). */
export async function serveApps() {
  process.once('exit', () => rmSync(FOLDER, { recursive: true, force: true }))
  await buildInto('app', 'production')
  await buildInto('pages', 'bench')
  const [app, pages] = [await serveApp(0, `${FOLDER}/app`), await serveApp(0, `${FOLDER}/pages`)]
  // Otherwise compression would slow down the first measurements.
  await Promise.all([app.compressAll(), pages.compressAll()])
  const at = ({ port }: { port: number }, path: string) => `http://127.0.0.1:${port}${path}`
  return {
    app: at(app, '/'),
    /** For measurements that start their own server. */
    appFolder: `${FOLDER}/app`,
    cards: at(pages, '/bench'),
    plainList: at(pages, '/bench?plain'),
    close() {
      app.close()
      pages.close()
    },
  }
}

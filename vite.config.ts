import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin, type ViteDevServer } from 'vite'
import { codeSplitting, compileAhead } from './scripts/firstFiles.ts'
import { oldStyles } from './scripts/oldStyles.ts'

/** Lets templates use the kit's controls without an import, and writes their types into `typesFile`. */
export const controls = (typesFile: string | false) =>
  Components({
    dirs: ['src/components/zrview-ui/components', 'src/platform/controls'],
    dts: typesFile,
    syncMode: 'overwrite',
  })

/** `rpx` in style sheets is 1/750 of the screen's width. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx'))
      declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
  },
}

interface StandIn {
  fetch(request: Request, connection: object): Response | Promise<Response>
}

/** Serves the stand-in platform server under /api of the development server. */
const standIn: Plugin = {
  name: 'stand-in',
  configureServer(vite: ViteDevServer) {
    let server: Promise<StandIn> | undefined
    const load = async () => {
      const module = await vite.ssrLoadModule('/server/app.ts')
      return (module.makeServer as () => StandIn)()
    }
    const listener = getRequestListener(async (request, connection) =>
      (await (server ??= load())).fetch(request, connection),
    )
    vite.middlewares.use('/api', (request, response) => {
      void listener(request, response)
    })
  },
}

/** Pages are found by their path, so a missing file would only show when a user opens the page. */
const checkPageFiles: Plugin = {
  name: 'check-page-files',
  apply: 'build',
  buildStart() {
    const routes = readFileSync('src/pages.ts', 'utf8').match(/(?<=')pages\/[^']+/g) ?? []
    const missing = routes.filter((route) => !existsSync(`src/${route}.vue`))
    if (missing.length) this.error(`Routes without a page file: ${missing.join(', ')}`)
  },
}

const port = Number(process.env.PORT) || 5173

export default defineConfig(({ command }) => ({
  plugins: [
    vue(),
    standIn,
    checkPageFiles,
    compileAhead,
    // A build changes no source files.
    controls(command === 'serve' && 'src/components.d.ts'),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [oldStyles, rpx] } },
  optimizeDeps: {
    // By default Vite would also scan the HTML files of builds.
    entries: ['index.html', 'static/captcha.html'],
    include: [
      'vant',
      'virtua/vue',
      '@vueuse/core',
      'big.js',
      'dompurify',
      'uqr',
      'jsep',
      'gcoord',
      'address-parse',
      'vue-advanced-cropper',
      'vue-draggable-plus',
    ],
  },
  server: {
    port,
    strictPort: Boolean(process.env.PORT),
    watch: { ignored: ['**/.cache/**', '**/phone/{build,android,ios}/**'] },
  },
  build: {
    outDir: process.env.APP_DIR || 'dist',
    // index.html refuses older web views. An iPhone needs iOS 14.
    target: ['chrome75', 'safari14'],
    chunkSizeWarningLimit: 800,
    // The captcha is a separate page, which the app shows in a web view.
    rollupOptions: {
      input: ['index.html', 'static/captcha.html'],
      preserveEntrySignatures: false,
      output: { codeSplitting },
    },
  },
}))

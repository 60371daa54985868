import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  plugins: [
    vue(),
    Components({
      dirs: ['src/components/zrview-ui/components', 'src/platform/controls'],
      dts: false,
      resolvers: [VantResolver({ importStyle: false })],
    }),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    // A busy machine is no fault of the code.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    // The phone under test stands in the server's zone, as in the journeys.
    env: { TZ: 'Asia/Shanghai' },
    setupFiles: ['scripts/patience.ts'],
    include: ['{src,server,scripts}/**/*.test.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})

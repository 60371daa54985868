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
    // Long enough for a busy machine.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    // The time zone of the server and of the Playwright tests.
    env: { TZ: 'Asia/Shanghai' },
    setupFiles: ['scripts/vitestSetup.ts'],
    include: ['{src,server,scripts}/**/*.test.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})

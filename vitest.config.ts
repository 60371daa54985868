import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { controls } from './vite.config.ts'

export default defineConfig({
  plugins: [vue(), controls(false)],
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

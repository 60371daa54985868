import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'

// A folder for each run, so that several can go on at once. Its workers inherit the name.
const results = (process.env.TEST_RESULTS ??= `test-results/${process.pid}`)

export default defineConfig({
  testDir: 'tests',
  // Beside other work a step can take many times as long as on an idle machine.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  workers: process.env.CI ? 3 : Math.max(2, Math.floor(availableParallelism() * 0.75)),
  retries: process.env.CI ? 1 : 0,
  reporter: [['list'], ['json', { outputFile: `${results}/journeys.json` }]],
  outputDir: `${results}/journeys`,
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: process.env.CHROMIUM_PATH || undefined },
  },
})

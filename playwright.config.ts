import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium'

// Each worker process loads this file again. The variables give it the folder and the browser of the run.
const results = (process.env.TEST_RESULTS ??= `test-results/${process.pid}`)
const executablePath = (process.env.CHROMIUM_PATH = findChromium())

export default defineConfig({
  testDir: 'tests',
  // Long enough for a busy machine.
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
    launchOptions: { executablePath },
  },
})

/** All tests: rules and services first, then the journeys through the built app in a real browser. */
import { spawnSync } from 'node:child_process'
import { generateKeyPairSync } from 'node:crypto'
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { findChromium } from './chromium'

function run(words: string[], environment: Record<string, string> = {}): boolean {
  console.log(`\n> ${words.join(' ')}`)
  const { status } = spawnSync('npx', words, { stdio: 'inherit', env: { ...process.env, ...environment } })
  return status === 0
}

let chromium: string
try {
  chromium = findChromium()
} catch (fault) {
  console.error((fault as Error).message)
  process.exit(1)
}

// Build and results lie in a folder of this run's own, so that several can go on in one checkout.
mkdirSync('test-results', { recursive: true })
const results = mkdtempSync('test-results/run-')
const app = `${results}/app`

const unit = run([
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${results}/unit.json`,
])
// With one the app takes the other's packages of new pages.
const { publicKey, privateKey } = generateKeyPairSync('ec', {
  namedCurve: 'P-256',
  publicKeyEncoding: { type: 'spki', format: 'der' },
  privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
})
const journeys =
  run(['vite', 'build', '--logLevel', 'warn'], {
    APP_DIR: app,
    VITE_HOT_UPDATE_PUBLIC_KEY: publicKey.toString('base64'),
  }) &&
  run(['playwright', 'test'], {
    CHROMIUM_PATH: chromium,
    UPDATE_KEY: privateKey,
    APP_DIR: app,
    TEST_RESULTS: results,
  })

interface Counts {
  numPassedTests?: number
  numFailedTests?: number
  stats?: { expected: number; unexpected: number; flaky: number }
}
const read = (name: string): Counts => {
  try {
    return JSON.parse(readFileSync(`${results}/${name}.json`, 'utf8')) as Counts
  } catch {
    return {}
  }
}
const rules = read('unit')
const browser = read('journeys').stats
const passed = (rules.numPassedTests ?? 0) + (browser?.expected ?? 0) + (browser?.flaky ?? 0)
const failed = (rules.numFailedTests ?? 0) + (browser?.unexpected ?? 0)
console.log(`\n${passed} passed, ${failed} failed`)
const isGood = unit && journeys && passed > 0
rmSync(isGood ? results : app, { recursive: true, force: true })
process.exit(isGood ? 0 : 1)

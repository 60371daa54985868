/** Runs all tests: Vitest first, then Playwright with the built app. */
import { spawnSync } from 'node:child_process'
import { generateKeyPairSync } from 'node:crypto'
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'

function run(command: string[], environment: Record<string, string> = {}): boolean {
  console.log(`\n> ${command.join(' ')}`)
  const { status } = spawnSync('npx', command, { stdio: 'inherit', env: { ...process.env, ...environment } })
  return status === 0
}

// Each run has its own folder for build and results, so that several can run in the same checkout.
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
// The tests sign an update with the private key; the app accepts it because it is built with the public one.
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
const vitest = read('unit')
const playwright = read('journeys').stats
const passed = (vitest.numPassedTests ?? 0) + (playwright?.expected ?? 0) + (playwright?.flaky ?? 0)
const failed = (vitest.numFailedTests ?? 0) + (playwright?.unexpected ?? 0)
console.log(`\n${passed} passed, ${failed} failed`)
const isPassed = unit && journeys && passed > 0
rmSync(isPassed ? results : app, { recursive: true, force: true })
process.exit(isPassed ? 0 : 1)

/** All tests: rules and services first, then the journeys through the built app in a real browser. */
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { findChromium } from './chromium'

const results = '.cache/tests'
rmSync(results, { recursive: true, force: true })
mkdirSync(results, { recursive: true })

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

const unit = run([
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${results}/unit.json`,
])
const journeys =
  run(['vite', 'build', '--logLevel', 'warn']) &&
  run(['playwright', 'test'], {
    CHROMIUM_PATH: chromium,
    PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/journeys.json`,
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
process.exit(unit && journeys && passed > 0 ? 0 : 1)

/**
 * Makes an Android and an iOS project of the app (phone/android, phone/ios).
 *   --check       makes both in phone/build, with example addresses, and compares them with phone/manifest.ts
 *   --pages KEY   makes a package of new pages for installed apps, signed with the private key in the file KEY
 */
import { spawnSync } from 'node:child_process'
import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { loadEnv } from 'vite'
import { setUpAndroid } from '../phone/android'
import { checkProjects } from '../phone/check'
import { setUpIos } from '../phone/ios'
import { packPages } from '../phone/pagesPackage'
import { version } from '../phone/version'
import { settings } from '../src/settings'

const args = process.argv.slice(2)
const isCheck = args.includes('--check')
/**
 * The word right after `--pages` is taken as the path of the key file. Without the option this
 * stays undefined, and the script goes on to the projects.
 */
const keyFile = args.includes('--pages') ? args[args.indexOf('--pages') + 1] : undefined

/** Settings whose default is an address on localhost, which doesn't exist on a phone. */
const addresses = Object.entries(settings)
  .filter(([, value]) => /\blocalhost\b/.test(value))
  .map(([name]) => `VITE_${name.replace(/[A-Z]/g, (letter) => `_${letter}`).toUpperCase()}`)

const example = (name: string): string =>
  name.endsWith('_DOMAIN') ? 'example.com' : `https://market.example.com/${name.slice(5).toLowerCase()}`

/**
 * A check takes fixed values, so its result doesn't hang on the env files of the machine.
 * Otherwise Vite reads those files, limited to names with the two prefixes.
 */
const settingsGiven = isCheck
  ? {
      PHONE_APP_ID: 'com.example.market',
      ...Object.fromEntries(addresses.map((name) => [name, example(name)])),
    }
  : loadEnv('production', process.cwd(), ['VITE_', 'PHONE_'])
/**
 * `settingsGiven` comes last and so wins over the shell in a check. In a normal run the shell
 * still wins, because `loadEnv` itself prefers variables that are already set.
 */
const environment: Record<string, string | undefined> = { ...process.env, ...settingsGiven }

/** Ends the script if there are any names. */
const exitIfAny = (names: string[], reason: string): void => {
  if (!names.length) return
  console.error(reason)
  for (const name of names) console.error(`  ${name}`)
  process.exit(1)
}
// An empty value counts as missing too. This runs before the build, so that a forgotten setting
// costs no time.
exitIfAny(
  ['PHONE_APP_ID', ...addresses].filter((name) => !environment[name]),
  'A phone needs these settings (see phone/README.md), in the environment or in .env.production.local:',
)
// Looks at every `VITE_` setting, not just those in `addresses`. The colon in the pattern lets
// `https:` pass.
exitIfAny(
  Object.keys(environment).filter(
    (name) => name.startsWith('VITE_') && /^http:/i.test(environment[name] ?? ''),
  ),
  "Phones don't load http addresses. These settings need https:",
)

/**
 * Runs a command through npx and ends the whole script when it fails, so later steps can rely on
 * its result. The status is null when a signal ended the command or it couldn't start, which
 * becomes exit code 1.
 */
const run = (...command: string[]): void => {
  const { status } = spawnSync('npx', command, {
    stdio: ['ignore', 'inherit', 'inherit'],
    env: environment as NodeJS.ProcessEnv,
  })
  if (status !== 0) process.exit(status ?? 1)
}

const folder = isCheck ? 'phone/build' : 'phone'
const pages = 'phone/build/pages'
const appId = environment.PHONE_APP_ID ?? ''
const title = environment.VITE_TITLE ?? settings.title
const titleIos = environment.VITE_TITLE_IOS ?? settings.titleIos

run('vite', 'build', '--outDir', pages, '--emptyOutDir', '--logLevel', 'warn')

// A package needs just the built pages, so the script ends here and leaves the existing projects
// as they are.
if (keyFile) {
  const file = `phone/build/pages-${version.name}-${version.code}${environment.VITE_HOT_UPDATE_EXTENSION ?? settings.hotUpdateExtension}`
  const about = { app: appId, version: version.name, code: version.code }
  writeFileSync(file, packPages(pages, about, readFileSync(keyFile, 'utf8')))
  console.log(`Made ${file}`)
  process.exit()
}

// Has to come before the `cap` commands, since `run` hands them `environment` as it is at that
// moment.
Object.assign(environment, { PHONE_FOLDER: folder, PHONE_PAGES: pages, VITE_TITLE: title })
for (const platform of ['android', 'ios']) {
  // Capacitor refuses to add a platform whose folder exists, so the old project goes first, along
  // with any changes made in it by hand.
  rmSync(`${folder}/${platform}`, { recursive: true, force: true })
  run('cap', 'add', platform)
}
await setUpAndroid(`${folder}/android`, appId)
await setUpIos(`${folder}/ios`, titleIos)

if (isCheck) {
  const server = environment.VITE_API_URL ?? ''
  process.exit(checkProjects(folder, { appId, title, titleIos, server }) ? 0 : 1)
}
console.log(
  '\nMade phone/android (open it in Android Studio) and phone/ios (run "pod install" in phone/ios/App first).',
)

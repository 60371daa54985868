/** Compares the created projects with the manifest, and with what Gradle and Xcode need. */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { manifest } from './manifest'
import { all, androidDemands, iosDemands, parse, type Finding } from './toolChains'

/**
 * What the caller has to supply because the manifest doesn't contain it.
 */
export interface Expected {
  appId: string
  title: string
  /**
   * Compared with the display name on iPhones, and expected at the start of each permission text
   * there.
   */
  titleIos: string
  /** An address that must be in the app's code. */
  server: string
}

const { android, ios, version, locale } = manifest

/**
 * Keeps the document's order, which therefore has to be the manifest's order too. An element
 * without the attribute gives null and so shows up as a difference.
 */
const names = (document: Document, selector: string, attribute = 'android:name'): (string | null)[] =>
  [...document.querySelectorAll(selector)].map((element) => element.getAttribute(attribute))

/**
 * The build may put the server's address into any of its scripts, so they are searched as one
 * text. Only scripts directly in `assets` are read.
 */
const pages = (folder: string): string =>
  readdirSync(join(folder, 'assets'))
    .filter((name) => name.endsWith('.js'))
    .map((name) => readFileSync(join(folder, 'assets', name), 'utf8'))
    .join('\n')

/**
 * Filtering this list by what was found keeps its order, so a finding differs only when a plugin
 * is missing.
 */
const OWN_PLUGINS = ['PhoneDevice', 'PhonePay', 'PhoneWebView']

/**
 * Settings that are absent become findings, but a file that is absent makes the read throw and
 * ends the check.
 */
const readAndroid = (project: string, { appId, title, server }: Expected): Finding[] => {
  const main = join(project, 'app/src/main')
  const document = parse(join(main, 'AndroidManifest.xml'))
  const gradle = readFileSync(join(project, 'app/build.gradle'), 'utf8')
  const plugins = readFileSync(join(main, 'assets/capacitor.plugins.json'), 'utf8')
  const texts = parse(join(main, 'res/values/strings.xml'))
  // Patterns collect all matches, so a setting that occurs twice is reported as wrong. The
  // processors take two steps: first the rest of the `abiFilters` line, then the quoted names in
  // it, giving `armeabi-v7a` and `arm64-v8a`.
  return [
    ['permissions', android.permissions, names(document, 'uses-permission')],
    ['hardware features', android.features, names(document, 'uses-feature')],
    ['orientation', [android.orientation], names(document, 'activity', 'android:screenOrientation')],
    ['http', [String(android.cleartext)], names(document, 'application', 'android:usesCleartextTraffic')],
    ['target SDK', [String(android.targetSdk)], all(readGradle(project), /targetSdkVersion = (\d+)/g)],
    [
      'version',
      [version.name, version.code],
      [...all(gradle, /versionName "(.*)"/g), ...all(gradle, /versionCode (\d+)/g)],
    ],
    ['processors', android.processors, all(all(gradle, /abiFilters (.*)/g).join(), /"([^"]+)"/g)],
    ['package name', [appId], all(gradle, /applicationId "(.*)"/g)],
    ['display name', title, texts.querySelector('[name=app_name]')?.textContent],
    ['own plugins', OWN_PLUGINS, OWN_PLUGINS.filter((name) => plugins.includes(`.${name}"`))],
    [
      'icons',
      true,
      ['hdpi', 'xhdpi', 'xxhdpi', 'xxxhdpi'].every((d) =>
        existsSync(join(main, `res/mipmap-${d}/ic_launcher.png`)),
      ),
    ],
    ['server address in the pages', true, pages(join(main, 'assets/public')).includes(server)],
  ]
}

const readGradle = (project: string): string => readFileSync(join(project, 'variables.gradle'), 'utf8')

/**
 * Turns an element of a property list into what `JSON.stringify` can compare. A missing element
 * gives undefined, which differs from any text, list or boolean that is expected.
 */
const value = (element: Element | null | undefined): unknown => {
  if (element?.tagName === 'array') return [...element.children].map(value)
  // `<true/>` and `<false/>` have no text; their value is the tag's name.
  if (element?.tagName === 'true' || element?.tagName === 'false') return element.tagName === 'true'
  return element?.textContent
}

const readIos = (project: string, { appId, titleIos: title, server }: Expected): Finding[] => {
  const app = join(project, 'App')
  // Only keys of the outermost dictionary, so that a key of the same name inside a nested one
  // isn't taken. A property list has no link between key and value except that the value is the
  // next element.
  const keys = [...parse(join(app, 'App/Info.plist')).querySelectorAll('plist > dict > key')]
  const info = (name: string) => value(keys.find((key) => key.textContent === name)?.nextElementSibling)
  const code = readFileSync(join(app, 'App.xcodeproj/project.pbxproj'), 'utf8')
  // The project file repeats a setting for each build configuration. Equal values collapse into
  // one, so `"1"` in two places gives `['1']`, while differing values stay apart and make the
  // finding wrong. The quotes are optional in this format.
  const setting = (name: string) => [...new Set(all(code, new RegExp(`${name} = "?([^;"]+)"?;`, 'g')))]
  const plugins = readFileSync(join(app, 'App/capacitor.config.json'), 'utf8')
  return [
    ['display name', title, info('CFBundleDisplayName')],
    ['locale', locale, info('CFBundleDevelopmentRegion')],
    ['orientation', ios.orientations, info('UISupportedInterfaceOrientations')],
    ['appearance', manifest.appearance, info('UIUserInterfaceStyle')],
    ['status bar', 'UIStatusBarStyleLightContent', info('UIStatusBarStyle')],
    ...Object.entries(ios.usage).map(([name, text]): Finding => [name, title + text, info(name)]),
    ['package name', [appId], setting('PRODUCT_BUNDLE_IDENTIFIER')],
    [
      'version',
      [version.name, version.code],
      [...setting('MARKETING_VERSION'), ...setting('CURRENT_PROJECT_VERSION')],
    ],
    ['devices', [ios.deviceFamily], setting('TARGETED_DEVICE_FAMILY')],
    ['own plugins', OWN_PLUGINS, OWN_PLUGINS.filter((name) => plugins.includes(`"${name}"`))],
    ['server address in the pages', true, pages(join(app, 'App/public')).includes(server)],
  ]
}

const report = (platform: string, findings: Finding[]): boolean => {
  // Comparing as JSON makes order and type count: 30 isn't "30", which is why numbers are expected
  // as strings.
  const wrong = findings.filter(([, expected, found]) => JSON.stringify(expected) !== JSON.stringify(found))
  console.log(`${platform}: ${findings.length - wrong.length} of ${findings.length} correct`)
  for (const [setting, expected, found] of wrong)
    console.error(`  ${setting}: ${JSON.stringify(found)} instead of ${JSON.stringify(expected)}`)
  return wrong.length === 0
}

export const checkProjects = (folder: string, expected: Expected): boolean => {
  // All four reports run before the result is formed. Joining them with `&&` would hide later
  // mistakes behind the first failing report.
  const right = [
    report('Android settings', readAndroid(join(folder, 'android'), expected)),
    report('iOS settings', readIos(join(folder, 'ios'), expected)),
    report('What Gradle needs', androidDemands(join(folder, 'android'))),
    report('What Xcode needs', iosDemands(join(folder, 'ios'))),
  ]
  return right.every(Boolean)
}

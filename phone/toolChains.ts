/** Finds mistakes in the projects' files at which Gradle or Xcode would stop, without needing either of them. */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join, relative, resolve } from 'node:path'
import { JSDOM } from 'jsdom'

export type Finding = [setting: string, expected: unknown, found: unknown]

export const parse = (file: string): Document =>
  new JSDOM(readFileSync(file, 'utf8'), { contentType: 'text/xml' }).window.document

export const all = (text: string, pattern: RegExp): string[] =>
  [...text.matchAll(pattern)].map((found) => found[1] ?? '')

const filesIn = (folder: string, ending: RegExp): string[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => ending.test(name))
    .map((name) => join(folder, name))

const repeated = (names: string[]): string[] => names.filter((name, index) => names.indexOf(name) !== index)

const own = { device: 'phone/device', pay: 'phone/pay' }

// Android

/** The names of all resources, as in "color/colorPrimary". Each is a file or an entry in a file of the folder `values`. */
const resourcesOf = (folder: string): string[] =>
  filesIn(folder, /\.\w+$/).flatMap((file) => {
    const [type = ''] = basename(dirname(file)).split('-')
    if (type !== 'values') return `${type}/${basename(file).split('.')[0]}`
    return [...parse(file).querySelectorAll('resources > [name]')].map(
      (element) => `${element.tagName}/${element.getAttribute('name')}`,
    )
  })

/** Files of the same name in one folder, such as splash.png and splash.xml. */
const duplicates = (folder: string): string[] =>
  repeated(
    filesIn(folder, /\.\w+$/)
      .filter((file) => !basename(dirname(file)).startsWith('values'))
      .map((file) => relative(folder, file).split('.')[0]!),
  )

const commonJava = 'node_modules/@capacitor/android/capacitor/src/main/java'

const javaIn = (folder: string): string[] =>
  filesIn(folder, /\.java$/).map((file) => readFileSync(file, 'utf8'))

const ownJava = (): string[] => Object.values(own).flatMap((folder) => javaIn(`${folder}/android`))

/** Capacitor classes that our native code imports but that don't exist. */
const unknownClasses = (): string[] =>
  ownJava()
    .flatMap((text) => all(text, /^import (com\.getcapacitor\.[\w.]+);/gm))
    .filter((name) => !existsSync(`${join(commonJava, ...name.split('.'))}.java`))

/** Permissions that native code requests. The system refuses those that aren't in the manifest. */
const requestedPermissions = (): string[] =>
  [...ownJava(), ...javaIn(commonJava)].flatMap((text) => all(text, /Manifest\.(permission\.\w+)/g))

export const androidDemands = (project: string): Finding[] => {
  const main = join(project, 'app/src/main')
  const resources = join(main, 'res')
  const texts = [join(main, 'AndroidManifest.xml'), ...filesIn(resources, /\.xml$/)]
  const broken = texts.filter((file) => parse(file).querySelector('parsererror'))
  const known = new Set(resourcesOf(resources))
  const manifest = readFileSync(join(main, 'AndroidManifest.xml'), 'utf8')
  const named = texts.flatMap((file) => all(readFileSync(file, 'utf8'), /"?@(\w+\/[\w.]+)/g))
  const gradle = readFileSync(join(project, 'app/build.gradle'), 'utf8')
  const [target = 0] = all(
    readFileSync(join(project, 'variables.gradle'), 'utf8'),
    /targetSdkVersion = (\d+)/g,
  )
  const activity = filesIn(join(main, 'java'), /MainActivity\.java$/).map((file) =>
    readFileSync(file, 'utf8'),
  )
  return [
    ['files with invalid XML', [], broken],
    ['resources that are missing', [], named.filter((name) => !known.has(name))],
    ['duplicate resources', [], duplicates(resources)],
    [
      'package of the main activity',
      all(gradle, /namespace "(.*)"/g),
      all(activity.join(), /^package (.*);/gm),
    ],
    // Android's lint stops release builds for a target SDK that the app store no longer accepts, unless that rule is off.
    [
      'release build with this target SDK',
      true,
      Number(target) >= 34 || gradle.includes('ExpiredTargetSdkVersion'),
    ],
    ['missing classes of the native code', [], unknownClasses()],
    [
      'permissions that are missing',
      [],
      requestedPermissions().filter((name) => !manifest.includes(`"android.${name}"`)),
    ],
  ]
}

// iOS

interface Pod {
  name: string
  folder: string
  /** Its podspec. */
  text: string
}

const podsOf = (app: string): Pod[] =>
  [...readFileSync(join(app, 'Podfile'), 'utf8').matchAll(/pod '(\w+)', :path => '(.*)'/g)].map(
    ([, name = '', path = '']) => {
      const folder = resolve(app, path)
      const file = join(folder, `${name}.podspec`)
      return { name, folder, text: existsSync(file) ? readFileSync(file, 'utf8') : '' }
    },
  )

const numbers = (text: string, pattern: RegExp): number[] => all(text, pattern).map(Number)

/** By default a pod is linked dynamically, and then it can't depend on a static library such as Alipay's. */
const needsStatic = ({ text }: Pod): boolean =>
  /dependency 'Alipay/.test(text) && !/static_framework = true/.test(text)

/** Methods that our plugins declare but don't have. Calling one would crash the app. */
const missingMethods = (): string[] =>
  Object.values(own)
    .flatMap((folder) => filesIn(`${folder}/ios`, /\.swift$/))
    .map((file) => readFileSync(file, 'utf8'))
    .flatMap((text) =>
      all(text, /CAPPluginMethod\(name: "(\w+)"/g).filter((name) => !text.includes(`func ${name}(_ call:`)),
    )

/** Whether Xcode compiles the file, or copies it into the app: `code` has to list, place and build it. */
const isBuilt = (code: string, name: string): boolean => {
  const [file = '-'] = all(code, new RegExp(`(\\w+) /\\* ${name} \\*/ = {isa = PBXFileReference`, 'g'))
  const [build = '-'] = all(
    code,
    new RegExp(`(\\w+) /\\*.*\\*/ = {isa = PBXBuildFile; fileRef = ${file} `, 'g'),
  )
  const listed = (kind: string, id: string) =>
    new RegExp(`isa = PBX${kind};[^}]*\\s${id} /\\* ${name}`).test(code)
  const phase = name.endsWith('.swift') ? 'SourcesBuildPhase' : 'ResourcesBuildPhase'
  return listed('Group', file) && listed(phase, build)
}

/** Categories and reasons that the READMEs of the plugins want in the privacy manifest. */
const privacyDemands = (pods: Pod[]): string[] =>
  pods
    .map(({ folder }) => join(folder, 'README.md'))
    .filter(existsSync)
    .flatMap((file) =>
      all(readFileSync(file, 'utf8'), /(?:required dictionary key|recommended reason) is \[([\w.]+)\]/g),
    )

/** Apple's app store accepts only an icon of 1024 px without transparency. */
const iconOf = (app: string) => {
  const picture = readFileSync(join(app, 'App/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png'))
  const colorType = picture[25] ?? 0
  return { side: picture.readUInt32BE(16), isTransparent: colorType >= 4 }
}

export const iosDemands = (project: string): Finding[] => {
  const app = join(project, 'App')
  const pods = podsOf(app)
  const code = readFileSync(join(app, 'App.xcodeproj/project.pbxproj'), 'utf8')
  const target = Math.min(...numbers(code, /IPHONEOS_DEPLOYMENT_TARGET = ([\d.]+)/g))
  const needs = pods.flatMap(({ text }) => numbers(text, /deployment_target\s*=\s*'([\d.]+)'/g))
  const added = readdirSync(join(app, 'App')).filter((name) => /\.(swift|xcprivacy)$/.test(name))
  const swift = filesIn(join(app, 'App'), /\.swift$/).map((file) => readFileSync(file, 'utf8'))
  const info = readFileSync(join(app, 'App/Info.plist'), 'utf8')
  const privacy = readFileSync(join(app, 'App/PrivacyInfo.xcprivacy'), 'utf8')
  return [
    ['pods without a podspec', [], pods.filter(({ text }) => !text).map(({ name }) => name)],
    ['iOS version that all pods support', true, Math.max(...needs) <= target],
    ['pods that have to be static', [], pods.filter(needsStatic).map(({ name }) => name)],
    ['missing methods of the native code', [], missingMethods()],
    // Apps built with Xcode 27 end at their start without one.
    [
      'scene delegate',
      all(swift.join(), /class (\w+): UIResponder, UIWindowSceneDelegate/g),
      all(info, /<key>UISceneDelegateClassName<\/key>\s*<string>\$\(PRODUCT_MODULE_NAME\)\.(\w+)</g),
    ],
    ['files that Xcode leaves out', [], added.filter((name) => !isBuilt(code, name))],
    [
      'reasons that are missing in the privacy manifest',
      [],
      privacyDemands(pods).filter((name) => !privacy.includes(`<string>${name}</string>`)),
    ],
    ['icon', { side: 1024, isTransparent: false }, iconOf(app)],
  ]
}

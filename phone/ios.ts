/** Puts the manifest's settings into the iOS project. */
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { change } from './android'
import { manifest } from './manifest'
import { drawIosPictures } from './pictures'

const { ios, version, locale } = manifest

/**
 * What `write` can turn into a property list. Numbers have no case there, so they must be given as
 * strings.
 */
type Value = string | boolean | Value[] | { [key: string]: Value }

/**
 * `&` has to be replaced first. The other way round, `<` would become `&lt;` and then `&amp;lt;`.
 * The result is used only between tags, where quotes need no escaping.
 */
const escape = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/**
 * Calls itself for nested values: `{ A: ['b', true] }` becomes a `dict` with the key `A`, followed
 * by an `array` of `<string>b</string>` and `<true/>`.
 */
const write = (value: Value): string => {
  if (typeof value === 'string') return `<string>${escape(value)}</string>`
  if (typeof value === 'boolean') return `<${value}/>`
  // Must come before the last case, since `Object.entries` would also accept an array and write
  // its indexes as keys.
  if (Array.isArray(value)) return `<array>\n${value.map(write).join('\n')}\n</array>`
  // Keys are written without escaping, so they must be plain names.
  const entries = Object.entries(value).map(([key, inner]) => `<key>${key}</key>\n${write(inner)}`)
  return `<dict>\n${entries.join('\n')}\n</dict>`
}

/**
 * The whole content of Info.plist. Xcode fills in the `$(...)` names from the build settings, so
 * the version isn't written here but in project.pbxproj, by `setUpIos`. `title` is put before each
 * permission text, as `readIos` expects.
 */
const info = (title: string): Value => ({
  CFBundleDevelopmentRegion: locale,
  CFBundleDisplayName: title,
  CFBundleExecutable: '$(EXECUTABLE_NAME)',
  CFBundleIdentifier: '$(PRODUCT_BUNDLE_IDENTIFIER)',
  CFBundleInfoDictionaryVersion: '6.0',
  CFBundleName: '$(PRODUCT_NAME)',
  CFBundlePackageType: 'APPL',
  CFBundleShortVersionString: '$(MARKETING_VERSION)',
  CFBundleVersion: '$(CURRENT_PROJECT_VERSION)',
  // Alipay returns to the app by this address.
  CFBundleURLTypes: [{ CFBundleURLSchemes: ['$(PRODUCT_BUNDLE_IDENTIFIER)'] }],
  LSApplicationQueriesSchemes: ios.queries,
  LSRequiresIPhoneOS: true,
  UILaunchStoryboardName: 'LaunchScreen',
  UIMainStoryboardFile: 'Main',
  UIApplicationSceneManifest: {
    UIApplicationSupportsMultipleScenes: false,
    UISceneConfigurations: {
      UIWindowSceneSessionRoleApplication: [
        {
          UISceneConfigurationName: 'App',
          UISceneDelegateClassName: '$(PRODUCT_MODULE_NAME).SceneDelegate',
          UISceneStoryboardFile: 'Main',
        },
      ],
    },
  },
  UIRequiresFullScreen: true,
  UIUserInterfaceStyle: manifest.appearance,
  UIStatusBarStyle: 'UIStatusBarStyleLightContent',
  UISupportedInterfaceOrientations: ios.orientations,
  UIViewControllerBasedStatusBarAppearance: true,
  ...Object.fromEntries(Object.entries(ios.usage).map(([key, text]) => [key, title + text])),
})

/** Why the app and its plugins use functions that could identify a phone. */
const privacy: Value = {
  NSPrivacyTracking: false,
  NSPrivacyAccessedAPITypes: Object.entries(ios.privacyReasons).map(([name, reason]) => ({
    NSPrivacyAccessedAPIType: `NSPrivacyAccessedAPICategory${name}`,
    NSPrivacyAccessedAPITypeReasons: [reason],
  })),
}

/**
 * Already called while this module loads, for the privacy file in `addedFiles`. It and the
 * functions it uses therefore have to be defined above that list.
 */
const plist = (value: Value): string => `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
${write(value)}
</plist>
`

/** Capacitor 7 knows no scenes, but the system ends apps without one that were built with Xcode 27. */
const SCENE_DELEGATE = `import Capacitor
import UIKit

/// Apps with a scene get opened addresses here. Capacitor's plugins hear of them from \`ApplicationDelegateProxy\`.
class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    /// Created by the system, from the storyboard.
    var window: UIWindow?

    func scene(
        _ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions
    ) {
        // Some plugins look for the window there.
        (UIApplication.shared.delegate as? AppDelegate)?.window = window
        // Creates the plugins now. Otherwise they would miss the address that has started the app.
        window?.rootViewController?.loadViewIfNeeded()
        self.scene(scene, openURLContexts: connectionOptions.urlContexts)
        for activity in connectionOptions.userActivities { self.scene(scene, continue: activity) }
    }

    func scene(_ scene: UIScene, openURLContexts contexts: Set<UIOpenURLContext>) {
        for context in contexts {
            _ = ApplicationDelegateProxy.shared.application(UIApplication.shared, open: context.url)
        }
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        _ = ApplicationDelegateProxy.shared.application(
            UIApplication.shared, continue: userActivity, restorationHandler: { _ in })
    }
}
`

/**
 * `phase` becomes part of a name in the project file, `PBXSourcesBuildPhase` for code to compile
 * or `PBXResourcesBuildPhase` for files to copy into the app.
 */
interface AddedFile {
  name: string
  content: string
  type: string
  phase: 'Sources' | 'Resources'
  /** In the Xcode project. Must not occur in Capacitor's template. */
  id: string
}

/**
 * A file added here is both written to disk and entered in the Xcode project by `setUpIos`. Each
 * needs its own `id`, also apart from the first letter, which `enter` replaces.
 */
const addedFiles: AddedFile[] = [
  {
    name: 'SceneDelegate.swift',
    content: SCENE_DELEGATE,
    type: 'sourcecode.swift',
    phase: 'Sources',
    id: 'A0000000000000000000A001',
  },
  {
    name: 'PrivacyInfo.xcprivacy',
    content: plist(privacy),
    type: 'text.xml',
    phase: 'Resources',
    id: 'A0000000000000000000A002',
  },
]

/** Enters a file in the Xcode project: in the lists of files, in the folder's list, and in what is built. */
function enter({ name, type, phase, id }: AddedFile): [place: RegExp, text: string][] {
  // The file and its entry in the build are two objects and need different ids:
  // A0000000000000000000A001 gets B0000000000000000000A001.
  const buildId = `B${id.slice(1)}`
  return [
    [
      /Begin PBXBuildFile section.*\n/,
      `$&\t\t${buildId} /* ${name} in ${phase} */ = {isa = PBXBuildFile; fileRef = ${id} /* ${name} */; };\n`,
    ],
    [
      /Begin PBXFileReference section.*\n/,
      `$&\t\t${id} /* ${name} */ = {isa = PBXFileReference; lastKnownFileType = ${type}; path = ${name}; sourceTree = "<group>"; };\n`,
    ],
    [/\t+\w+ \/\* AppDelegate\.swift \*\/,\n/, `$&\t\t\t\t${id} /* ${name} */,\n`],
    [
      new RegExp(`isa = PBX${phase}BuildPhase;[^}]*?files = \\(\\n`),
      `$&\t\t\t\t${buildId} /* ${name} in ${phase} */,\n`,
    ],
  ]
}

export const setUpIos = async (project: string, title: string): Promise<void> => {
  const app = join(project, 'App')
  await writeFile(join(app, 'App/Info.plist'), plist(info(title)))
  // Written into the folder App/App, because the entries made by `enter` give only the file's name
  // as its path, relative to the group.
  for (const { name, content } of addedFiles) await writeFile(join(app, 'App', name), content)
  // The first three patterns have the flag `g` because each build configuration has its own copy
  // of the setting. The locale needs quotes because of its hyphen, and it takes the place of `en`
  // in the known regions. All changes go through one call, so the project file isn't written half
  // changed if a place is missing.
  await change(join(app, 'App.xcodeproj/project.pbxproj'), [
    [/MARKETING_VERSION = [^;]+;/g, `MARKETING_VERSION = ${version.name};`],
    [/CURRENT_PROJECT_VERSION = [^;]+;/g, `CURRENT_PROJECT_VERSION = ${version.code};`],
    [/TARGETED_DEVICE_FAMILY = [^;]+;/g, `TARGETED_DEVICE_FAMILY = "${ios.deviceFamily}";`],
    [/developmentRegion = [^;]+;/, `developmentRegion = "${locale}";`],
    [/knownRegions = \(\s*en,/, `knownRegions = (\n\t\t\t\t"${locale}",`],
    ...addedFiles.flatMap(enter),
  ])
  // Writes only PNG files under fixed names. The catalogue's own lists, which refer to pictures by
  // name, stay as they are.
  await drawIosPictures(join(app, 'App/Assets.xcassets'))
}

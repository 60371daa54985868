/** Puts the manifest's settings into the iOS project. */
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { change } from './android'
import { manifest } from './manifest'
import { drawIosPictures } from './pictures'

const { ios, version, locale } = manifest

type Value = string | boolean | Value[] | { [key: string]: Value }

const escape = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

const write = (value: Value): string => {
  if (typeof value === 'string') return `<string>${escape(value)}</string>`
  if (typeof value === 'boolean') return `<${value}/>`
  if (Array.isArray(value)) return `<array>\n${value.map(write).join('\n')}\n</array>`
  const entries = Object.entries(value).map(([key, inner]) => `<key>${key}</key>\n${write(inner)}`)
  return `<dict>\n${entries.join('\n')}\n</dict>`
}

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
  UIRequiresFullScreen: true,
  UIUserInterfaceStyle: manifest.appearance,
  UIStatusBarStyle: 'UIStatusBarStyleLightContent',
  UISupportedInterfaceOrientations: ios.orientations,
  UIViewControllerBasedStatusBarAppearance: true,
  ...Object.fromEntries(Object.entries(ios.usage).map(([key, text]) => [key, title + text])),
})

export const setUpIos = async (project: string, title: string): Promise<void> => {
  const app = join(project, 'App')
  await writeFile(
    join(app, 'App/Info.plist'),
    `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
${write(info(title))}
</plist>
`,
  )
  await change(join(app, 'App.xcodeproj/project.pbxproj'), [
    [/MARKETING_VERSION = [^;]+;/g, `MARKETING_VERSION = ${version.name};`],
    [/CURRENT_PROJECT_VERSION = [^;]+;/g, `CURRENT_PROJECT_VERSION = ${version.code};`],
    [/TARGETED_DEVICE_FAMILY = [^;]+;/g, `TARGETED_DEVICE_FAMILY = "${ios.deviceFamily}";`],
    [/developmentRegion = [^;]+;/, `developmentRegion = "${locale}";`],
    [/knownRegions = \(\s*en,/, `knownRegions = (\n\t\t\t\t"${locale}",`],
  ])
  await drawIosPictures(join(app, 'App/Assets.xcassets'))
}

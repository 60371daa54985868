/** Reads from the native sources of the installed packages which plugins and methods they offer to the app. */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import app from '../../package.json' with { type: 'json' }

export type System = 'android' | 'ios'

interface Method {
  name: string
  /** How it replies. Missing: not at all. */
  rtype?: 'promise' | 'callback'
}
/** `name` and `methods` have the form of Capacitor's `PluginHeaders`. */
export interface Plugin {
  name: string
  methods: Method[]
  /** Methods that exist but fail, since this system doesn't support them. */
  refused: string[]
}

/**
 * Reads the matching files of a folder and its subfolders. A missing folder gives an empty list,
 * because a dependency need not have native sources for the system.
 */
const readAll = (folder: string, endings: RegExp): string[] =>
  existsSync(folder)
    ? readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter((file) => endings.test(file))
        .map((file) => readFileSync(join(folder, file), 'utf8'))
    : []

/**
 * Android's `RETURN_NONE` gives undefined and `RETURN_CALLBACK` gives 'callback'. An annotation
 * without arguments has no type text and counts as 'promise', like any other text.
 */
const returnType = (text = ''): Method['rtype'] =>
  /none/i.test(text) ? undefined : /callback/i.test(text) ? 'callback' : 'promise'

/**
 * Each pattern needs the `g` flag, without which `matchAll` throws, and at least one named group,
 * without which `groups` is undefined.
 */
const found = (source: string, pattern: RegExp) => [...source.matchAll(pattern)].map((match) => match.groups!)

/** Methods that every plugin has. */
const common: Method[] = [
  { name: 'addListener' },
  { name: 'removeListener' },
  { name: 'removeAllListeners', rtype: 'promise' },
  { name: 'checkPermissions', rtype: 'promise' },
  { name: 'requestPermissions', rtype: 'promise' },
]

/**
 * The patterns in `names` are tried in order: on Android the name given in the annotation wins,
 * and the class name is used if there is none.
 */
const systems = {
  android: {
    core: '@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin',
    source: 'android/src/main',
    endings: /\.(java|kt)$/,
    names: [/@CapacitorPlugin\(\s*(?:name = )?"(\w+)"/, /@CapacitorPlugin[^]*?class (\w+)/],
    method:
      /@PluginMethod(?:\((?<type>[^)]*)\))?\s+(?:@.+\s+)*(?:override )?(?:public void|fun) (?<name>\w+)\(/g,
    refused: /(?:void|fun) (?<name>\w+)\([^)]*\)\s*\{\s*call\.unimplemented\(/g,
  },
  ios: {
    core: '@capacitor/ios/Capacitor/Capacitor/Plugins',
    source: 'ios',
    endings: /\.(swift|m)$/,
    names: [/jsName = "(\w+)"/, /CAP_PLUGIN\(\w+, "(\w+)"/],
    method:
      /(?:(?:CAPPluginMethod|\.init)\((?:name: "|(?:selector: )?#selector\()|CAP_PLUGIN_METHOD\()(?<name>\w+)(?<type>.*)/g,
    refused: /func (?<name>\w+)\(_ call: CAPPluginCall\)\s*\{\s*call\.unimplemented\(/g,
  },
}

export function nativePlugins(system: System): Plugin[] {
  const { core, source, endings, names, method, refused } = systems[system]
  const packages = Object.keys(app.dependencies).map((dependency) => join('node_modules', dependency, source))
  return [join('node_modules', core), ...packages]
    .flatMap((folder) => readAll(folder, endings))
    .flatMap((text) => {
      // Works on one file at a time. Files without a plugin name are dropped, so methods are found
      // only if they stand in the same file as the name.
      const name = names.map((pattern) => pattern.exec(text)?.[1]).find(Boolean)
      if (!name) return []
      const methods = found(text, method).map((one) => ({ name: one.name!, rtype: returnType(one.type) }))
      // A method that the plugin declares itself replaces the common one of that name, together
      // with its way of replying.
      return {
        name,
        methods: [...common.filter((one) => !methods.some((own) => own.name === one.name)), ...methods],
        refused: found(text, refused).map((one) => one.name!),
      }
    })
}

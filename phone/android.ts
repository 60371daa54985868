/** Puts the manifest's settings into the Android project. */
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { manifest } from './manifest'
import { drawAndroidPictures } from './pictures'

const { android, version } = manifest

/**
 * Joins with line breaks but adds none at the end, so an empty list leaves just a blank line in
 * the XML.
 */
const lines = (items: string[], line: (item: string) => string): string => items.map(line).join('\n')

/**
 * Replaces the project's whole file, so whatever the app needs in it must be written here. The
 * values are inserted without escaping and must not contain characters that are special in XML.
 * The backslash before `${applicationId}` keeps JavaScript from filling it in, because Gradle does
 * that during the build.
 */
const androidManifest = `<?xml version="1.0" encoding="utf-8"?>
<manifest xmlns:android="http://schemas.android.com/apk/res/android"
    xmlns:tools="http://schemas.android.com/tools">

${lines(
  android.permissions,
  (name) =>
    `    <uses-permission android:name="${name}" tools:ignore="ProtectedPermissions,ScopedStorage" />`,
)}

${lines(android.features, (name) => `    <uses-feature android:name="${name}" />`)}

    <queries>
${lines(android.queries.actions, (name) => `        <intent><action android:name="${name}" /></intent>`)}
${lines(android.queries.packages, (name) => `        <package android:name="${name}" />`)}
    </queries>

    <application
        android:allowBackup="false"
        android:icon="@mipmap/ic_launcher"
        android:label="@string/app_name"
        android:roundIcon="@mipmap/ic_launcher_round"
        android:supportsRtl="true"
        android:theme="@style/AppTheme"
        android:usesCleartextTraffic="${android.cleartext}">

        <activity
            android:name=".MainActivity"
            android:configChanges="orientation|keyboardHidden|keyboard|screenSize|locale|smallestScreenSize|screenLayout|uiMode|navigation"
            android:exported="true"
            android:label="@string/title_activity_main"
            android:launchMode="singleTask"
            android:screenOrientation="${android.orientation}"
            android:theme="@style/AppTheme.NoActionBarLaunch">
            <intent-filter>
                <action android:name="android.intent.action.MAIN" />
                <category android:name="android.intent.category.LAUNCHER" />
            </intent-filter>
        </activity>

        <provider
            android:name="androidx.core.content.FileProvider"
            android:authorities="\${applicationId}.fileprovider"
            android:exported="false"
            android:grantUriPermissions="true">
            <meta-data
                android:name="android.support.FILE_PROVIDER_PATHS"
                android:resource="@xml/file_paths" />
        </provider>
    </application>
</manifest>
`

/** Shows the app behind the system's bars on every Android version, as newer ones always do. */
const mainActivity = (appId: string): string => `package ${appId};

import android.graphics.Color;
import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;
import market.device.WindowBackground;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
        WindowBackground.keepIn(this, Color.parseColor("${manifest.statusBar.background}"));
    }
}
`

/**
 * Also replaces a whole file: a colour that other resources refer to must be listed here or in
 * another file of `values`, otherwise `androidDemands` reports it as missing.
 */
const COLORS = `<?xml version="1.0" encoding="utf-8"?>
<resources>
    <color name="colorPrimary">${manifest.statusBar.background}</color>
    <color name="colorPrimaryDark">${manifest.statusBar.background}</color>
    <color name="colorAccent">${manifest.statusBar.background}</color>
</resources>
`

/** Replaces parts of a project's file. Throws if one isn't found, as Capacitor may have changed its template. */
export const change = async (file: string, changes: [place: RegExp, text: string][]): Promise<void> => {
  let content = await readFile(file, 'utf8')
  for (const [place, text] of changes) {
    // For a pattern with the flag `g`, `test` moves its `lastIndex`, but `replace` starts from 0
    // again, so no match is skipped.
    if (!place.test(content)) throw new Error(`${file} has no ${place}`)
    // Each change sees the result of those before it. Without the flag `g` only the first match is
    // replaced. In `text`, `$&` stands for the match, which is how callers insert something next
    // to a place they keep.
    content = content.replace(place, text)
  }
  // Reached only when all places were found, so a failed call leaves the file as it was.
  await writeFile(file, content)
}

/**
 * Expects a newly created project. On a second run the insertions below, such as the `ndk` and
 * `lint` blocks, would be added again.
 */
export const setUpAndroid = async (project: string, appId: string): Promise<void> => {
  const main = join(project, 'app/src/main')
  await writeFile(join(main, 'AndroidManifest.xml'), androidManifest)
  // Java wants the folders to follow the package: `com.example.shop` gives
  // java/com/example/shop/MainActivity.java. `writeFile` creates no folders, so the project must
  // have been created with the same `appId`.
  await writeFile(join(main, 'java', ...appId.split('.'), 'MainActivity.java'), mainActivity(appId))
  await writeFile(join(main, 'res/values/colors.xml'), COLORS)
  await change(join(main, 'res/values/styles.xml'), [
    [/Theme\.AppCompat\.DayNight/, `Theme.AppCompat.${manifest.appearance}`],
    // Since Android 12 the system draws the splash picture itself: the icon on this colour.
    [
      /parent="Theme\.SplashScreen">/,
      `$&
        <item name="windowSplashScreenBackground">@color/ic_launcher_background</item>`,
    ],
  ])
  await change(join(project, 'variables.gradle'), [
    [/targetSdkVersion = \d+/, `targetSdkVersion = ${android.targetSdk}`],
  ])
  // The `ndk` block is put right after `versionName` so that it lands in the same enclosing block,
  // and its filter reads `abiFilters "armeabi-v7a", "arm64-v8a"`. The four spaces in the last
  // pattern find `buildTypes` by its indentation, and `$&` puts it back after the `lint` block.
  await change(join(project, 'app/build.gradle'), [
    [/versionCode \d+/, `versionCode ${version.code}`],
    [
      /versionName ".*"/,
      `versionName "${version.name}"
        ndk {
            abiFilters ${android.processors.map((name) => `"${name}"`).join(', ')}
        }`,
    ],
    // This rule would stop release builds, but matters only for the app store, where this app isn't offered.
    [
      /\n {4}buildTypes \{/,
      `
    lint {
        disable.add('ExpiredTargetSdkVersion')
    }$&`,
    ],
  ])
  // Also writes the colour `ic_launcher_background`, which the splash style above refers to.
  await drawAndroidPictures(join(main, 'res'))
}

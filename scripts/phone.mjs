import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { home, installPackages, run } from './prepare.mjs'
import { writeSettings } from './settings.mjs'

/*
 * An edition has its own `appId` and `appName` here. A project that is there already keeps those it was made with.
 * What an edition adds to the projects: its version, its icons, its signing with push messages, and the domains of its
 * links.
 *
 * The demonstration runs on a phone only beside this machine: start it with `MODE=phone npm start`, and with Android
 * Studio `npx @capacitor/cli@8 run android --live-reload --host localhost --port 5173 --forwardPorts 5173:5173`. Nobody
 * has tried that yet.
 */

const settings = {
  appId: 'example.site.dining',
  appName: 'Site dining',
  webDir: 'phone/web',
  backgroundColor: '#ffffff',
  // The log would name every call, and the person's token with it.
  loggingBehavior: 'none',
  // The app is light whatever the phone prefers, so the words of the phone's own bars are dark.
  plugins: { SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' } },
  android: { path: 'phone/android' },
  ios: { path: 'phone/ios' },
}

const permission = (name) => `    <uses-permission android:name="android.permission.${name}" />\n`
const reason = (name, words) => `\t<key>NS${name}UsageDescription</key>\n\t<string>${words}</string>\n`

/** Why the plugins ask an iPhone for what could tell people apart: the app store takes no app that doesn't say so. */
const accessed = { UserDefaults: 'CA92.1', FileTimestamp: 'C617.1' }
const privacy = `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
\t<key>NSPrivacyAccessedAPITypes</key>
\t<array>
${Object.entries(accessed)
  .map(
    ([name, why]) => `\t\t<dict>
\t\t\t<key>NSPrivacyAccessedAPIType</key>
\t\t\t<string>NSPrivacyAccessedAPICategory${name}</string>
\t\t\t<key>NSPrivacyAccessedAPITypeReasons</key>
\t\t\t<array>
\t\t\t\t<string>${why}</string>
\t\t\t</array>
\t\t</dict>`,
  )
  .join('\n')}
\t</array>
</dict>
</plist>
`
const privacyFile = 'PrivacyInfo.xcprivacy'

/** What is changed in a new project: the file, the text, and what takes its place. */
const changes = {
  android: [
    // What the app keeps may sign people in.
    ['app/src/main/AndroidManifest.xml', 'allowBackup="true"', 'allowBackup="false"'],
    // The page asks for these permissions, so no plugin names them.
    [
      'app/src/main/AndroidManifest.xml',
      '</manifest>',
      `${['CAMERA', 'ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'].map(permission).join('')}</manifest>`,
    ],
    ['app/src/main/res/values/styles.xml', 'AppCompat.DayNight', 'AppCompat.Light'],
    // The browser above the app needs Android 8.
    ['variables.gradle', 'minSdkVersion = 24', 'minSdkVersion = 26'],
  ],
  ios: [
    [
      'App/App/Info.plist',
      '</dict>\n</plist>',
      reason('Camera', 'To scan codes of dishes, tables and sites') +
        reason('LocationWhenInUse', 'To find the outlets near you') +
        // Nobody is asked for this one, but a plugin's library could.
        reason('LocationAlwaysAndWhenInUse', 'To find the outlets near you') +
        '</dict>\n</plist>',
    ],
    // The app uses what web views have had since then.
    ['App/App.xcodeproj/project.pbxproj', 'DEPLOYMENT_TARGET = 15.0', 'DEPLOYMENT_TARGET = 17.0'],
    // The project names each file of the app four times, by ids of its own.
    [
      'App/App.xcodeproj/project.pbxproj',
      /.*config\.xml.*\n/g,
      (line) => line + line.replaceAll('config.xml', privacyFile).replaceAll('2FAD97', '2FAD98'),
    ],
  ],
}

/** The tool's many packages come on demand: nobody else needs them, and they ask for a newer Node. */
const capacitor = (...args) =>
  execFileSync('npx', ['--yes', '--package', '@capacitor/cli@8.6.3', 'cap', ...args], {
    cwd: home,
    stdio: 'inherit',
  })

function add(platform) {
  capacitor('add', platform)
  for (const [path, old, own] of changes[platform]) {
    const file = join(home, settings[platform].path, path)
    const text = readFileSync(file, 'utf8')
    const changed = text.replaceAll(old, own)
    if (changed === text) throw new Error(`${path} has no ${old}`)
    writeFileSync(file, changed)
  }
  if (platform === 'ios') writeFileSync(join(home, settings.ios.path, 'App/App', privacyFile), privacy)
}

installPackages()
writeSettings()
const options = ['--mode', 'phone', '--logLevel', 'warn', '--emptyOutDir', '--outDir', settings.webDir]
const build = await run('vite', ['build', ...options])
if (!build.ok) throw new Error(build.output)
process.stdout.write(build.output)
writeFileSync(join(home, 'capacitor.config.json'), JSON.stringify(settings))
for (const platform of Object.keys(changes))
  if (!existsSync(join(home, settings[platform].path))) add(platform)
capacitor('sync')

import assert from 'node:assert'
import { existsSync } from 'node:fs'
import type { ExpoConfig } from 'expo/config'
import { AndroidConfig, withAndroidManifest } from 'expo/config-plugins'

const { UPDATES_URL, GOOGLE_SERVICES_FILE, ...settings } = process.env
assert(
  !GOOGLE_SERVICES_FILE || existsSync(GOOGLE_SERVICES_FILE),
  `There is no GOOGLE_SERVICES_FILE=${GOOGLE_SERVICES_FILE}.`,
)
// whoever is on the way could put other code in the place of an update
assert(!UPDATES_URL || /^https:/i.test(UPDATES_URL), `UPDATES_URL=${UPDATES_URL} has to begin with https:`)
const version = '1.0.0'
const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number)
const blue = '#1890ff'
const location = '用于确认打卡位置'

/** Phones refuse unencrypted connections unless the app says beforehand that its backend knows no others. */
const isUnencrypted = ['BASE_URL', 'REGION_ENDPOINT', 'URL_CDN', 'MAP_TILES'].some(name =>
  /^http:/i.test(settings[`EXPO_PUBLIC_${name}`] ?? ''),
)

const config: ExpoConfig = {
  name: 'Orvane',
  slug: 'orvane',
  version,
  scheme: 'orvane',
  orientation: 'default',
  platforms: ['ios', 'android', 'web'],
  icon: './assets/icon.png',
  ios: {
    bundleIdentifier: 'com.orvane.app',
    supportsTablet: true,
    infoPlist: {
      CFBundleDevelopmentRegion: 'zh-Hans',
      // the phone's own menus and pickers inside the app
      CFBundleLocalizations: ['zh-Hans'],
      ITSAppUsesNonExemptEncryption: false,
      NSLocalNetworkUsageDescription: '用于连接本厂网络内的服务器',
      // together the second would switch off the first
      NSAppTransportSecurity: isUnencrypted ? { NSAllowsArbitraryLoads: true } : { NSAllowsLocalNetworking: true },
    },
  },
  android: {
    package: 'com.orvane.app',
    // stores refuse a build whose number they know: 1.2.3 is 10203
    versionCode: 10_000 * major + 100 * minor + patch,
    adaptiveIcon: { foregroundImage: './assets/icon-front.png', backgroundColor: blue },
    googleServicesFile: GOOGLE_SERVICES_FILE,
    // only the development tools draw over other apps
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/icon.png', lang: 'zh-CN' },
  plugins: [
    [
      'expo-camera',
      { cameraPermission: '用于扫描二维码和拍照', microphonePermission: false, recordAudioAndroid: false },
    ],
    [
      'expo-image-picker',
      { photosPermission: '用于选择图片', cameraPermission: '用于扫描二维码和拍照', microphonePermission: false },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission: location,
        locationFullAccuracyPermission: location,
        locationAlwaysAndWhenInUsePermission: false,
        locationAlwaysPermission: false,
        motionUsagePermission: false,
      },
    ],
    ['expo-splash-screen', { image: './assets/splash.png', backgroundColor: '#ffffff', imageWidth: 160 }],
    ['expo-notifications', { icon: './assets/notification.png', color: blue, defaultChannel: 'messages' }],
    ['expo-secure-store', { faceIDPermission: false }],
  ],
  // an update reaches only the phones whose installed app has the same version
  runtimeVersion: { policy: 'appVersion' },
  updates: UPDATES_URL ? { url: UPDATES_URL } : { enabled: false },
  // code that only some screens share must not be loaded at the start
  experiments: { chunking: { mode: 'granular' } },
  // there is no Expo Router here; without this it takes src/app for its routes
  extra: { router: { root: 'app' } },
}

export default withAndroidManifest(config, manifest => {
  const { getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest
  if (isUnencrypted) getMainApplicationOrThrow(manifest.modResults).$['android:usesCleartextTraffic'] = 'true'
  // a scanner with arrow keys that comes or goes would start the app's screen anew, without what is typed
  const { $: activity } = getMainActivityOrThrow(manifest.modResults)
  const changes = activity['android:configChanges']
  if (!changes?.includes('navigation')) activity['android:configChanges'] = `${changes}|navigation`
  return manifest
})

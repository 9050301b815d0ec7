import type { ExpoConfig } from 'expo/config'

const { UPDATES_URL, GOOGLE_SERVICES_FILE } = process.env
const blue = '#1890ff'

const config: ExpoConfig = {
  name: 'Orvane',
  slug: 'orvane',
  version: '1.0.0',
  scheme: 'orvane',
  orientation: 'default',
  platforms: ['ios', 'android', 'web'],
  icon: './assets/icon.png',
  ios: {
    bundleIdentifier: 'com.orvane.app',
    supportsTablet: true,
    infoPlist: { CFBundleDevelopmentRegion: 'zh_CN', ITSAppUsesNonExemptEncryption: false },
  },
  android: {
    package: 'com.orvane.app',
    adaptiveIcon: { foregroundImage: './assets/icon-front.png', backgroundColor: blue },
    googleServicesFile: GOOGLE_SERVICES_FILE,
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/icon.png', lang: 'zh-CN' },
  plugins: [
    ['expo-camera', { cameraPermission: '用于扫描二维码和拍照', recordAudioAndroid: false }],
    [
      'expo-image-picker',
      { photosPermission: '用于选择图片', cameraPermission: '用于扫描二维码和拍照', microphonePermission: false },
    ],
    ['expo-location', { locationWhenInUsePermission: '用于确认打卡位置' }],
    ['expo-splash-screen', { image: './assets/splash.png', backgroundColor: '#ffffff', imageWidth: 160 }],
    ['expo-notifications', { icon: './assets/notification.png', color: blue }],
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

export default config

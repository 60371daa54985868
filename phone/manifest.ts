/**
 * Settings of the Android and the iOS project. `npm run phone` writes them into both, and `npm run phone -- --check`
 * checks that they are there.
 */
import { version } from './version'

const permission = (name: string): string => `android.permission.${name}`

export const manifest = {
  version,
  locale: 'zh-Hans',

  /** White icons and texts on the app's red. */
  statusBar: { background: '#dc1e1e', style: 'DARK' },
  /** Colour below the page, behind the phone's navigation bar. */
  bottomEdge: '#ffffff',
  splash: '#dc1e1e',
  /** No dark mode. */
  appearance: 'Light',

  android: {
    targetSdk: 30,
    /** Nothing is loaded by http, as on iPhones. src/platform/https.ts changes old addresses to https. */
    cleartext: false,
    processors: ['armeabi-v7a', 'arm64-v8a'],
    orientation: 'portrait',
    features: ['android.hardware.camera', 'android.hardware.camera.autofocus'],
    /** Some of them aren't used by the app. */
    permissions: [
      'ACCESS_NETWORK_STATE',
      'ACCESS_WIFI_STATE',
      'CAMERA',
      'CHANGE_NETWORK_STATE',
      'CHANGE_WIFI_STATE',
      'FLASHLIGHT',
      'GET_ACCOUNTS',
      'MOUNT_UNMOUNT_FILESYSTEMS',
      'READ_LOGS',
      'READ_PHONE_STATE',
      'RECORD_AUDIO',
      'VIBRATE',
      'WAKE_LOCK',
      'WRITE_SETTINGS',
      'REQUEST_INSTALL_PACKAGES',
      'CALL_PHONE',
      'READ_EXTERNAL_STORAGE',
      'WRITE_EXTERNAL_STORAGE',
      // For the network, for choosing a place on the map, and for the microphone in web pages.
      'INTERNET',
      'ACCESS_FINE_LOCATION',
      'ACCESS_COARSE_LOCATION',
      'MODIFY_AUDIO_SETTINGS',
    ].map(permission),
    /** Apps that this one may search for on the phone: cameras, Alipay, WeChat and QQ. */
    queries: {
      actions: ['android.media.action.IMAGE_CAPTURE', 'android.media.action.VIDEO_CAPTURE'],
      packages: ['com.eg.android.AlipayGphone', 'com.tencent.mm', 'com.tencent.mobileqq'],
    },
  },

  ios: {
    /** iPhone only. */
    deviceFamily: '1',
    orientations: ['UIInterfaceOrientationPortrait'],
    /** The system shows these texts, after the app's name, when it asks for a permission. */
    usage: {
      NSCameraUsageDescription: '需要您的同意，才能访问您的照相机，以实现拍照/搜图等功能',
      NSLocationWhenInUseUsageDescription: '需要您的同意，才能获取您的地理位置信息，以便为您提供更好的服务',
      NSLocationAlwaysUsageDescription: '需要您的同意，才能获取您的地理位置信息，以便为您提供更好的服务',
      NSLocationAlwaysAndWhenInUseUsageDescription:
        '需要您的同意，才能获取您的地理位置信息，以便为您提供更好的服务',
      NSMicrophoneUsageDescription: '需要您的同意，才能访问您的麦克风，以实现语音录制，以及视频录制',
      NSPhotoLibraryUsageDescription: '需要您的同意，才能访问您的相册，以实现图片获取，上传功能',
      NSPhotoLibraryAddUsageDescription: '需要您的同意，才能访问您的相册，以实现图片获取，上传功能',
    },
    /** Apple's codes for why plugins use these functions. The README of a plugin names them. */
    privacyReasons: { FileTimestamp: 'C617.1', UserDefaults: 'CA92.1' },
    /** Address schemes of the apps that this one may search for on the phone. */
    queries: ['alipay', 'alipays', 'weixin', 'mqq'],
  },
}

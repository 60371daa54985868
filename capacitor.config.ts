import type { SystemBarsStyle } from '@capacitor-community/safe-area'
import type { CapacitorConfig } from '@capacitor/cli'
import { manifest } from './phone/manifest'

/** Set by `npm run phone`, which uses another folder with `--check`. */
const {
  PHONE_APP_ID = '',
  VITE_TITLE = 'Tolvo货源',
  PHONE_FOLDER = 'phone',
  PHONE_PAGES = 'dist',
} = process.env

const config: CapacitorConfig = {
  appId: PHONE_APP_ID,
  appName: VITE_TITLE,
  webDir: PHONE_PAGES,
  backgroundColor: manifest.bottomEdge,
  zoomEnabled: false,
  // In debug builds Capacitor would log all plugin calls, with the login token in headers and addresses.
  loggingBehavior: 'none',
  android: { path: `${PHONE_FOLDER}/android`, adjustMarginsForEdgeToEdge: 'disable' },
  ios: { path: `${PHONE_FOLDER}/ios`, contentInset: 'never', allowsLinkPreview: false },
  plugins: {
    SafeArea: {
      statusBarStyle: manifest.statusBar.style as SystemBarsStyle,
      navigationBarStyle: 'LIGHT' as SystemBarsStyle,
    },
    // The app hides it when the first page has been rendered.
    SplashScreen: {
      launchAutoHide: false,
      backgroundColor: manifest.splash,
      showSpinner: true,
      spinnerColor: '#ffffff',
    },
  },
}

export default config

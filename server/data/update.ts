import app from '../../package.json' with { type: 'json' }

/** The reply of the app-update service. */
export interface Update {
  version: string
  version_code: string
  /** 1 if there are new pages for the installed version, without a new installation. */
  hot: number
  hot_url: string
  download_url: string
  desc: string
  hot_desc: string
  force: boolean
}

/** By default no update: the version that this project builds. */
export const makeUpdate = (): Update => ({
  version: app.version,
  version_code: '0',
  hot: 0,
  hot_url: '',
  download_url: '/api/files/packages/market.apk',
  desc: '',
  hot_desc: '',
  force: false,
})

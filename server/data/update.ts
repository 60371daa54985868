import app from '../../package.json' with { type: 'json' }

/** What the app-update service offers. */
export interface Update {
  version: string
  version_code: string
  /** 1: new pages for the installed version are offered. */
  hot: number
  hot_url: string
  download_url: string
  desc: string
  hot_desc: string
  force: boolean
}

/** Nothing newer than what this project builds, until a test offers something. */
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

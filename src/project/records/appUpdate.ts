import type { Fields } from '@/common/shape'

/** What the update service says about the newest version of the app. */
export interface UpdateRecord {
  version?: string
  version_code?: string | number
  /** 1: `hot_url` is a package that replaces the app's pages without an installation. */
  hot?: number | boolean
  hot_url?: string
  download_url?: string
  desc?: string
  hot_desc?: string
  /** 1: the user can't skip the update. */
  force?: number | boolean
}

export const updateShape: Fields<UpdateRecord> = {
  version: 'text',
  hot: (flag) => Number(flag) || 0,
  force: (flag) => Number(flag) || 0,
  hot_url: 'text',
  download_url: 'text',
  desc: 'text',
  hot_desc: 'text',
}

/** What is installed: only new pages for the installed app (`hot`), or the whole app. */
export const updateType = { hot: 0, full: 1 } as const
export type UpdateType = (typeof updateType)[keyof typeof updateType]

import { parseUrl } from '@/common/servers'
import { TransportError } from '@/platform'
import { updateType, type UpdateRecord } from '@/project/records/appUpdate'

/** What is installed: new pages for the installed app (`isPages`), or the whole app. */
export interface UpdateFile {
  isPages: boolean
  url: string
}

export function updateFile(type: number, { hot_url, download_url = '' }: UpdateRecord): UpdateFile {
  return type === updateType.hot && hot_url
    ? { isPages: true, url: hot_url }
    : { isPages: false, url: download_url }
}

const ownMachine = ['localhost', '127.0.0.1', '[::1]']

/** Pages may only be loaded by https, or during development from the developer's own machine. */
export function mayLoad({ isPages, url }: UpdateFile, developing: boolean): boolean {
  const { protocol, hostname = '' } = parseUrl(url) ?? {}
  if (protocol === 'https:') return true
  return protocol === 'http:' && (!isPages || (developing && ownMachine.includes(hostname)))
}

export function reasonOf(error: unknown): string {
  const reason = error instanceof TransportError ? error.reason : 'other'
  if (reason === 'timeout') return '网络超时，请重试'
  if (reason === 'network') return '网络不可用'
  return error instanceof Error ? error.message : String(error)
}

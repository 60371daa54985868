import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { PhoneShare } from './native'
import { notice } from './notice'
import { copyText } from './outside'

export interface ShareRecord {
  provider: 'weixin' | 'qq'
  scene: string
  /** 0: a link with a picture. */
  type: number
  title: string
  summary: string
  imageUrl: string
  href: string
}

/**
 * Straight into a chat needs the messenger's own module. A package without it offers the system's sheet, where the
 * same messengers stand; a browser without a sheet copies the link.
 */
const shareBySystem = async ({ title, summary, href }: ShareRecord): Promise<void> => {
  const { Share } = await import('./plugins')
  const { value: available } = await Share.canShare()
  if (available) {
    await Share.share({ title, text: summary, url: href })
    return
  }
  await copyText(href, { silent: true })
  notice('链接已复制，去粘贴给好友吧')
}

export const shareOut = async (record: ShareRecord): Promise<void> => {
  if (!Capacitor.isPluginAvailable('PhoneShare')) return shareBySystem(record)
  const appId = record.provider === 'weixin' ? settings.wechatAppId : settings.qqAppId
  await PhoneShare.share({ ...record, appId })
}

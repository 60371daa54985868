import { Capacitor } from '@capacitor/core'
import { settings } from '@/settings'
import { showToast } from '../feedback/toastAndMask'
import { copyText } from './clipboard'
import { PhoneShare } from './native'

export interface ShareRecord {
  provider: 'weixin' | 'qq'
  scene: string
  /** 0 for a link with a picture. */
  type: number
  title: string
  summary: string
  imageUrl: string
  href: string
}

/** Opens the phone's share sheet, which offers WeChat and QQ, too. A browser without one copies the link. */
const shareBySystem = async ({ title, summary, href }: ShareRecord): Promise<void> => {
  const { Share } = await import('./plugins')
  const { value: available } = await Share.canShare()
  if (available) {
    await Share.share({ title, text: summary, url: href })
    return
  }
  await copyText(href, { silent: true })
  showToast('链接已复制，去粘贴给好友吧')
}

/** Shares directly in WeChat or QQ if the app has the plugin for it. */
export const shareOut = async (record: ShareRecord): Promise<void> => {
  if (!Capacitor.isPluginAvailable('PhoneShare')) return shareBySystem(record)
  const appId = record.provider === 'weixin' ? settings.wechatAppId : settings.qqAppId
  await PhoneShare.share({ ...record, appId })
}

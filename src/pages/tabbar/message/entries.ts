import { helpArticle } from '@/project/pageLinks'
import { navigateTo, router } from '@/project/router'

export interface Entry {
  title: string
  subtitle?: string
  /** The number in the file name of its picture. */
  picture: number
  /** Which count of notices its badge shows. */
  badge?: 'order'
  notInSiteApp?: boolean
  open(): void
}

const help = (article: keyof typeof helpArticle) => () =>
  navigateTo(router.ZRProblemArticlePage, { type: helpArticle[article] })

export const topEntries: Entry[] = [
  { title: '平台公告', picture: 0, open: () => navigateTo(router.ZRNoticeSystemPage) },
  { title: '活动消息', picture: 1, open: () => navigateTo(router.ZRNoticeActivityPage) },
  { title: '官方客服', picture: 4, open: () => navigateTo(router.ZRCustomServicePage) },
]

export const listEntries: Entry[] = [
  { title: '教程中心', subtitle: 'APP教程使用手册', picture: 7, open: help('tutorials') },
  { title: '常见问题', subtitle: '针对一些常见问题进行快速解答。', picture: 11, open: help('questions') },
  { title: '退货指南', subtitle: '迅速熟悉平台代发退货相关流程与问题。', picture: 6, open: help('returns') },
  {
    title: '商务合作',
    subtitle: '诚邀档口入驻以及商业合作。',
    picture: 10,
    notInSiteApp: true,
    open: () => navigateTo(router.ZRContactUsPage),
  },
  {
    title: '站内消息',
    subtitle: '平台推送用户站内信消息。',
    picture: 8,
    open: () => navigateTo(router.ZRNoticeUserPage),
  },
  {
    title: '用户通知',
    subtitle: '订单商品缺货等异常以及档口下架等用户相关通知~',
    picture: 3,
    badge: 'order',
    open: () => navigateTo(router.ZRNoticeOrderPage),
  },
]

/*
 * Puts a few sample notices into one fixed page, built once when the module loads.
 */
import { webPage } from './page'

/**
 * Each row holds kind, title, text and place with time, in the order that `notice` destructures.
 */
const notices = [
  ['招聘', '女装档口招导购两名', '早班 6:00–14:00，底薪加提成，包午餐。', '广州 · 今天'],
  ['招租', '二楼电梯口档口转租', '12 平方米，带货架和装修，可立即进场。', '广州 · 今天'],
  ['招聘', '招打包发货员', '熟悉快递面单打印，按件计酬，可兼职。', '杭州 · 昨天'],
  ['招租', '市场旁仓库分租', '80 平方米，有货梯，快递每天上门揽收。', '杭州 · 3 天前'],
]

const notice = ([kind, title, text, place]: string[]) =>
  `<h2>【${kind}】${title}</h2><p>${text}</p><small>${place}</small>`

/** The market's page for jobs and for stalls to rent. */
export const boardPage = webPage(
  '招聘招租',
  `<small>这里是测试服务器，信息仅为示意。</small>${notices.map(notice).join('')}`,
)

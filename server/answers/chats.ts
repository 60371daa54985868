/*
 * Gives members a fixed list of chats, one for system notices and three for sites, kept as a part
 * of `state`.
 */
import { siteInfo } from '../data/sites'
import { ok } from '../reply'
import type { Group } from '../router'

const makeChats = () => [
  { id: 1, name: '系统通知', last_message: '欢迎使用' },
  { id: 2, name: '广州站客服', site_info: siteInfo('www') },
  { id: 3, name: '沙河站客服', site_info: siteInfo('sh') },
  { id: 4, name: '义乌站客服', site_info: siteInfo('yw') },
]

/** The list of chats with customer service. */
export const chats: Group = ({ member }) => {
  member('POST', 'kf/chatMessage/getChatList', ({ state }) => ok({ data: state.part(makeChats) }))
}

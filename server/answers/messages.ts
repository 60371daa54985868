import { messagesOf } from '../data/messages'
import { counted, ok } from '../reply'
import type { Group } from '../router'

export const messages: Group = ({ member }) => {
  member('GET', 'v1/message/getList', (call) =>
    counted(
      messagesOf(call).filter(({ msg_type }) => msg_type === call.number('msg_type')),
      call,
    ),
  )

  member('POST', 'v1/message/setRead', (call) => {
    const ids = call.list('msg_id').map(Number)
    for (const message of messagesOf(call)) if (ids.includes(message.id)) message.is_read = 1
    return ok()
  })
}

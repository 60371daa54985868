import { counter } from '../data/owner'
import { makeUploads } from '../data/uploads'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const nextId = counter(9000)

/** The image server: stores uploaded files and returns their addresses. */
export const pictures: Group = ({ member }) => {
  const save = (field: string) => (call: MemberCall) => call.state.part(makeUploads).save(call.file(field))
  const fileUpload = save('file_upload')

  member('POST', 'image:saveTmpImg', async (call) => ok({ image_url: (await fileUpload(call)).address }))
  member('POST', 'image:saveKfTmpFile', async (call) => ok({ file_path: (await fileUpload(call)).address }))
  member('POST', 'image:saveWaterImage', async (call) => ok({ img_path: (await fileUpload(call)).address }))
  member('POST', 'image:savePic', async (call) => ok({ img_path: (await fileUpload(call)).address }))

  // Adds a picture to the user's picture space: a file, or in `file_url` the address of an uploaded one.
  member('POST', 'image:userSpan/saveImage', async (call) => {
    const stored = call.text('file_url')
    if (stored) return ok({ id: nextId(call), image_url: stored })
    const { id, address } = await save('image')(call)
    return ok({ id, image_url: address })
  })

  member('POST', 'image:userSpan/addFolder', ({ state, text }) =>
    text('fol_name') ? ok({ id: nextId({ state }) }) : refuse('文件夹名称不能为空'),
  )
}

import type { OrderSource } from '../../src/project/records/orderConfig'
import { configRecord, orderConfigOf } from '../data/orderConfig'
import { manualSources, platformName } from '../data/platforms'
import { ok } from '../reply'
import type { Group } from '../router'

export const orderConfig: Group = ({ member }) => {
  member('GET', 'v1/user/getConfig', (call) => ok(configRecord(orderConfigOf(call))))

  // Missing fields keep their value. The default courier is read as `def_wp_id`, but saved as `def_kd_id`.
  member('POST', 'v1/user/saveConfig', (call) => {
    const config = orderConfigOf(call)
    const sent = { ...call.params, def_wp_id: call.params.def_kd_id }
    const known = Object.entries(sent).filter(
      ([name, value]) => Object.hasOwn(config, name) && value !== undefined,
    )
    Object.assign(config, Object.fromEntries(known))
    return ok()
  })

  member('GET', 'v1/getPtList', () =>
    ok(manualSources.map((paitai): OrderSource => ({ paitai, name: platformName(paitai) }))),
  )
}

import { config } from '@/common/config'
import { $api } from '@/project/api'
import type { Money } from '@/project/records/common'

/** Has the server make the Alipay payment that recharges the wallet. `route` is that of the page that pays. */
export function createRecharge(amount: Money, route: string) {
  const return_url = `${config.getProjectInfo().data.m_url}/${route}`
  return $api.utils.alipayRecharge({ amount, type: config.projectPlatform(), return_url })
}

import type { Services } from '../../foundation/services'
import type { PayingHost } from '../payingHost'

type Uses = Pick<Services, 'actions'>

/** Pays the order that a screen shows. `method`: `none` when nothing is left for a card. */
export async function pay({ actions }: Uses, host: PayingHost, method: 'none'): Promise<void> {
  const attempt = await host.begin()
  if (!attempt) return
  actions.record(`Purchase Attempt type ${host.orderType}`, { token: method })
  attempt.submit({ token: '' })
}

import type { Services } from '../../foundation/services'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Purchase } from '../purchase/purchase'

type Uses = Pick<Services, 'storage'>

/** A page on which an order may have been paid that the app hasn't sent: it was killed, or nobody heard in time. */
interface LeftPage {
  keys: PaymentKeys
  storeId?: number
  amount: number
  time: number
}

const KEY = 'leftPaymentPage'
const DAY = 86_400_000

export async function rememberPage({ storage }: Uses, what: Purchase, keys: PaymentKeys): Promise<void> {
  const { amount, store } = what
  const { reference, token } = keys
  const left: LeftPage = { keys: { reference, token }, storeId: store?.id, amount, time: Date.now() }
  await storage.setCustomData(KEY, left)
}

/** By which it is known whether the same lunch was paid already. */
export async function leftPage({ storage }: Uses, { amount, store }: Purchase): Promise<PaymentKeys | null> {
  const left = await storage.getCustomData<Partial<LeftPage>>(KEY).catch(() => null)
  const isSame = left?.storeId === store?.id && left?.amount === amount
  return isSame && left?.keys && Date.now() - (left.time ?? 0) < DAY ? left.keys : null
}

export const forgetLeftPage = ({ storage }: Uses): void => void storage.removeData(KEY)

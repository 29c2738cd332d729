import type { Services } from '../../foundation/services'
import type { Charging } from '../purchase/charges'
import { isOrder, type Purchase } from '../purchase/purchase'
import { mayPay } from './mayPay'
import { paymentLog } from './paymentLog'
import { release } from './showPage'
import { paidOutside, saveTransaction, toldBy } from './transaction'
import { untilTold } from './untilTold'

export type KitUses = Pick<
  Services,
  | 'accountBackend'
  | 'actions'
  | 'buildings'
  | 'build'
  | 'currency'
  | 'customer'
  | 'edition'
  | 'notices'
  | 'platform'
  | 'session'
  | 'texts'
  | 'topUps'
>

/** A provider whose plugin takes the money, after which the app places the order. */
export interface KitProvider {
  /** Names it in the log. */
  name: string
  /** Of its paths at the backend. */
  folder: string
  /** Null: the plugin can't be opened, and people know why. */
  prepare(use: KitUses, what: Purchase): Promise<PreparedKit | null>
}

interface PreparedKit {
  /** What the plugin is given. */
  request: object
  /** As the transaction has it. */
  amount: number
  open(): Promise<KitAnswer>
}

export interface KitAnswer {
  response: unknown
  /** In the provider's words. */
  status: string
  /** Of the payment. */
  reference?: string
  /** By which the backend knows that it is paid. Null: nobody has paid. */
  proof: object | null
  /** What people hear if nobody has; empty: they have closed it themselves. */
  words?: string
}

const FAILED = 'Something went wrong while processing payment'
/** So long, a plugin may say nothing until people can pay by other means. */
const PATIENCE = 300_000

export const kitCharging = ({ folder, name, ...provider }: KitProvider): Charging<KitUses> => ({
  charge: (use) => async (what) => {
    const { notices, texts } = use
    const log = paymentLog(use, name, isOrder(what.buys) ? what.buys.host.word : 'credit')
    const fail = (words = FAILED): null => {
      if (words) void notices.alert(words, texts.t('ERROR'))
      return null
    }
    log(`initialize${name}`)
    const prepared = mayPay(use, what) ? await provider.prepare(use, what) : null
    if (!prepared || what.life.ended) return null
    const silence = setTimeout(() => release(use, what), PATIENCE)
    const { proof, reference, response, status, words } = await prepared.open()
    clearTimeout(silence)
    log(`payment ${proof ? 'success' : 'over'}`)
    const save = () =>
      saveTransaction(use, folder, what, {
        transactionJson: { paymentRequest: prepared.request, paymentResponse: response },
        transactionId: reference,
        amount: prepared.amount,
        status,
      })
    if (!proof || !reference) {
      void save()
      return fail(words)
    }
    const isSaved = await untilTold(use, save)
    if (!isSaved) return isSaved === null ? null : fail()
    const verify = () =>
      toldBy(
        use.accountBackend.post<{ isVerified?: boolean }>(`/${folder}/verifyTransaction`, proof),
        (reply) => reply?.isVerified === true,
      )
    const isVerified = await untilTold(use, verify)
    log('verifyTransaction', !isVerified)
    if (!isVerified) return isVerified === null ? null : fail()
    return paidOutside(what, reference)
  },
})

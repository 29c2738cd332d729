import { AccountChanged } from '../../foundation/http/AccountChanged'
import { isRefusal } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { currencyOf, type Purchase } from '../purchase/purchase'
import { forgetPayment, leaveOpen, notePayment } from './notePayment'

/** A sum as the backend asks a provider for it. */
export const sumToPay = (what: Pick<Purchase, 'amount' | 'store'>) => ({
  amount: what.amount,
  currencyCode: currencyOf(what).toUpperCase(),
})

type Read<Reply, Usable> = (reply: Partial<Reply>) => Usable | false | null | undefined | ''

/** Words for people: an answer was of no use, or the question has failed. */
export type Refusals = string | { unusable: string; failed: string; title?: string }

/** Asks the backend for what a provider's page or kit needs. Null: it can't be had, and people were told so. */
export async function askProvider<Reply extends object, Usable>(
  use: Services,
  path: string,
  request: object,
  read: Read<Reply, Usable>,
  refusals: Refusals,
): Promise<Usable | null> {
  const { notices, texts } = use
  const { refusal, usable } = await ask(use, path, request, read)
  if (usable || refusal instanceof AccountChanged) return usable || null
  const { failed, title, unusable }: Exclude<Refusals, string> =
    typeof refusals === 'string' ? { failed: refusals, unusable: refusals } : refusals
  void notices.alert(texts.lookUp(refusal === undefined ? unusable : failed), texts.lookUp(title ?? 'ERROR'))
  return null
}

/** Has the backend charge a saved card. Null: it wasn't, or nobody can tell, and people know. */
export async function chargeCard<Reply extends object, Usable>(
  use: Services,
  what: Purchase,
  path: string,
  request: object,
  read: Read<Reply, Usable>,
  refused: string,
): Promise<Usable | null> {
  const { notices, texts } = use
  await notePayment(use, what)
  let isTaken = false
  const { refusal, usable } = await ask(use, path, request, (reply: Partial<Reply>) => {
    isTaken = 'success' in reply && reply.success === true
    return read(reply)
  })
  if (usable || refusal instanceof AccountChanged) return usable || null
  // Somebody who may have paid isn't told to try again.
  if (isTaken || (refusal !== undefined && !isRefusal(refusal))) leaveOpen(use, what)
  else {
    void notices.alert(texts.lookUp(refused), texts.t('ERROR'))
    await forgetPayment(use, what)
  }
  return null
}

/** Asks the backend. `refusal`: there is no answer that could be read. */
async function ask<Reply extends object, Usable>(
  { accountBackend }: Services,
  path: string,
  request: object,
  read: Read<Reply, Usable>,
): Promise<{ usable?: Usable | false | null | ''; refusal?: unknown }> {
  try {
    const reply = await accountBackend.post<Partial<Reply>>(path, request)
    return { usable: reply && read(reply) }
  } catch (refusal) {
    return { refusal: refusal ?? null }
  }
}

import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { currencyOf, type Purchase } from '../purchase/purchase'

type Uses = Pick<Services, 'accountBackend' | 'notices' | 'texts'>

/** A sum as the backend asks a provider for it. */
export const sumOf = (what: Pick<Purchase, 'amount' | 'store'>) => ({
  amount: what.amount,
  currencyCode: currencyOf(what).toUpperCase(),
})

/**
 * Asks the backend for what a provider's page or kit needs, or to charge a card. Null: it can't be had, and people were
 * told so in the words of `otherwise`. `charges`: this alone takes money.
 */
export async function askProvider<Reply extends object, Usable>(
  { accountBackend, notices, texts }: Uses,
  path: string,
  request: object,
  read: (reply: Partial<Reply>) => Usable | false | null | undefined | '',
  otherwise: string,
  charges = false,
): Promise<Usable | null> {
  const reply = await accountBackend
    .post<Partial<Reply>>(path, request)
    .catch((refusal: unknown) => (refusal instanceof NoAnswer ? refusal : null))
  const isLost = reply instanceof NoAnswer
  const usable = reply && !isLost && read(reply)
  if (usable) return usable
  // Nobody is told to try again who may have paid.
  if (isLost && charges)
    void notices.alert(texts.t('YOUR_CARD_MAY_HAVE_BEEN_CHARGED___'), texts.t('NO_ANSWER_YET'))
  else void notices.alert(otherwise, texts.t('ERROR'))
  return null
}

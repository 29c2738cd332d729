import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Attempt } from '../orderPayer'
import { hasNetwork } from '../purchase/hasNetwork'

/** Takes from the gift card what it is to pay, once. False: that failed, and people know. */
export async function redeemGiftCard(use: Services, attempt: Attempt): Promise<boolean> {
  const { notices, orderPayments, texts } = use
  const { bill, payer, redeem } = attempt
  if (!bill.giftCard?.amount || attempt.redeemed) return true
  if (!hasNetwork(use)) return false
  try {
    // The app may be killed before the answer comes, and nobody could tell later. The order forgets the note.
    if (redeem)
      await orderPayments.note({ amount: bill.giftCard.charge, store: payer.store, isGiftCard: true })
    attempt.redeemed = (await redeem?.(attempt)) ?? undefined
    if (attempt.redeemed) return true
    if (redeem) await orderPayments.forget(payer.store.id)
    // The card isn't known any more after a restart.
    else payer.useGiftCard(null)
    const message = texts.t('THERE_WAS_AN_ERROR_USING_YOUR_GIFT_CARD_FOR_THIS_PAYMENT')
    void notices.alert(capitalizeFirstLetter(message), texts.title('ERROR'))
  } catch (reason) {
    if (reason instanceof AccountChanged) return false
    // The card shows what is left on it when it is entered anew.
    payer.useGiftCard(null)
    void notices.alert(texts.t('YOUR_GIFT_CARD_MAY_HAVE_BEEN_CHARGED___'), texts.t('NO_ANSWER_YET'))
  }
  return false
}

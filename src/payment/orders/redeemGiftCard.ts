import { AccountChanged } from '../../foundation/http/accountChanged'
import { NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { Attempt } from '../payingHost'

/** Takes from the gift card what it is to pay, once. False: that failed, and people know. */
export async function redeemGiftCard(
  { notices, texts }: Pick<Services, 'notices' | 'texts'>,
  attempt: Attempt,
): Promise<boolean> {
  const { bill, host, redeem } = attempt
  if (!bill.giftCard?.amount || attempt.redeemed) return true
  try {
    attempt.redeemed = (await redeem?.(attempt)) ?? undefined
    if (attempt.redeemed) return true
    // After a restart, nobody knows the card any more.
    if (!redeem) host.useGiftCard(null)
  } catch (reason) {
    if (reason instanceof AccountChanged) return false
    // Entered anew, the card shows what is left on it.
    if (reason instanceof NoAnswer) {
      host.useGiftCard(null)
      void notices.alert(texts.t('YOUR_CARD_MAY_HAVE_BEEN_CHARGED___'), texts.t('NO_ANSWER_YET'))
      return false
    }
  }
  const message = capitalizeFirstLetter(texts.t('THERE_WAS_AN_ERROR_USING_YOUR_GIFT_CARD_FOR_THIS_PAYMENT'))
  void notices.alert(message, capitalizeFirstLetter(texts.t('ERROR')))
  return false
}

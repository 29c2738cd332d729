/*
 * Gets a gift card from the provider's frame, looks up its balance and hands the payer the card
 * together with a way to redeem it. One entry yields two keys, because the card is used twice: at
 * once for the balance, and later for the payment. The `redeem` closure keeps the second key, the
 * session and the frame's configuration in between, so people needn't enter the card again. The
 * amount isn't fixed here but read from the bill when `redeem` runs.
 */
import { isRefusal } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { OrderPayer, Redeem } from '../orderPayer'
import { askInFrame } from './askInFrame'
import { getFreedompayIframeConfigurationAddGiftCard } from './frameConfigurations'
import { filledIn } from './frameFields'
import type { FrameEnd, OpenedFrame } from './framePlan'
import { billedAt } from './savedCardFrame'

/** The least balance that stands for an unknown one. */
const NO_BALANCE = 100_000_000

interface GiftCard {
  balance: number
  redeem: Redeem
}

/** Asks for a gift card in the provider's frame, and puts it on the bill. It pays nothing before people say how much. */
export async function enterGiftCard(use: Services, payer: OrderPayer): Promise<void> {
  const { actions, build, currency, notices, texts } = use
  const { bill, blocked, life, store } = payer
  // A blocked payer gets no frame at all; the reason is only recorded.
  if (blocked) {
    actions.record('initialize Freedompay GiftCard blocked', blocked, true)
    return
  }
  const { GIFT_CARD_PRIVACY_URL, GIFT_CARD_TERMS_URL } = build.settings.hostedPages
  const card = await askInFrame<GiftCard>(use, life, {
    title: texts.t('ADD_GIFT_CARD'),
    waiting: texts.t('CHECKING_BALANCE'),
    path: 'loadIFrameContent',
    // `bill.due` is read when this runs, not when the plan is put together.
    async configure() {
      const { countryCode } = await billedAt(use, store)
      const amount = currency.unitsOf(bill.due, store.currency).toFixed(2)
      const configuration = getFreedompayIframeConfigurationAddGiftCard()
      return {
        ...filledIn(configuration, amount, { countryCode, currency: store.currency }, 'none'),
        storeId: store.id,
      }
    },
    unavailable: 'THERE_WAS_AN_ERROR_LOADING_GIFT_CARD',
    failure: 'THERE_WAS_AN_ERROR_USING_YOUR_GIFT_CARD_FOR_THIS_PAYMENT',
    keys: 2,
    // Both keys go on to `askBalance`, which needs them in the order in which the frame gave them.
    send: (keys, opened) => askBalance(use, store.id, keys, opened),
    openLink: (id) => notices.openLink(id === 'terms' ? GIFT_CARD_TERMS_URL : GIFT_CARD_PRIVACY_URL),
  })
  // Without a card the bill stays as it was. The amount starts at 0 and can change until `redeem`
  // reads it.
  if (card) payer.useGiftCard({ balance: card.balance, amount: 0 }, card.redeem)
}

/** The first key tells the balance, the second one pays. */
async function askBalance(
  { accountBackend }: Services,
  storeId: number,
  [paymentKeyBalanceInquiry, paymentKeyPartialAuth]: readonly string[],
  { configuration: configData, sessionKey }: OpenedFrame,
): Promise<FrameEnd<GiftCard>> {
  // Shared by both requests, so the redemption names the same session, store and balance key as
  // the inquiry.
  const known = { sessionKey, paymentKeyBalanceInquiry, storeId }
  const reply = await accountBackend
    .post<{ success?: boolean; balance?: number; message?: string }>(
      '/freedompay/retrieveGiftCardBalanceForEcom',
      known,
    )
    .catch(() => null)
  // A request that failed has become null above, so it ends here like an answer without success,
  // with the general message.
  if (!reply?.success)
    return { refusal: reply?.message || 'UNABLE_TO_RETRIEVE_GIFT_CARD_BALANCE', stays: true }
  // A missing or unreadable balance counts as 0, and the card is still accepted.
  const balance = Math.round(Number(reply.balance) || 0)
  // The limit itself is turned down too: 99,999,999 passes, 100,000,000 doesn't.
  if (balance >= NO_BALANCE) return { refusal: 'BALANCE_INQUIRY_IS_NOT_AVAILABLE', stays: true }
  const redeem: Redeem = async ({ bill, cart: cartData }) => {
    const sale = { configData, paymentKeyPartialAuth, cartData, isPartialPayment: true }
    const request = { ...known, ...sale, giftCardAmount: bill.giftCard?.amount ?? 0 }
    try {
      const path = '/freedompay/redeemGiftCard'
      const paid = await accountBackend.post<{ success?: boolean; transactionId?: string }>(path, request)
      // Success without a transaction id isn't enough. Such an answer is thrown to the `catch`
      // below, so answers and failed requests are sorted by the same test.
      if (paid?.success && paid.transactionId) return paid.transactionId
      throw paid
    } catch (refusal) {
      // Null stands for a clear refusal. Anything else, an empty answer included, is thrown on, as
      // it doesn't tell whether the card was charged.
      if (isRefusal(refusal)) return null
      throw refusal
    }
  }
  return { done: { balance, redeem } }
}

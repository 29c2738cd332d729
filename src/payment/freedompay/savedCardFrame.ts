import type { Services } from '../../foundation/services'
import { FREEDOMPAY_3DS_EXEMPTED_COUNTRIES } from '../../foundation/settings/payment'
import { billedIn, britain } from '../billing/billingCountries'
import { billingOf, cleanBilling, type BillingDetails } from '../billing/billingDetails'
import { getFreedompayIframeConfigurationCardCheckout } from './frameConfigurations'
import { filledIn, type Questions } from './frameFields'
import type { FramePlan } from './framePlan'

/** The sum that somebody pays with a saved card, and where. */
interface Sale {
  cardId: string
  store: { id: number; country?: string | null; currency?: string | null } | null
  /** Name of what is paid, as people read it. */
  name: string
  /** Amount in the lowest unit. */
  amount: number
  /** The amount as the provider writes it, such as `12.50`. */
  amountText: string
}

/** Whether the bank of a saved card may ask about a payment there. */
export const bankAsksAt = (store: { country?: string | null } | null): boolean =>
  !FREEDOMPAY_3DS_EXEMPTED_COUNTRIES.includes((store?.country || 'GB').toUpperCase())

export const CARD_FAILED = 'THERE_WAS_AN_ERROR_USING_YOUR_CARD'

/** The frame in which a saved card pays: the card's bank may ask there. Callers add what becomes of its key. */
export function savedCardFrame(
  use: Services,
  { amount, amountText, cardId, name, store }: Sale,
  questions: Questions,
): Omit<FramePlan<never>, 'send'> {
  const { currency, texts } = use
  const money = currency.format(amount, store?.currency || 'gbp')
  return {
    title: texts.t('YOUR_BANK_ASKS_YOU_TO_CONFIRM'),
    words: texts.t('_MONEY__FOR__NAME____', { money, name }),
    waiting: texts.t('THIS_CAN_TAKE_UP_TO_TEN_SECONDS'),
    storeId: store?.id,
    path: 'loadIFrameContentFor3DSCheckout',
    configure: async () => ({
      ...filledIn(
        getFreedompayIframeConfigurationCardCheckout(),
        amountText,
        await savedCardBilling(use, store),
        questions,
      ),
      ...(store && { storeId: store.id }),
      cardId,
    }),
    failure: CARD_FAILED,
    keys: 1,
    asksAgain: true,
  }
}

/** The country where cards are billed at a store, as far as anybody can tell. */
export async function billedAt({ freedompay }: Services, store: Sale['store']) {
  const home = { ...britain, currency: store?.currency || britain.currency }
  const countries = await freedompay.retrieveCountryInformation().catch(() => null)
  return countries ? billedIn(countries, store ? store.country || 'US' : 'GB', home) : home
}

/** Billing details of a saved card, for which nobody is asked. */
export const savedCardBilling = async (use: Services, store: Sale['store']): Promise<BillingDetails> =>
  cleanBilling(billingOf(use, await billedAt(use, store)))

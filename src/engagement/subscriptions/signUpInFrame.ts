import type { Services } from '../../foundation/services'
import { askInFrame } from '../../payment/freedompay/askInFrame'
import { getFreedompayIframeConfigurationCardCheckout } from '../../payment/freedompay/frameConfigurations'
import { filledIn } from '../../payment/freedompay/frameFields'
import { savedCardBilling, savedCardFrame } from '../../payment/freedompay/savedCardFrame'
import type { SubscriptionSignUpReply } from '../SubscriptionsService'
import type { PlanChoice } from './Membership'

export { bankAsksAt } from '../../payment/freedompay/savedCardFrame'

/** Joins in the provider's frame, where the bank can ask who pays. Null: people gave up, or know why it failed. */
export function signUpInFrame(
  use: Services,
  { cardId, life, plan, subscription }: PlanChoice,
): Promise<SubscriptionSignUpReply | null> {
  const { stores, subscriptions, texts } = use
  const { currency, id: subscriptionId, name } = subscription
  const store = stores.siteStore
  const amount = plan.costPerPayment
  const amountText = use.currency.unitsOf(amount, currency).toFixed(2)
  // No outlet sells subscriptions, so only the price counts.
  const sale = { amount, amountText, cardId, name, store: { id: 0, currency } }
  return askInFrame<SubscriptionSignUpReply>(use, life, {
    ...savedCardFrame(use, sale, 'some'),
    async configure() {
      const details = { ...(await savedCardBilling(use, store)), currency }
      return { ...filledIn(getFreedompayIframeConfigurationCardCheckout(), amountText, details), cardId }
    },
    failure: texts.t('THERE_WAS_AN_ERROR_SUBSCRIBING'),
    async send(keys, { configuration: configData, sessionKey }) {
      const reply = await subscriptions.signUpToSubscriptionWith3DS({
        configData,
        sessionKey,
        paymentKey: keys.at(-1),
        storeId: store?.id,
        cardId,
        subscriptionId,
        subscriptionPlanId: plan.id,
      })
      return reply.success && reply.requiresAction ? 'ask' : { done: reply }
    },
  })
}

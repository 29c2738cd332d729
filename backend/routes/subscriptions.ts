/*
 * Lists the plans of a building and lets customers join or leave them. Both sign-up routes go
 * through openPlan, which finds the plan and hands back its price, whether it is joined already,
 * and a function that joins it. Payment comes before joining: one route charges a saved card, the
 * other redeems a payment key from the card's frame. Memberships are kept on the customer.
 */
import { body, refuse, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'
import { nameOfCard } from './freedompay'

interface SignUp {
  subscriptionId: number
  subscriptionPlanId: number
  /** Id of a saved card. */
  token: string
  /** The card as its frame has named it, where the bank may ask. */
  cardId: string
  /**
   * Read only by the sign-up with 3DS, which redeems it at the card host; the plain sign-up pays
   * with token instead.
   */
  paymentKey: string
}

/** Plans that people join, and pay every month or year. */
const subscriptions: Family = (app, site) => {
  app.post('/subscriptions/list', async (c) => {
    const { buildingId = 0 } = await body<{ buildingId: number }>(c)
    return c.json(site.subscriptions[buildingId] ?? [])
  })

  // Creates the list on first use and stores it on the customer, so that what join pushes stays
  // with the account.
  const joinedBy = ({ customer }: Account) => (customer.customerSubscriptions ??= [])
  /** The plan that a request names, and the way into it. */
  const openPlan = (account: Account, { subscriptionId = 0, subscriptionPlanId }: Partial<SignUp>) => {
    // Offers are grouped by building, but a sign-up names no building, so all groups are searched.
    const offer = Object.values(site.subscriptions)
      .flat()
      .find(({ id }) => id === subscriptionId)
    const plan = offer?.subscriptionPlans.find(({ id }) => id === subscriptionPlanId)
    if (!offer || !plan) return refuse(404, 'There is no such plan')
    const next = new Date()
    next.setMonth(next.getMonth() + 1)
    return {
      isJoined: joinedBy(account).some((one) => one.subscriptionId === subscriptionId),
      payment: { amount: plan.costPerPayment, currency: offer.currency, what: offer.name },
      // Only prepared here: nothing is joined until a caller runs it or passes it on, which lets
      // both routes tie it to their payment.
      join: () =>
        void joinedBy(account).push({
          subscriptionId,
          subscriptionPlanId: plan.id,
          nextPaymentDate: next.getTime(),
        }),
    }
  }
  const joinedAlready = { success: false, message: 'You have joined this already' }

  app.post('/subscriptions/signUp', async (c) => {
    const [sent, account] = [await body<SignUp>(c), signedIn(c)]
    const { isJoined, join, payment } = openPlan(account, sent)
    if (isJoined) return c.json(joinedAlready)
    // The join function is handed to the provider instead of being called here. Of the reply,
    // successful is renamed to success and the rest goes to the app as it is.
    const { successful, ...reply } = site.cardProvider.charge(
      account,
      { token: String(sent.token), ...payment },
      join,
    )
    return c.json({ success: successful, ...reply })
  })
  app.post('/subscriptions/signUpWith3DS', async (c) => {
    const [sent, account] = [await body<SignUp>(c), signedIn(c)]
    const { isJoined, join, payment } = openPlan(account, sent)
    if (isJoined) return c.json(joinedAlready)
    const taken = site.cardHost.take(sent.paymentKey)
    // Without a card nothing is paid or joined yet. If the bank still wants a step from the
    // customer, requiresAction is present and success is true, so the app can carry on; otherwise
    // it is false.
    if (!('card' in taken)) return c.json({ success: 'requiresAction' in taken, ...taken })
    // The statement's entry is reserved under the card's name first, because take needs its id to
    // book the payment.
    const id = site.statement.reserve(nameOfCard(account, sent.cardId))
    site.statement.take(account, id, payment)
    join()
    return c.json({ success: true })
  })
  app.post('/subscriptions/cancelSubscription', async (c) => {
    const { subscriptionId } = await body<SignUp>(c)
    const { customer } = signedIn(c)
    // A customer without a list stays without one, and leaving a plan that was never joined is
    // answered with success too.
    customer.customerSubscriptions = customer.customerSubscriptions?.filter(
      (one) => one.subscriptionId !== subscriptionId,
    )
    return c.json({ success: true })
  })
}

export default subscriptions

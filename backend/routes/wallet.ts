/*
 * Answers the app's questions about saved cards, credit, badges and allowances, and changes them
 * on the account that `signedIn` gives for the request. Purchases pass `checkAmount` before
 * `charge`, which uses up a payment made on a provider's page or else turns to the card provider.
 * Ordinary credit takes two requests, one for the charge and one for the credit, while a badge's
 * credit comes with its charge through a callback.
 */
import type { Allowance } from '../../src/customer/allowance'
import type { AllowanceQuestion } from '../../src/customer/AllowanceService'
import type { CreditRenewal } from '../../src/customer/records'
import { body, refuse, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'
import type { CardPayment } from '../site/PlayedCards'
import { addCredit } from '../site/purses'

/** Saved cards, credit and allowances. */
const wallet: Family = (app, site) => {
  // The first store that serves the customer's building decides the currency; without one it is
  // 'gbp'.
  const currencyOf = ({ customer }: Account) =>
    site.stores.find(({ buildingIdList }) => buildingIdList.includes(customer.building))?.currency ?? 'gbp'

  /** Charges a card, but not again for what was paid on a provider's page. */
  const charge = (account: Account, payment: CardPayment, done?: () => void) => {
    // `spend` has three answers. Null means that the token names no hosted payment, so it goes to
    // the card provider. True means a reported payment that is now used up, so `done` runs at
    // once. False means that it was not reported yet or was already spent, so the same token can't
    // pay twice.
    const isPaid = site.hostedPayments.spend(payment.token)
    if (isPaid === null) return site.cardProvider.charge(account, payment, done)
    if (isPaid) done?.()
    return isPaid ? { successful: true } : { successful: false, message: 'This payment isn’t there' }
  }

  for (const provider of ['card', 'judopay', 'freedompay', 'nets', 'worldlineswiss'])
    app.get(`/${provider}/listPaymentMethods`, (c) => c.json(signedIn(c).cards[provider] ?? []))

  app.get('/customer/getDefaultPaymentMethod', (c) => c.json(signedIn(c).defaultPayment))
  app.post('/customer/updateDefaultPaymentMethod', async (c) => {
    const { paymentMethodId } = await body<{ paymentMethodId: string | number }>(c)
    // The id is kept as text, so 7 is stored as '7'.
    signedIn(c).defaultPayment = String(paymentMethodId ?? refuse(400, 'A payment method is needed'))
    return c.json({ success: true })
  })

  app.get('/customer/creditAmount', (c) => c.json({ creditAmount: signedIn(c).credit }))
  app.get('/customer/creditHistory', (c) => c.json({ creditEvents: signedIn(c).creditEvents }))
  /** Charges only: the credit comes with `addCreditAmount`. */
  app.post('/customer/buyCredit', async (c) => {
    const account = signedIn(c)
    const { creditAmount = 0, token = '' } = await body<TopUp>(c)
    const reply = checkAmount({ creditAmount })
    const payment = { token, amount: creditAmount, currency: currencyOf(account), what: 'Credit' }
    return c.json(reply.successful ? charge(account, payment) : reply)
  })
  app.post('/customer/addCreditAmount', async (c) => {
    const { creditAmount = 0 } = await body<TopUp>(c)
    const account = signedIn(c)
    const reply = checkAmount({ creditAmount })
    if (reply.successful) addCredit(account, creditAmount)
    return c.json(reply)
  })
  app.post('/customer/buyCustomerPaymentTenderCredit', async (c) => {
    const asked = await body<TopUp & { storePaymentTenderId: number }>(c)
    const { creditAmount = 0, storePaymentTenderId, token = '' } = asked
    const account = signedIn(c)
    const badge = account.badges.find((one) => one.storePaymentTenderId === storePaymentTenderId)
    if (!badge) return c.json({ successful: false, message: 'There is no such badge' })
    const reply = checkAmount({ creditAmount })
    // Handed over as a callback, so that the badge grows when the charge succeeds and not before.
    // With a card whose bank asks first, that is after the customer's confirmation.
    const credit = () => void (badge.amount += creditAmount)
    const payment = { token, amount: creditAmount, currency: currencyOf(account), what: badge.name }
    return c.json(reply.successful ? charge(account, payment, credit) : reply)
  })

  /** Judopay and Freedompay keep the settings for their own cards. */
  for (const keeper of ['customer', 'judopay', 'freedompay']) {
    // The paths of all three keepers read the same list, and 0 picks the renewal without a
    // provider of its own. If there is none, the value is undefined and JSON leaves the field out.
    app.get(`/${keeper}/creditRenewalStatus`, (c) =>
      c.json({ successful: true, creditRenewal: renewalsOf(signedIn(c), [0])[0] }),
    )
    app.post(`/${keeper}/updateCreditRenewal`, async (c) => {
      const {
        active = false,
        amount = 0,
        threshold = 0,
        token = '',
        paymentProviderId = 0,
      } = await body<CreditRenewal>(c)
      const account = signedIn(c)
      // Dropping the entry with the same provider id first makes a second update replace the first
      // one instead of standing beside it.
      const others = account.creditRenewals.filter((one) => one.paymentProviderId !== paymentProviderId)
      account.creditRenewals = [...others, { active, amount, threshold, token, paymentProviderId }]
      return c.json({ successful: true })
    })
  }
  app.get('/customer/paymentTenderRenewal', (c) => {
    // An empty query splits into one empty text, which `Number` would turn into 0, the id of the
    // general renewal. `filter(Boolean)` prevents that: '' gives no ids, and '3,5' gives 3 and 5.
    const providers = (c.req.query('paymentProviderIds') ?? '').split(',').filter(Boolean).map(Number)
    return c.json({ successful: true, creditRenewals: renewalsOf(signedIn(c), providers) })
  })
  app.get('/customer/getPaymentTendersGeneral', (c) => c.json({ success: true, wallet: signedIn(c).badges }))
  /** Badges that an outlet takes. */
  app.get('/customer/getPaymentTenders', (c) => {
    // A missing `storeId` becomes NaN, which equals no id, so the wallet comes back empty.
    const store = site.stores.find(({ id }) => id === Number(c.req.query('storeId')))
    const taken = (store?.linkedStorePaymentTenders ?? []).map(({ id }) => id)
    const accepted = signedIn(c).badges.filter(({ storePaymentTenderId }) =>
      taken.includes(storePaymentTenderId),
    )
    return c.json({ success: true, wallet: accepted })
  })

  app.post('/customer/listAllowances', (c) => c.json(signedIn(c).allowances))
  /** Allowances that may pay for the order. */
  app.post('/customer/employeeAllowance', async (c) => {
    const { tradeType = -1, couponCode = '', requestedCompletionTime } = await body<AllowanceQuestion>(c)
    const { allowances, vouchers } = signedIn(c)
    const voucher = vouchers[couponCode.trim().toUpperCase()]
    // A known code puts its voucher in front of the allowances. An unknown code offers nothing at
    // all, and no code offers the allowances alone.
    const offered = voucher ? [voucher, ...allowances] : couponCode ? [] : allowances
    // An allowance without trade types fits every order, and a question without a trade type (-1)
    // fits every allowance.
    const applies = (types: number[]) => types.length === 0 || tradeType < 0 || types.includes(tradeType)
    const hour = new Date(requestedCompletionTime ?? Date.now()).getHours()
    // The closing hour is excluded: from 11 to 14, an order for 13:59 passes and one for 14:00
    // doesn't. The hour is in the server's time zone.
    const isOpen = ({ openHour = 0, closeHour = 24 }: Allowance) => openHour <= hour && hour < closeHour
    return c.json(offered.filter((one) => applies(one.tradeTypes) && isOpen(one)))
  })
}

interface TopUp {
  creditAmount: number
  token: string
}

/**
 * Amounts are whole numbers above zero: 500 passes, while 0, -5 and 2.5 get the message, as does a
 * missing amount.
 */
const checkAmount = ({ creditAmount = 0 }: Partial<TopUp>) =>
  Number.isInteger(creditAmount) && creditAmount > 0
    ? { successful: true }
    : { successful: false, message: 'Please choose an amount' }

const renewalsOf = (account: Account, providers: number[]) =>
  account.creditRenewals.filter(({ paymentProviderId = 0 }) => providers.includes(paymentProviderId))

export default wallet

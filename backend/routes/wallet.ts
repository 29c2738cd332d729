import type { CreditRenewal } from '../../src/customer/records'
import { body, refuse, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'

/** Saved cards, credit and allowances. */
const wallet: Family = (app, site) => {
  for (const provider of ['card', 'judopay', 'freedompay', 'nets', 'worldlineswiss'])
    app.get(`/${provider}/listPaymentMethods`, (c) => c.json(signedIn(c).cards[provider] ?? []))

  app.get('/customer/getDefaultPaymentMethod', (c) => c.json(signedIn(c).defaultPayment))
  app.post('/customer/updateDefaultPaymentMethod', async (c) => {
    const { paymentMethodId } = await body<{ paymentMethodId: string | number }>(c)
    signedIn(c).defaultPayment = String(paymentMethodId ?? refuse(400, 'A payment method is needed'))
    return c.json({ success: true })
  })

  app.get('/customer/creditAmount', (c) => c.json({ creditAmount: signedIn(c).credit }))
  app.get('/customer/creditHistory', (c) => c.json({ creditEvents: signedIn(c).creditEvents }))
  for (const purchase of ['addCreditAmount', 'buyCredit', 'buyCustomerPaymentTenderCredit'])
    app.post(`/customer/${purchase}`, async (c) => {
      const { creditAmount } = await body<{ creditAmount: number }>(c)
      return c.json(topUp(signedIn(c), Number(creditAmount)))
    })

  app.get('/customer/creditRenewalStatus', (c) =>
    c.json({ successful: true, creditRenewal: renewalsOf(signedIn(c), [0])[0] }),
  )
  app.get('/customer/paymentTenderRenewal', (c) => {
    const providers = (c.req.query('paymentProviderIds') ?? '').split(',').filter(Boolean).map(Number)
    return c.json({ successful: true, creditRenewals: renewalsOf(signedIn(c), providers) })
  })
  app.post('/customer/updateCreditRenewal', async (c) => {
    const {
      active = false,
      amount = 0,
      threshold = 0,
      token = '',
      paymentProviderId = 0,
    } = await body<CreditRenewal>(c)
    const account = signedIn(c)
    const others = account.creditRenewals.filter((one) => one.paymentProviderId !== paymentProviderId)
    account.creditRenewals = [...others, { active, amount, threshold, token, paymentProviderId }]
    return c.json({ successful: true })
  })

  app.get('/customer/getPaymentTendersGeneral', (c) => c.json({ success: true, wallet: signedIn(c).badges }))
  /** Those that an outlet takes. */
  app.get('/customer/getPaymentTenders', (c) => {
    const store = site.stores.find(({ id }) => id === Number(c.req.query('storeId')))
    const taken = (store?.linkedStorePaymentTenders ?? []).map(({ id }) => id)
    const accepted = signedIn(c).badges.filter(({ storePaymentTenderId }) =>
      taken.includes(storePaymentTenderId),
    )
    return c.json({ success: true, wallet: accepted })
  })

  app.post('/customer/listAllowances', (c) => c.json(signedIn(c).allowances))
  /** Those that may pay for the order that is asked about. */
  app.post('/customer/employeeAllowance', async (c) => {
    const { tradeType = -1, couponCode = '' } = await body<{ tradeType: number; couponCode: string }>(c)
    const { allowances, vouchers } = signedIn(c)
    const voucher = vouchers[couponCode.trim().toUpperCase()]
    const offered = voucher ? [voucher, ...allowances] : couponCode ? [] : allowances
    const applies = (types: number[]) => types.length === 0 || tradeType < 0 || types.includes(tradeType)
    return c.json(offered.filter(({ tradeTypes }) => applies(tradeTypes)))
  })
}

function topUp(account: Account, amount: number) {
  if (!Number.isInteger(amount) || amount <= 0)
    return { successful: false, message: 'Please choose an amount' }
  account.credit += amount
  account.creditEvents.unshift({ timestampOfEvent: Date.now(), amount })
  return { successful: true }
}

const renewalsOf = (account: Account, providers: number[]) =>
  account.creditRenewals.filter(({ paymentProviderId = 0 }) => providers.includes(paymentProviderId))

export default wallet

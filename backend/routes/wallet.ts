import { body, refuse, signedIn, type Family } from '../family'

/** Saved cards, credit and allowances: nobody has a card yet. */
const wallet: Family = (app) => {
  for (const provider of ['card', 'judopay', 'freedompay', 'nets', 'worldlineswiss'])
    app.get(`/${provider}/listPaymentMethods`, (c) => {
      signedIn(c)
      return c.json([])
    })

  app.get('/customer/getDefaultPaymentMethod', (c) => c.json(signedIn(c).defaultPayment))
  app.post('/customer/updateDefaultPaymentMethod', async (c) => {
    const { paymentMethodId } = await body<{ paymentMethodId: string | number }>(c)
    signedIn(c).defaultPayment = String(paymentMethodId ?? refuse(400, 'A payment method is needed'))
    return c.json({ success: true })
  })

  app.get('/customer/creditAmount', (c) => c.json({ creditAmount: signedIn(c).credit }))
  app.get('/customer/creditHistory', (c) => c.json({ creditEvents: [] }))
  app.get('/customer/getTesselWalletsGeneral', (c) => c.json({ success: false }))
  app.post('/customer/listAllowances', (c) => c.json([]))
  app.post('/customer/employeeAllowance', (c) => c.json([]))
}

export default wallet

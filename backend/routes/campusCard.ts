import { body, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'
import { wordedWallet, type CampusWallet } from '../site/wallets'

const issuer = {
  id: 1,
  name: 'Campus card office',
  authType: 'manual',
  usernameText: 'Card number',
  passwordText: 'PIN',
}

/** The campus card, paying through the payroll, and the badge in the phone's wallet. */
const campusCard: Family = (app, site) => {
  /** Whoever issues the cards that the customer's site accepts. */
  app.get('/building/listRelevantTesselAccounts', (c) => {
    const { building } = signedIn(c).customer
    const takesCards = site.stores.some(
      ({ buildingId, linkedTesselTenders }) => buildingId === building && linkedTesselTenders?.length,
    )
    return c.json(takesCards ? [issuer] : [])
  })
  app.get('/customer/getTesselWalletsGeneral', (c) => c.json(walletsOf(signedIn(c))))
  /** Those that an outlet takes. */
  app.post('/customer/getTesselWallets', async (c) => {
    const { storeId } = await body<{ storeId: number }>(c)
    const taken = site.stores.find(({ id }) => id === Number(storeId))?.linkedTesselTenders ?? []
    return c.json(walletsOf(signedIn(c), ({ databaseId }) => taken.some(({ id }) => id === databaseId)))
  })
  /** Empty without a linked card: then there is no code to show. */
  app.get('/customer/fetchTesselToken', (c) =>
    c.json(signedIn(c).customer.tesselRealId ? crypto.randomUUID() : ''),
  )
  app.get('/tessel/displayPaymentOption', (c) =>
    c.json({ success: Boolean(signedIn(c).customer.tesselRealId) }),
  )
  app.post('/tessel/getQr', (c) => {
    const card = signedIn(c).customer.tesselRealId
    return c.json(
      card ? { success: true, qrData: card } : { success: false, message: 'No campus card is linked' },
    )
  })
  app.get('/trade/tradesForTesselId', (c) => {
    signedIn(c)
    return c.json([])
  })

  app.post('/customer/updateTesselRealId', async (c) => {
    const { tesselRealId = '' } = await body<{ tesselRealId: string }>(c)
    const { customer } = signedIn(c)
    const unlinked = customer.tesselRealId ? `DELETE*${customer.tesselRealId}` : ''
    Object.assign(customer, { tesselRealId, rawTesselRealId: tesselRealId || unlinked })
    return c.json({ success: true })
  })
  /** Any password but `wrong` opens an account. */
  app.post('/customer/authenticateTesselAccount', async (c) => {
    const { username, email, password } = await body<Record<'username' | 'email' | 'password', string>>(c)
    const { customer } = signedIn(c)
    if (!(username || email) || password === 'wrong')
      return c.json({ success: false, errorTitle: 'Not linked', errorMessage: 'No such account' })
    const tesselRealId = `TESSEL-${customer.id}`
    Object.assign(customer, { tesselRealId, rawTesselRealId: tesselRealId })
    return c.json({ success: true })
  })
  app.post('/customer/sendAltVerificationEmail', async (c) => {
    const { email = '' } = await body<{ email: string }>(c)
    signedIn(c)
    site.codes.send(email)
    return c.json({ success: true })
  })
  app.post('/customer/verifyAltEmail', async (c) => {
    const { email, verificationCode } = await body<{ email: string; verificationCode: string }>(c)
    const { customer } = signedIn(c)
    if (!site.codes.accept(email, verificationCode)) return c.json({ success: false })
    const tesselRealId = `TESSEL-${customer.id}`
    Object.assign(customer, { tesselRealId, rawTesselRealId: tesselRealId })
    return c.json({ success: true, tesselRealId })
  })

  /** Nobody here is paid through the payroll programme. */
  app.get('/tessel/orlaCheck', (c) => c.json({ success: true, isOrlaEnabled: false }))
  app.get('/tessel/checkAndLinkOrla', (c) => c.json({ success: false }))
  app.get('/tessel/registerEmployee', (c) => c.json({ success: false }))
  app.post('/customer/badgeAppleWalletPass', (c) =>
    c.json({ success: false, message: 'This site has no badges for the phone’s wallet' }),
  )
}

function walletsOf({ wallets }: Account, isTaken: (wallet: CampusWallet) => boolean = () => true) {
  const wallet = wallets.filter(isTaken).map(wordedWallet)
  return wallet.length ? { success: true, wallet } : { success: false }
}

export default campusCard

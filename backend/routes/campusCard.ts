/*
 * Links a campus card to an account and shows what its purses hold and have paid.
 * `customer.tesselRealId` is the state that matters: while it is empty, purses are hidden and
 * there is no code to show. A card id sent directly, an issuer's login, a mailed code and the
 * payroll all end in the same link function, which also gives an account its first purse. The
 * purses stay with the account when the card is unlinked.
 */
import { body, signedIn, type Family } from '../family'
import type { Account } from '../site/accounts'
import { issuersAt } from '../site/issuers'
import type { Site } from '../site/site'
import { wordedPurse, type CampusPurse, type PursePurchase } from '../site/purses'

/**
 * Id of the building whose customers can pay through the payroll; both payroll routes compare the
 * current building with it.
 */
const PAYROLL_SITE = 4

/** The campus card, paying through the payroll, and the badge in the phone's wallet. */
const campusCard: Family = (app, site) => {
  /** Issuers whose cards the customer's site accepts. */
  app.get('/building/listRelevantTesselAccounts', (c) => {
    // The address is built from the request's own origin, so the issuers' pages are reached at the
    // host that the app is already using.
    const pages = `${new URL(c.req.url).origin}/partner/pages/issuers`
    return c.json(issuersAt(signedIn(c).customer.building, pages))
  })
  app.get('/customer/getTesselWalletsGeneral', (c) => c.json(pursesOf(signedIn(c))))
  /** Purses that an outlet takes. */
  app.post('/customer/getTesselWallets', async (c) => {
    const { storeId } = await body<{ storeId: number }>(c)
    // An unknown outlet, or one without tenders, takes no purse, and the answer is then `success:
    // false`.
    const taken = site.stores.find(({ id }) => id === Number(storeId))?.linkedTesselTenders ?? []
    return c.json(pursesOf(signedIn(c), ({ databaseId }) => taken.some(({ id }) => id === databaseId)))
  })
  /** Token for the card's code; empty without a linked card: then there is no code to show. */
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
  /** Orders that a purse has paid. */
  app.get('/trade/tradesForTesselId', (c) => {
    const account = signedIn(c)
    // The purse is asked for by its tender id, while purchasesOf matches payments by its database
    // id. link gives both the same value.
    const purse = account.purses.find(({ tenderId }) => tenderId === Number(c.req.query('tenderId')))
    return c.json(purse ? purchasesOf(site, account, purse) : [])
  })

  app.post('/customer/updateTesselRealId', async (c) => {
    const { tesselRealId = '' } = await body<{ tesselRealId: string }>(c)
    const account = signedIn(c)
    const { customer } = account
    // A card id links the card, and an empty one unlinks it. Unlinking keeps the former id in
    // `rawTesselRealId` behind a mark: `TESSEL-7` becomes `DELETE*TESSEL-7`. If no card is linked,
    // an empty id changes nothing, so an earlier mark isn't overwritten.
    if (tesselRealId) link(site, account, tesselRealId)
    else if (customer.tesselRealId)
      Object.assign(customer, { tesselRealId, rawTesselRealId: `DELETE*${customer.tesselRealId}` })
    return c.json({ success: true })
  })
  /** Links an account. Any password but `wrong` opens it, and so does what an issuer's page has handed over. */
  app.post('/customer/authenticateTesselAccount', async (c) => {
    const { username, password, token } = await body<Record<'username' | 'password' | 'token', string>>(c)
    const account = signedIn(c)
    // A token, when sent, decides alone; username and password are then not looked at.
    const isProved = token ? site.issuerTokens.accept(token) : username && password !== 'wrong'
    if (!isProved)
      return c.json({ success: false, errorTitle: 'Not linked', errorMessage: 'No such account' })
    // The card id is made from the customer's id, so linking again gives the same card.
    link(site, account, `TESSEL-${account.customer.id}`)
    return c.json({ success: true })
  })
  app.post('/customer/sendAltVerificationEmail', async (c) => {
    const { email = '' } = await body<{ email: string }>(c)
    signedIn(c)
    site.mailedCodes.send(email)
    return c.json({ success: true })
  })
  app.post('/customer/verifyAltEmail', async (c) => {
    const { email, verificationCode } = await body<{ email: string; verificationCode: string }>(c)
    const account = signedIn(c)
    // The code is checked against the address it was mailed to, so the phone has to send both.
    if (!site.mailedCodes.accept(email, verificationCode))
      return c.json({ success: false, message: 'This code is wrong or has been used' })
    const tesselRealId = `TESSEL-${account.customer.id}`
    link(site, account, tesselRealId)
    return c.json({ success: true, tesselRealId })
  })

  /** Longshore alone takes what its people eat off their pay. */
  app.get('/tessel/orlaCheck', (c) =>
    c.json({ success: true, isOrlaEnabled: signedIn(c).customer.building === PAYROLL_SITE }),
  )
  app.get('/tessel/checkAndLinkOrla', (c) => c.json({ success: false }))
  app.get('/tessel/registerEmployee', (c) => {
    const account = signedIn(c)
    // It takes both the right building and an employee identifier. The `!!` turns the identifier
    // into a boolean, so the answer holds true or false and not the identifier itself.
    const success = account.customer.building === PAYROLL_SITE && !!account.customer.employeeIdentifier
    if (success) link(site, account, `PAYROLL-${account.customer.id}`)
    return c.json({ success })
  })
}

/** Links a card. The first one comes with something on it. */
function link({ stores }: Site, account: Account, tesselRealId: string): void {
  const { customer, purses } = account
  // Both ids are written, which also replaces the mark that an earlier unlinking has left.
  Object.assign(customer, { tesselRealId, rawTesselRealId: tesselRealId })
  const outlets = stores.filter(({ buildingId }) => buildingId === customer.building)
  // Takes the first tender that any outlet of the current building accepts. If there is none, the
  // card is linked all the same, but without a purse.
  const [tender] = outlets.flatMap(({ linkedTesselTenders }) => linkedTesselTenders ?? [])
  // Only an account without purses gets one, so unlinking and linking again doesn't refill the
  // balance.
  if (tender && !purses.length)
    purses.push({
      databaseId: tender.id,
      tenderId: tender.id,
      name: tender.name ?? 'Purse',
      tenderType: 2,
      balance: 1000,
    })
}

function pursesOf({ customer, purses }: Account, isTaken: (purse: CampusPurse) => boolean = () => true) {
  // Purses of an unlinked card are left out here, not deleted, and appear again once a card is
  // linked.
  const wallet = customer.tesselRealId ? purses.filter(isTaken).map(wordedPurse) : []
  // An empty wallet is answered with `success: false` and no `wallet` field, whether the card is
  // missing or no purse fits.
  return wallet.length ? { success: true, wallet } : { success: false }
}

function purchasesOf({ stores, trades }: Site, { customer }: Account, purse: CampusPurse): PursePurchase[] {
  const paid = trades.of(customer.id).flatMap(({ id, payment = [], requestedCompletionTime, storeId }) => {
    // Payments hold the payer's id as text, so the purse's number is turned into a string;
    // comparing them directly would match nothing.
    const share = payment.find(
      ({ by, id: payer }) => by === 'campusCard' && payer === String(purse.databaseId),
    )
    const storeName = stores.find((store) => store.id === storeId)?.name ?? ''
    // Only the purse's share is listed: an order of 900 with 400 from the purse shows 400. Orders
    // without a share from it are dropped.
    return share
      ? [{ requestedCompletionTime, tradeId: id, storeName, amount: share.amount, refundAmount: 0 }]
      : []
  })
  // The purse's own purchases follow the orders; the two are not sorted together by time.
  return [...paid, ...(purse.purchases ?? [])]
}

export default campusCard

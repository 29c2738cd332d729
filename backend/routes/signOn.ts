/*
 * Leads people to their company's identity page, or starts a session for the email address that a
 * phone's account brings. For companies, the app first asks which kind of sign-on applies and gets
 * the address to open; with a code verifier it also has its state kept here. The three phone
 * routes differ only in how the request is wrapped and share signInAs.
 */
import { body, refuse, type Family } from '../family'
import type { Site } from '../site/site'

/** Signs people on through their company, or through the account of their phone. */
const signOn: Family = (app, site) => {
  app.get('/sso/getBuildingSso', (c) => {
    return c.json({ providers: site.signOn.providers[Number(c.req.query('buildingId'))] ?? [] })
  })

  app.post('/sso/getSsoInformation', async (c) => {
    const { apiKey, name } = await body<{ apiKey: string | null; name: string | null }>(c)
    const company =
      site.signOn.companyOf(apiKey, name) ?? refuse(404, 'Your company has no single sign-on here yet')
    // The identity page is built on the origin that the app runs on, with a fixed one for requests
    // that lack the header.
    const origin = c.req.header('Origin') ?? 'https://site.test'
    const page = `${origin}/partner/identity/${company}/authorize`
    const ssoType = site.signOn.kindOf(company)
    // OpenID Connect gets one finished address. Every other kind is answered as SAML, where the
    // app receives the address and the request separately.
    if (ssoType === 'oidc')
      return c.json({ ssoType, oidcRequest: `${page}?client_id=site-dining&response_type=code&scope=openid` })
    const request = crypto.randomUUID()
    // Spread into the answer for managed phones only; for other companies the condition is false,
    // and spreading false adds nothing.
    const onlyManaged = {
      handleConditionalAccess: true,
      clientId: 'site-dining',
      tenantId: company,
    }
    return c.json({
      ssoType: 'saml',
      idpUrl: `${page}?SAMLRequest=`,
      samlRequest: request,
      requestIdentifier: request,
      ...(ssoType === 'managedPhones' && onlyManaged),
    })
  })

  app.post('/sso/savePkceStateVerifier', async (c) => {
    const { state, codeVerifier } = await body<{ state: string; codeVerifier: string }>(c)
    if (!state || !codeVerifier) return c.json({ success: false })
    site.signOn.keepProof(state, codeVerifier)
    return c.json({ success: true })
  })

  app.post('/sso/signInWithAppleAuth', async (c) => c.json(signInAs(site, (await body(c)) as PhoneSignIn)))
  app.post('/sso/signInWithGoogleAuth', async (c) => c.json(signInAs(site, (await body(c)) as PhoneSignIn)))
  app.post('/sso/signInWithMicrosoftOAuthMobile', async (c) => {
    // Microsoft's request nests the account one level deeper. Without it the email is undefined,
    // no username matches, and the answer is 'False'.
    const { account = {} } = await body<{ account: PhoneSignIn }>(c)
    return c.json(signInAs(site, account))
  })
}

interface PhoneSignIn {
  email?: string
}

function signInAs(site: Site, { email }: PhoneSignIn) {
  const account = site.accounts.find(({ username }) => username === email)
  // Success is told as the text 'True' or 'False', not as a boolean; the text 'False' would count
  // as true in a plain condition.
  if (!account) return { success: 'False' }
  return { success: 'True', authToken: site.sessions.start(account.customer.id) }
}

export default signOn

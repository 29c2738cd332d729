/*
 * Turns a code into credit on the signed-in account. The code is first looked for among other
 * people's referral codes, then among the site's own, and each refusal is an ordinary answer with
 * a title and a message.
 */
import { body, refuse, signedIn, type Family } from '../family'
import { creditEvent } from '../site/purses'

const answer = (title: string, message: string) => ({ response: { title, message } })

/** Codes that bring credit: those of colleagues, and those that the site has sent. */
const redeem: Family = (app, site) => {
  app.post('/redeem/redeemReferral', async (c) => {
    const account = signedIn(c)
    const { code = '' } = await body<{ code: string }>(c)
    const wanted = code.trim().toUpperCase()
    const colleague = site.accounts.some(
      (other) => other !== account && other.customer.referralCode === wanted,
    )
    // Credit is counted in pence, so a colleague's code brings £2.00. A worth of 0 marks an
    // expired code, which is why undefined is tested separately below.
    const worth = colleague ? 200 : site.redeemCodes[wanted]
    if (worth === undefined) return c.json(answer('Unknown code', 'We don’t know this code.'))
    if (!worth) return c.json(answer('Too late', 'This code has expired.'))
    // Customer and code together form the key, so one code serves many customers but each of them
    // once.
    const use = `${account.customer.id} ${wanted}`
    if (site.redeemed.has(use)) return c.json(answer('Already used', 'You have used this code before.'))
    site.redeemed.add(use)
    account.credit += worth
    account.creditEvents.push(creditEvent('REDEEM', worth))
    return c.json(answer('Thank you', `£${(worth / 100).toFixed(2)} of credit are yours.`))
  })
  app.post('/redeem', (c) => refuse(404, `Nobody redeems anything here, ${signedIn(c).username}`))
}

export default redeem

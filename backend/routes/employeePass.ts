import { html } from 'hono/html'
import { refuse, signedIn, type Family } from '../family'
import { page } from '../page'

/** Badges for the wallet of a phone. A browser can only look at them. */
const employeePass: Family = (app) => {
  const passes = new Map<string, { name: string; badge: string }>()

  app.post('/customer/badgeAppleWalletPass', (c) => {
    const { employeeIdentifier: badge, firstName, lastName } = signedIn(c).customer
    if (!badge) return c.json({ success: false, message: 'You have no badge here' })
    const id = crypto.randomUUID()
    passes.set(id, { name: `${firstName} ${lastName}`, badge })
    return c.json({ success: true, passUrl: `${new URL(c.req.url).origin}/partner/pages/passes/${id}` })
  })
  app.get('/pages/passes/:id', (c) => {
    const { badge, name } = passes.get(c.req.param('id')) ?? refuse(404, 'There is no such pass')
    return c.html(
      page(
        'Badge',
        html`<h1>${name}</h1>
          <p>Employee ${badge}</p>`,
      ),
    )
  })
}

export default employeePass

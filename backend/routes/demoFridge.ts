import { html } from 'hono/html'
import type { Family } from '../family'
import { page } from '../page'
import { shutFridge } from './fridge'

const steps = { hold: 'holds the money', unlock: 'opens the door', receipt: 'tells what was taken' } as const
const mishaps = { refused: 'refuses', silent: 'says nothing' } as const

/** The vending fridge on the fourth floor, for people who stand before it. */
const demoFridge: Family = (app, site) => {
  const { fridge } = site
  const dishes = () =>
    site.menus
      .get(fridge.storeId)!
      .menu.flatMap(({ menuSubcategories }) => menuSubcategories.flatMap(({ menuItems }) => menuItems))

  app.get('/_demo/fridge', (c) => {
    const visit = fridge.open
    const taken = visit?.taken.length ?? 0
    return c.html(
      page(
        'Fridge',
        html`<h1>The fridge on the fourth floor</h1>
          <img src="code?of=${fridge.code}" alt="" width="180" height="180" />
          <p>${fridge.code}</p>
          <p>
            ${visit ? `${visit.account.customer.firstName} has opened it and taken ${taken}` : 'It is shut.'}
          </p>
          <form method="post">
            ${
              visit &&
              html`${dishes().map(
                  ({ menuItemLevels: [level], name }) =>
                    html`<button name="take" value="${level!.id}">Take ${name}</button>`,
                )}<button name="shut" value="1">Shut the door</button>`
            }
            ${Object.entries(steps).map(([step, what]) =>
              Object.entries(mishaps).map(
                ([mishap, how]) =>
                  html`<button name="${step}" value="${mishap}">
                    Next time, who ${what}
                    ${how}${fridge.mishaps.get(step as keyof typeof steps) === mishap ? ' ✓' : ''}
                  </button>`,
              ),
            )}
          </form>`,
      ),
    )
  })
  app.post('/_demo/fridge', async (c) => {
    const sent = await c.req.parseBody()
    const { open } = fridge
    if (open && sent.take) open.taken.push(Number(sent.take))
    if (open && sent.shut) shutFridge(site, open)
    for (const step of Object.keys(steps) as (keyof typeof steps)[])
      if (sent[step]) fridge.mishaps.set(step, sent[step] as keyof typeof mishaps)
    return c.redirect('fridge')
  })
}

export default demoFridge

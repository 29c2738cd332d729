import { html } from 'hono/html'
import { ORDER_STYLE } from '../../src/catalogue/records/orderTypes'
import { refuse, type Family } from '../family'
import { placeOrder } from '../orders/placeOrder'
import { nextSteps } from '../orders/steps'
import { page } from '../page'
import { itemNamed, usualChoices } from '../site/offers'
import { addPastYear, hasPastYear } from '../orders/pastYear'
import { orderKinds } from '../site/orderKinds'

const MAYA = 101

/** A kitchen, its couriers and its bank at the press of a button. */
const demoOrders: Family = (app, site) => {
  const accountOf = (id: number) =>
    site.accounts.find(({ customer }) => customer.id === id) ?? refuse(404, 'There is no such customer')

  const newestOf = (id: number) => site.trades.of(id)[0]?.id ?? 0
  /** Everybody who has ordered; first whoever did so last. */
  const customers = () =>
    site.accounts
      .map(({ customer }) => customer)
      .filter(({ id }) => newestOf(id))
      .toSorted((a, b) => newestOf(b.id) - newestOf(a.id))

  app.get('/_demo/orders', (c) => {
    const of = Number(c.req.query('of') ?? customers()[0]?.id ?? MAYA)
    const { customer } = accountOf(of)
    const others = customers().filter(({ id }) => id !== of)
    return c.html(
      page(
        'Orders',
        html`<h1>Orders of ${customer.firstName}</h1>
          ${site.trades.of(of).map(
            (order) =>
              html`<form method="post" action="orders?of=${of}&order=${order.id}">
                <strong>#${order.id}</strong>
                ${order.tradeItems.map(({ description }) => html`<small>${description}</small>`)}
                ${nextSteps(order).map(({ text }) => html`<button name="step" value="${text}">${text}</button>`)}
              </form>`,
          )}
          ${others.map(({ firstName, id }) => html`<a href="orders?of=${id}">Orders of ${firstName}</a>`)}
          <h1>Place another one</h1>
          <form method="post" action="orders?of=${of}">
            ${Object.entries(orderKinds).map(
              ([kind, { text }]) => html`<button name="kind" value="${kind}">${text}</button>`,
            )}
          </form>
          ${
            hasPastYear(site)
              ? ''
              : html`<h1>What Maya had before</h1>
                  <form method="post" action="orders?of=${MAYA}">
                    <button name="year" value="past">A year of orders</button>
                  </form>`
          }`,
      ),
    )
  })

  app.post('/_demo/orders', async (c) => {
    const { of, order: id } = c.req.query()
    const { kind, step, year } = await c.req.parseBody()
    if (year) addPastYear(site)
    else if (typeof kind === 'string') place(Number(of), kind)
    else {
      const order = site.trades.of(Number(of)).find((one) => one.id === Number(id))
      const wanted = order && nextSteps(order).find(({ text }) => text === step)
      if (wanted) site.trades.change(order.id, wanted.changes(order, accountOf(Number(of)), site))
    }
    return c.redirect(`orders?of=${of}`)
  })

  function place(customerId: number, name: string): void {
    const kind = orderKinds[name] ?? refuse(404, 'There is no such order')
    const cart = kind.dishes.map(([dishName, quantity, weightInGrams = 0]) => {
      const dish = itemNamed(site.menus, kind.storeId, dishName)
      return {
        menuItemLevelId: dish.menuItemLevels[0]!.id,
        quantity,
        weightInGrams,
        modifierObjects: usualChoices(dish).map((modifierId) => ({ modifierId, quantity: 1 })),
      }
    })
    const request = { storeId: kind.storeId, style: ORDER_STYLE.takeaway, cart, token: 'demonstration' }
    const reply = placeOrder(site, accountOf(customerId), { ...request, ...kind.asked?.(Date.now()) })
    const { trade } = reply
    if (!trade) refuse(409, reply.message ?? 'The order was refused')
    else if (kind.added) site.trades.change(trade.id, kind.added(trade))
  }
}

export default demoOrders

import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'
import { changeMenu } from '../site/menus'

/** Kitchens that run out of a dish while people look at the menu. */
const demoDishes: Family = (app, site) => {
  const dishesOf = (storeId: number) =>
    (site.menus.get(storeId)?.menu ?? refuse(404, 'There is no such outlet'))
      .flatMap((category) => category.menuSubcategories)
      .flatMap((part) => part.menuItems)
  const isSoldOut = (dish: ReturnType<typeof dishesOf>[number]) =>
    dish.menuItemLevels.every(({ hidden }) => hidden)

  app.get('/_demo/dishes', (c) => {
    const storeId = Number(c.req.query('of') ?? 0)
    const choices = storeId
      ? html`<form method="post" action="dishes?of=${storeId}">
          ${dishesOf(storeId).map(
            (dish) =>
              html`<button name="dish" value="${dish.id}">
                ${dish.name}<small>${isSoldOut(dish) ? 'Sold out: bring it back' : 'Sell it out'}</small>
              </button>`,
          )}
        </form>`
      : site.stores.map(({ id, name }) => html`<a href="dishes?of=${id}">${name}</a>`)
    return c.html(
      page(
        'Dishes',
        html`<h1>Dishes</h1>
          ${choices}`,
      ),
    )
  })
  app.post('/_demo/dishes', async (c) => {
    const storeId = Number(c.req.query('of'))
    const { dish: id } = await c.req.parseBody()
    const dish =
      dishesOf(storeId).find((one) => one.id === Number(id)) ?? refuse(404, 'There is no such dish')
    const hidden = !isSoldOut(dish)
    changeMenu(site, storeId, () => {
      for (const level of dish.menuItemLevels) level.hidden = hidden
    })
    return c.redirect(`dishes?of=${storeId}`)
  })
}

export default demoDishes

import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'
import { changeMenu } from '../site/menus'
import { allergenIds, allergens } from '../site/menus/allergens'

/** Kitchens that run out of a dish, or change it, while people look at the menu. */
const demoDishes: Family = (app, site) => {
  const kitchenOf = (storeId: number) => site.menus.get(storeId) ?? refuse(404, 'There is no such outlet')
  const dishesOf = (storeId: number) =>
    kitchenOf(storeId)
      .menu.flatMap((category) => category.menuSubcategories)
      .flatMap((part) => part.menuItems)
  const choicesOf = (storeId: number) => kitchenOf(storeId).modifiers.flatMap(({ modifiers }) => modifiers)
  type Dish = ReturnType<typeof dishesOf>[number]
  const isSoldOut = (dish: Dish) => dish.menuItemLevels.every(({ hidden }) => hidden)
  const hasNuts = (dish: Dish) =>
    dish.menuItemLevels.some((level) => level.allergens.some(({ id }) => id === allergenIds.nuts))

  const button = (change: string, { id, name }: { id: number; name: string }, does: string) =>
    html`<button name="${change}" value="${id}">${name}<small>${does}</small></button>`

  app.get('/_demo/dishes', (c) => {
    const storeId = Number(c.req.query('of') ?? 0)
    const changes = () =>
      html`<form method="post" action="dishes?of=${storeId}">
        ${dishesOf(storeId).map((dish) =>
          button('dish', dish, isSoldOut(dish) ? 'Sold out: bring it back' : 'Sell it out'),
        )}
        <h1>Choices</h1>
        ${choicesOf(storeId).map((choice) =>
          button('choice', choice, choice.hidden ? 'Off the menu: bring it back' : 'Take it off the menu'),
        )}
        <h1>Recipes</h1>
        ${dishesOf(storeId).map((dish) =>
          button('recipe', dish, hasNuts(dish) ? 'Make it without nuts' : 'Make it with nuts'),
        )}
      </form>`
    const stores = () => site.stores.map(({ id, name }) => html`<a href="dishes?of=${id}">${name}</a>`)
    return c.html(
      page(
        'Dishes',
        html`<h1>Dishes</h1>
          ${storeId ? changes() : stores()}`,
      ),
    )
  })
  app.post('/_demo/dishes', async (c) => {
    const storeId = Number(c.req.query('of'))
    const pressed = await c.req.parseBody()
    const named = <Part extends { id: number }>(all: Part[], id: unknown) =>
      all.find((one) => one.id === Number(id)) ?? refuse(404, 'There is no such dish')
    const change = () => {
      if (pressed.choice) {
        const choice = named(choicesOf(storeId), pressed.choice)
        choice.hidden = !choice.hidden
        return
      }
      const dish = named(dishesOf(storeId), pressed.dish ?? pressed.recipe)
      const [hidden, nuts] = [!isSoldOut(dish), hasNuts(dish)]
      for (const level of dish.menuItemLevels)
        if (pressed.dish) level.hidden = hidden
        else {
          const others = level.allergens.filter(({ id }) => id !== allergenIds.nuts)
          level.allergens = nuts ? others : [...others, ...allergens(['nuts'], 1)]
        }
    }
    changeMenu(site, storeId, change)
    return c.redirect(`dishes?of=${storeId}`)
  })
}

export default demoDishes

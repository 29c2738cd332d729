import { shallowReactive } from 'vue'
import { subcategoriesOf } from '../../catalogue/menu/menuLookUps'
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { menuStateOf } from '../../placedOrders/dishMenus'
import type { RecentOrder } from '../../orders/history/recentOrders'
import { nothingYet, type Finds } from './finds'

/** Milliseconds that the search waits for the names of labels. */
const PATIENCE = 3_000

/** Looks for a word on all menus of a site. Outlet follows outlet: the phone answers to taps meanwhile. */
export class SiteSearch implements Finds {
  readonly state = shallowReactive({ ...nothingYet(), outlets: new Set<number>() })
  readonly nothing = { items: 'NO_RESULTS', stores: 'NO_RESULTS', baskets: 'NO_RESULTS' } as const

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly text: string,
  ) {}

  async run(): Promise<void> {
    const { menus, nutrition, search, stores } = this.use
    Object.assign(this.state, nothingYet())
    // Labels that came later would change the results under the thumb.
    const words = [search.prepare(), nutrition.dietaryLabels(), nutrition.cuisineLabels()]
    await settledWithin(PATIENCE, Promise.allSettled(words))
    const all = stores.getStores()
    const there = all.filter(({ id }) => menuStateOf(this.use, id) === 'there')
    for (const store of there) await this.lookThrough(store)
    const fetchAndLook = async (store: Store) => {
      await menus.whenThere(store.id)
      await this.lookThrough(store)
    }
    await Promise.all(all.filter((store) => !there.includes(store)).map(fetchAndLook))
    this.state.isDone = true
  }

  hasStore({ id }: Store): boolean {
    return this.state.outlets.has(id)
  }

  hasOrder({ lines, storeId }: RecentOrder): boolean {
    const { orders, search, stores } = this.use
    const menu = orders.menuOf(storeId)
    const dishes = lines.map((line) => menu.of(line)?.item.name ?? '')
    return search.search(this.text, [stores.getStore(storeId)?.name ?? '', ...dishes])
  }

  private async lookThrough({ id, mealDealOnly, name }: Store): Promise<void> {
    await this.life.pause(0)
    const { menus, offers, search } = this.use
    const menu = menus.getStoreMenu(id)
    // Hidden parts aren't for sale, except weeks of a rotating menu: they are hidden until it is their turn.
    const parts = subcategoriesOf(menu).filter(({ hideFromCustomer, week }) => !hideFromCustomer || week)
    const items = parts.flatMap(({ menuItems }) => menuItems)
    const found = items.filter(offers.searchTest(this.text, id, 'cuisines'))
    const { dishes, outlets } = this.state
    if (!menu.length) this.state.isLost = true
    // Some outlets sell dishes only in deals. The search shows such an outlet, but not its dishes.
    if (found.length && !mealDealOnly)
      this.state.dishes = [...new Set([...dishes, ...found.map((item) => item.id)])]
    if (found.length || search.search(this.text, [name])) this.state.outlets = new Set([...outlets, id])
  }
}

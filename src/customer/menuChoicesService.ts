/*
 * Holds the customer's saved menu filters and favourite item ids in one reactive state and keeps
 * it in step with the account backend. The reads fill the state through cached requests. The
 * changes post first and touch the state only once the post has resolved, so a rejected post
 * leaves it as it was. Signing out empties both parts.
 */
import { reactive } from 'vue'
import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import type { CustomerFilters } from './records'

type Uses = Pick<Services, 'accountBackend' | 'events'>

/**
 * A function, because the sign-out needs fresh objects: assigning one shared constant to the state
 * made from it would clear nothing.
 */
const noChoices = () => ({ filters: {} as CustomerFilters, favouriteItems: [] as number[] })

/** How the customer wants menus: the saved filters and the favourite items. */
export class MenuChoicesService {
  readonly state = reactive(noChoices())

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, noChoices()))
  }

  async getFilters(): Promise<CustomerFilters> {
    this.state.filters = (await this.use.accountBackend.cached<CustomerFilters>('/customer/getFilters')) ?? {}
    return this.state.filters
  }

  async updateFilters(filters: CustomerFilters): Promise<void> {
    await this.use.accountBackend.post('/customer/updateFilters', { ...filters })
    this.state.filters = filters
  }

  async retrieveMenuItemFavourites(): Promise<number[]> {
    this.state.favouriteItems = listOf(
      await this.use.accountBackend.cached<number[]>('/customer/getMenuItemFavourites'),
    )
    return this.state.favouriteItems
  }

  isMenuItemFavourite(menuItemId: number): boolean {
    return this.state.favouriteItems.includes(menuItemId)
  }

  /** Marks the item as a favourite, or no longer as one. */
  async updateMenuItemFavourite(menuItemId: number): Promise<void> {
    const favourite = !this.isMenuItemFavourite(menuItemId)
    const reply = await this.use.accountBackend.post('/customer/updateMenuItemFavourite', {
      menuItemId,
      favourite,
    })
    // A falsy reply counts as not saved, so the list stays as it was.
    if (!reply) return
    // Taking the id out first keeps it from standing twice, should a read have brought it in while
    // the post ran.
    const others = this.state.favouriteItems.filter((id) => id !== menuItemId)
    this.state.favouriteItems = favourite ? [...others, menuItemId] : others
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly menuChoices: MenuChoicesService
  }
}

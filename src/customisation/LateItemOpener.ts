import type { MenuItemData } from '../catalogue/items/menuItemData'
import { fetchLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { onFirstUse } from '../platform/onFirstUse'
import type { ItemScreen } from './itemScreen'
import type { ItemOpener } from './ItemOpener'
import type { itemPolicies } from './itemPolicy'
import type { ItemRequest } from './itemRequest'

/** An `ItemOpener` whose module is loaded later than the screen, with all windows of dishes and deals. */
export class LateItemOpener {
  private readonly opener: () => Promise<ItemOpener>

  constructor(
    private readonly use: Services,
    life: Lifetime,
    policy: keyof typeof itemPolicies,
    screen: ItemScreen,
  ) {
    this.opener = onFirstUse(async () => {
      const modules = [import('./ItemOpener'), import('./itemPolicy')] as const
      const [{ ItemOpener }, { itemPolicies }] = await Promise.all(modules)
      return new ItemOpener(use, life, itemPolicies[policy], screen)
    })
  }

  /** Loads the module ahead, so that the first tap doesn't wait, nor need a network. */
  prepare(): void {
    this.opener().catch(() => {})
  }

  async openItem(request: ItemRequest): Promise<MenuItemData | undefined> {
    const opener = await fetchLate(this.use, this.opener)
    return opener?.openItem(request)
  }
}

import type { Services } from '../../foundation/services'
import { KeptList } from '../../foundation/storage/keptList'
import { readBaskets, type IncompleteCart } from './savedBaskets'

type Uses = Pick<Services, 'cart' | 'events' | 'orderType' | 'storage'>

const KEY = 'savedCartObjects'

/** The baskets that the phone keeps until they are ordered: one for each store and order type. */
export class SavedBasketsService {
  private readonly kept

  constructor(private readonly use: Uses) {
    this.kept = new KeptList(use, KEY, readBaskets)
    use.events.on('cartOutdated', (cause) => {
      // They were filled without the warnings that are due now.
      if (cause !== 'allergies') return
      this.kept.forget()
      void use.storage.removeData(KEY)
    })
    use.events.on('orderLeft', () => this.kept.forget())
  }

  /** The last changed first. Empty until `populateIncompleteCarts` is done. */
  get baskets(): readonly IncompleteCart[] {
    return this.kept.entries
  }

  async populateIncompleteCarts(): Promise<void> {
    await this.kept.read()
  }

  getAllIncompleteCartByOrderType(orderType: number): IncompleteCart[] {
    return this.baskets.filter((basket) => basket.orderType === orderType)
  }

  /**
   * Makes the store's open basket for the present type of order the cart, which the phone keeps from now on. Answers with
   * the notes of an order that it replaces: those that people had in hand have gone with the last run.
   */
  async populateCartByStore(storeId: number): Promise<string> {
    const { cart, orderType } = this.use
    const type = orderType.getOrderType()
    if (cart.state.isKept && cart.state.storeId === storeId) return ''
    return this.takeUp(storeId, (basket) => basket.orderType === type)
  }

  /**
   * The same for a screen that opens without its cart, after a reload or by its address, with the store’s last basket of
   * any type.
   */
  async resumeCart(storeId: number): Promise<string> {
    const { lines, storeId: present } = this.use.cart.state
    return !lines.length || present !== storeId ? this.takeUp(storeId, () => true) : ''
  }

  keep(basket: IncompleteCart): void {
    const isItsPlace = ({ id, storeId, orderType }: IncompleteCart) =>
      id === basket.id || (storeId === basket.storeId && orderType === basket.orderType)
    void this.kept.change((all) => [basket, ...all.filter((one) => !isItsPlace(one))])
  }

  remove(id: string): void {
    void this.kept.change((all) =>
      all.some((one) => one.id === id) ? all.filter((one) => one.id !== id) : all,
    )
  }

  /** What is added while the phone looks for the basket joins it. */
  private async takeUp(storeId: number, fits: (basket: IncompleteCart) => boolean): Promise<string> {
    const { cart, orderType } = this.use
    cart.begin({ storeId })
    const { cartId } = cart.state
    await this.populateIncompleteCarts()
    if (cart.state.cartId !== cartId) return ''
    const added = cart.state.lines
    const basket = this.baskets.find((one) => one.storeId === storeId && fits(one))
    if (basket) {
      const { id, cart: lines, orderType: type, ...more } = basket
      orderType.setOrderType(type, true)
      cart.begin({ ...more, cartId: id, lines: [...lines, ...added] })
    }
    cart.saveIncompleteCart()
    return basket?.editOrderDetails?.originalOrder.comments ?? ''
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly savedBaskets: SavedBasketsService
  }
}

import type { MenuItem } from '../../catalogue/records/menu'
import { customerHasMatchingCustomerGroup } from '../../customer/customer'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { within } from '../../platform/within'
import { DOWNLOAD_STATE } from '../../foundation/settings/catalogue'
import { holdsUrl } from '../../foundation/values/links'
import { shallowUniqueArray } from '../../foundation/values/lists'
import type { EposTradeCart } from '../../ordering/till/TillBasketService'
import { findOnMenus, type Found } from './findOnMenus'
import { readScaleLabel, type ScaleLabel } from '../choosing/scaleLabel'
import { entryOf, readScannedCode, type CodeList, type SingleCode } from './scannedCode'

/** What was scanned. Each screen decides what to do with it. */
export type Scan =
  | { kind: 'item'; item: MenuItem; levelId: number }
  | { kind: 'items'; menuItemIds: readonly number[] }
  | { kind: 'subcategories'; subcategoryIds: readonly number[] }
  | { kind: 'otherStore'; storeId: number; holds: 'item' | 'subcategory' | 'list' }
  /** A store that isn't known has the id 0. */
  | { kind: 'tillBasket'; code: string; basket: EposTradeCart }
  | { kind: 'scaleLabel'; label: ScaleLabel }
  /** `notToday`: a part of the menu for other days. `isList`: a list was scanned, and nothing of it can be had. */
  | { kind: 'notToday' | 'webAddress' | 'unknown'; code: string; isList?: boolean }
  /** The backend didn't answer whether the code is known. */
  | { kind: 'noAnswer'; refusal: unknown }

/** Milliseconds to wait for menus and tills. People who stand at a scale or a till can't wait long. */
const LABEL_PATIENCE = 2_000
const TILL_PATIENCE = 10_000

/** Tells what codes mean in one store. */
export class CodeReader {
  constructor(
    private readonly use: Services,
    private readonly storeId: number,
    private readonly onTill: (code: string) => void = () => {},
  ) {}

  /** `hasMoved`: entries of a list that belong to other stores no longer count. */
  async read(text: string, hasMoved = false): Promise<Scan> {
    const { menus } = this.use
    // This store's menu comes first, since another store may have the same code.
    if (menus.getMenuDataLoadedForStore(this.storeId) !== DOWNLOAD_STATE.DOWNLOADED)
      await menus.download(this.storeId)
    const code = readScannedCode(text)
    return 'codes' in code ? this.readList(code, hasMoved) : this.readOne(code)
  }

  /** Asks for a till's basket. `label`: what else the code may be. */
  async askTill(code: string, label: ScaleLabel | null = null): Promise<Scan> {
    const { actions, tillBasket } = this.use
    this.onTill(code)
    try {
      const asked = tillBasket.retrieveEposTradeCart(code)
      const basket = await within(label?.unit ? LABEL_PATIENCE : TILL_PATIENCE, asked)
      if (basket.cartJson.length) {
        actions.record('epos cart QR code match', { qrCode: code })
        return { kind: 'tillBasket', code, basket: { ...basket, storeId: this.storeOf(basket) } }
      }
    } catch (refusal) {
      if (!label) return { kind: 'noAnswer', refusal }
    }
    return label ? { kind: 'scaleLabel', label } : { kind: 'unknown', code }
  }

  private async readOne(asked: SingleCode): Promise<Scan> {
    const { code, kind } = asked
    const weighsDishes = this.use.menus.getWeighedItemsSubcategory(this.storeId).menuItems.length > 0
    const label = weighsDishes ? readScaleLabel(code) : null
    const [found] = kind === 'tillBasket' ? [] : await this.find([asked], LABEL_PATIENCE)
    if (found) return this.scanOf(found, code)
    if (holdsUrl(code)) return { kind: 'webAddress', code }
    const scan = await this.askTill(code, label)
    // The menus of other stores may have needed longer.
    const [late] = scan.kind === 'unknown' && kind !== 'tillBasket' ? await this.find([asked]) : []
    return late ? this.scanOf(late, code) : scan
  }

  private scanOf(found: Found, code: string): Scan {
    const isHere = found.storeId === this.storeId
    const where = isHere ? '' : 'otherStore '
    if (found.kind === 'item') {
      const { item, levelId } = found
      this.log({ type: `${where}menuItemLevel`, code, menuItemLevel: levelId })
      if (isHere) {
        this.use.actions.record('menuItemLevel recognised', { menuItemLevel: levelId })
        return { kind: 'item', item, levelId }
      }
    } else {
      const { dayOfWeek, id } = found.subcategory
      this.log({ type: `${where}menuSubcategory`, code, menuSubcategory: id })
      if (isHere && typeof dayOfWeek === 'number' && dayOfWeek % 7 !== new Date().getDay())
        return { kind: 'notToday', code }
      if (isHere) return { kind: 'subcategories', subcategoryIds: [id] }
    }
    return { kind: 'otherStore', storeId: found.storeId, holds: found.kind }
  }

  private async readList({ codes, kind }: CodeList, hasMoved: boolean): Promise<Scan> {
    const isOfItems = kind === 'items'
    const type = isOfItems ? 'itemCodes' : 'subcategoryCodes'
    this.log({ type, code: codes.join(','), qrCodeArray: codes })
    const all = await this.find(codes.map((code) => entryOf(code, isOfItems ? 'item' : 'subcategory')))
    const found = hasMoved ? all.filter(({ storeId }) => storeId === this.storeId) : all
    const elsewhere = found.find(({ storeId }) => storeId !== this.storeId)
    if (elsewhere) return { kind: 'otherStore', storeId: elsewhere.storeId, holds: 'list' }

    const ids = found.flatMap((one) => {
      const { id, items } =
        one.kind === 'item'
          ? { id: one.item.id, items: [one.item] }
          : { id: one.subcategory.id, items: one.subcategory.menuItems }
      return items.some((item) => this.isShown(item)) ? id : []
    })
    if (!ids.length) return { kind: 'unknown', code: codes.join(', '), isList: true }
    const each = shallowUniqueArray(ids)
    return isOfItems ? { kind: 'items', menuItemIds: each } : { kind: 'subcategories', subcategoryIds: each }
  }

  /** Looks for codes on the menus. If some aren't found, the other menus of the site are loaded first. */
  private async find(asked: readonly SingleCode[], patience: number | null = null): Promise<Found[]> {
    const look = () => asked.flatMap((one) => findOnMenus(this.use, one, this.storeId) ?? [])
    const found = look()
    if (found.length === asked.length) return found
    const { menus, stores } = this.use
    const missing = stores
      .getStores()
      .filter(({ id }) => menus.getMenuDataLoadedForStore(id) !== DOWNLOAD_STATE.DOWNLOADED)
      // Some stores have no menu, and people shouldn't wait for another try each time.
      .filter(({ id }) => !menus.hasJustFailed(id))
    const loaded = Promise.all(missing.map(({ id }) => menus.download(id)))
    await (patience === null ? loaded : settledWithin(patience, loaded))
    return look()
  }

  private storeOf({ cartJson: [line], storeId }: EposTradeCart): number {
    const { menus } = this.use
    return storeId || (menus.getStoreIdOfMenuItemLevel(menus.getMenuItemLevel(line?.menuItemLevelId)) ?? 0)
  }

  private isShown({ menuItemCustomerGroupIds, priceByWeight }: MenuItem): boolean {
    const { customer, session } = this.use
    return (
      customerHasMatchingCustomerGroup(customer.load(), menuItemCustomerGroupIds) &&
      (!priceByWeight || session.state.isKioskTablet)
    )
  }

  private log(match: object): void {
    this.use.actions.record('use QR code matched', match)
  }
}

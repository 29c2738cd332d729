import { shallowReactive } from 'vue'
import type { Scanned } from '../catalogue/menu/scannedMenu'
import type { Store } from '../catalogue/records/store'
import type { ItemOpener } from '../customisation/ItemOpener'
import { CodeScanner } from '../foundation/scanner/codeScanner'
import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import { capitalizeFirstLetter } from '../foundation/values/text'
import { changeStore } from './changeStore'
import { CodeReader, type Scan } from './CodeReader'
import { gramsOnScale, type ScaleLabel } from './scaleLabel'
import { readScannedCode } from './scannedCode'
import { shelfCodes } from './scanHosts'
import { tellUnread } from './tellUnread'
import WeighedDishSheet from './WeighedDishSheet.vue'

/** A screen of one store on which people scan. */
export interface ScanningHost {
  readonly store: Store
  readonly dishes: Pick<ItemOpener, 'openItem'>
  readonly hospitalitySavedOrderId: number | null
  /** Shows what was scanned in place of the menu; missing: the screen has no menu. */
  readonly show?: (scanned: Scanned) => void
}

/** What a code does on the screen of a store. Only the latest one counts, and only while the screen is there. */
export class Scanning {
  readonly state = shallowReactive({ isReading: false })
  private readonly scanner: CodeScanner
  private readonly reader: CodeReader

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly host: ScanningHost,
  ) {
    this.scanner = new CodeScanner(use, shelfCodes)
    this.reader = new CodeReader(use, host.store.id)
  }

  /** Where people can take things off a shelf. */
  get isOffered(): boolean {
    const { hasScanAndGo, selectionRequiredCheckout } = this.host.store
    return !!hasScanAndGo && !selectionRequiredCheckout
  }

  get isScanning(): boolean {
    return this.scanner.state.scanning
  }

  /** A second tap does nothing. */
  async scan(): Promise<void> {
    if (this.isScanning) return
    this.life.ask(QUESTION)
    this.state.isReading = false
    const text = await this.scanner.scan()
    if (!text || this.life.ended) return
    this.use.actions.record('Scan & Go Scan recognised', { code: text })
    await this.follow(text)
  }

  async follow(text: string): Promise<void> {
    if (!this.host.show && 'codes' in readScannedCode(text)) this.tell(OUT_OF_PLACE)
    else await this.act(text, this.reader.read(text))
  }

  /** A till has sent the customer here, with a basket of its own. */
  async fetchTillBasket(code: string): Promise<void> {
    await this.act(code, this.reader.askTill(code))
  }

  private async act(text: string, reading: Promise<Scan>): Promise<void> {
    const counts = this.life.ask(QUESTION)
    this.state.isReading = true
    const scan = await reading
    if (!counts()) return
    this.state.isReading = false
    await this.answer(text, scan)
  }

  private async answer(text: string, scan: Scan): Promise<void> {
    const { dishes, hospitalitySavedOrderId, show, store } = this.host
    if (!show && isOfMenu(scan)) {
      this.tell(OUT_OF_PLACE)
      return
    }
    switch (scan.kind) {
      case 'item': {
        const { item, levelId } = scan
        await dishes.openItem({ kind: 'dish', item, levelId, atOnce: true, isScanned: true })
        break
      }
      case 'items':
      case 'subcategories':
        show?.(scan)
        break
      case 'otherStore':
        if (scan.holds === 'list') this.tellOtherStore(scan.storeId)
        else await changeStore(this.use, this.life, { from: store, toId: scan.storeId, scanned: text })
        break
      case 'tillBasket':
        if (scan.basket.storeId !== store.id) this.tellOtherStore(scan.basket.storeId)
        else await this.use.tillBasket.takeOver(scan.code, scan.basket, hospitalitySavedOrderId)
        break
      case 'scaleLabel':
        await this.weigh(scan.label)
        break
      case 'noAnswer':
        this.use.notices.tellFailure('SCAN_UNSUCCESSFUL', scan.refusal)
        break
      default:
        tellUnread(this.use, scan)
    }
  }

  private async weigh(label: ScaleLabel): Promise<void> {
    const { actions, menus, platform } = this.use
    actions.record('weight QR code recognised', { weightNumber: label.amount, weightUnit: label.unit ?? '' })
    const dishesByWeight = menus.getWeighedItemsSubcategory(this.host.store.id).menuItems
    const [only, ...others] = dishesByWeight
    const item = others.length
      ? await this.life.answerOf(platform.windows.open(WeighedDishSheet, { dishes: dishesByWeight }))
      : only
    if (!item) return
    const scaleGrams = gramsOnScale(label, item)
    await this.host.dishes.openItem({ kind: 'dish', item, scaleGrams, isScanned: true })
  }

  private tellOtherStore(storeId: number): void {
    const reason = storeId
      ? `Store ID ${storeId} did not match with login store. Please make sure you are checked in to the correct store`
      : this.use.texts.t('SCANNED_CODE_STORE_NOT_RECOGNISED')
    this.tell(reason)
  }

  private tell(message: string): void {
    const { notices, texts } = this.use
    void notices.alert(message, capitalizeFirstLetter(texts.t('SCAN_UNSUCCESSFUL')))
  }
}

const QUESTION = 'what was scanned'
const OUT_OF_PLACE = 'The code cannot be used on this page'

/** It can only be looked at where there is a menu. */
const isOfMenu = (scan: Scan): boolean =>
  scan.kind === 'otherStore'
    ? scan.holds !== 'item'
    : ['items', 'subcategories', 'notToday'].includes(scan.kind)

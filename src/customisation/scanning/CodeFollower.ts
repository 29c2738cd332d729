/*
 * Takes a scanned text through two steps: `read` turns it into a scan, and `answer` acts on it by
 * opening a dish, showing a list, changing the store, taking over a basket or telling people why
 * nothing happens. What is allowed depends on the screen: whether it can show lists, and whether
 * it is for the shelf. A scan without an answer must be dealt with between the steps, for which
 * there are `askTill` and `offerAgain`.
 */
import type { Services } from '../../foundation/services'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { gramsOnScale, type ScaleLabel } from '../choosing/scaleLabel'
import { changeStore } from './changeStore'
import { CodeReader, type Scan } from './CodeReader'
import { listLabel, readScannedCode } from './scannedCode'
import type { ScanningScreen } from './Scanning'
import WeighedDishSheet from './WeighedDishSheet.vue'

/**
 * `answer` has no case for a scan without an answer, so the type makes callers sort it out first.
 */
type Answered = Exclude<Scan, { kind: 'noAnswer' }>

/** Finds out what a code means, and does it. */
export class CodeFollower {
  private readonly reader: CodeReader

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: ScanningScreen,
  ) {
    this.reader = new CodeReader(use, screen.store.id, screen.onTill)
  }

  /** Reads a code. Null: it can't be used here, and people were told. */
  async read(text: string, hasMoved = false): Promise<Scan | null> {
    // On a screen that can't show lists, a text that holds several codes is refused before the
    // reader is asked. Single codes go on, and `answer` checks what they turn out to mean.
    if (this.screen.show || !('codes' in readScannedCode(text))) return this.reader.read(text, hasMoved)
    this.tell(this.use.texts.t('THE_CODE_CANNOT_BE_USED_ON_THIS_PAGE'))
    return null
  }

  askTill(code: string): Promise<Scan> {
    return this.reader.askTill(code)
  }

  /** Whether people want to try again. They needn't scan again for that. */
  async offerAgain(refusal: unknown): Promise<boolean> {
    const { notices, texts } = this.use
    // After a change of account the old attempt isn't repeated, so people aren't even asked.
    if (refusal instanceof AccountChanged) return false
    const title = texts.title('SCAN_UNSUCCESSFUL')
    return notices.confirm(notices.adviceOn(refusal), title, { no: 'CANCEL', yes: 'PLEASE_TRY_AGAIN' })
  }

  async answer(text: string, scan: Answered): Promise<void> {
    const { dishes, isShelf = false, show, store } = this.screen
    // The second check for screens without lists: one code may still stand for several dishes, a
    // subcategory or another store's menu, which is known only after reading.
    if (!show && isOfMenu(scan)) {
      this.tell(this.use.texts.t('THE_CODE_CANNOT_BE_USED_ON_THIS_PAGE'))
      return
    }
    switch (scan.kind) {
      case 'item': {
        const { item, levelId } = scan
        // `atOnce` lets a dish with nothing to choose go straight into the basket; `isScanned`
        // lets it open even if scanning is the only way to get it.
        await dishes.openItem({ kind: 'dish', item, levelId, atOnce: true, isScanned: true })
        break
      }
      case 'items':
      case 'subcategories':
        show?.(scan)
        break
      case 'otherStore':
        // The text itself is needed again here: its label names the kind of list in the action
        // log.
        if (!this.canMoveTo(scan)) this.tellOtherStore(scan.storeId, listLabel(text))
        else {
          const isList = scan.holds === 'list'
          await changeStore(this.use, this.life, {
            from: store,
            toId: scan.storeId,
            scanned: text,
            isList,
            isShelf,
          })
        }
        break
      case 'tillBasket':
        // A basket of this screen's store is always taken over. One of another store is taken over
        // only on a shelf screen that knows that store.
        if (scan.basket.storeId !== store.id && !this.isOtherShop(scan.basket.storeId))
          this.tellOtherStore(scan.basket.storeId, 'epos cart')
        else await this.use.tillBasket.takeOver(scan.code, scan.basket)
        break
      case 'scaleLabel':
        await this.weigh(scan.label)
        break
      default:
        tellUnread(this.use, scan)
    }
  }

  private async weigh(label: ScaleLabel): Promise<void> {
    const { actions, menus, platform } = this.use
    actions.record('weight QR code recognised', { weightNumber: label.amount, weightUnit: label.unit ?? '' })
    const dishesByWeight = menus.getWeighedItemsSubcategory(this.screen.store.id).menuItems
    // With a single weighed dish there is nothing to ask, so it is taken at once. The sheet opens
    // from two dishes on.
    const [only, ...others] = dishesByWeight
    const item = others.length
      ? await this.life.answerOf(platform.windows.open(WeighedDishSheet, { dishes: dishesByWeight }))
      : only
    // Ends here if no dish was picked in the sheet or the store has none sold by weight.
    if (!item) return
    // Has to wait for the dish, because the grams are worked out from the label and the dish
    // together.
    const scaleGrams = gramsOnScale(label, item)
    await this.screen.dishes.openItem({ kind: 'dish', item, scaleGrams, isScanned: true })
  }

  private canMoveTo({ holds, storeId }: Extract<Answered, { kind: 'otherStore' }>): boolean {
    // A shelf screen may move to any store it knows, lists included. Other screens move for
    // anything but a list, without looking the store up first.
    return this.screen.isShelf ? this.isOtherShop(storeId) : holds !== 'list'
  }

  /**
   * True only on a shelf screen. It tells whether the store is known, not whether it differs from
   * the current one; the till basket case compares the ids itself beforehand.
   */
  private isOtherShop(storeId: number): boolean {
    return !!this.screen.isShelf && this.use.stores.getStore(storeId) !== undefined
  }

  /** `what`: what the other store has, as the action log calls it. */
  private tellOtherStore(storeId: number, what: string): void {
    const isOther = !this.screen.isShelf && what === 'multiple subcategories'
    // An id of 0 means that the code named no usable store. Nothing is recorded then, and the
    // message below does without a number.
    if (storeId) this.use.actions.record(`${what} store ${isOther ? 'different' : 'not found'}`)
    if (storeId && this.screen.isShelf) {
      this.tell(this.use.texts.t('STORE__ID__NOT_RECOGNISED___', { id: storeId }))
      return
    }
    const reason = storeId
      ? this.use.texts.t('STORE__ID__DID_NOT_MATCH___', { id: storeId })
      : this.use.texts.t('SCANNED_CODE_STORE_NOT_RECOGNISED')
    this.tell(reason)
  }

  /**
   * Doesn't wait until the message is closed, so `read` and `answer` can finish while it is still
   * open.
   */
  private tell(message: string): void {
    const { notices, texts } = this.use
    void notices.alert(message, texts.title('SCAN_UNSUCCESSFUL'))
  }
}

/** Whether only a menu can show what was scanned. */
const isOfMenu = (scan: Answered): boolean =>
  scan.kind === 'otherStore'
    ? scan.holds !== 'item'
    : ['items', 'subcategories', 'notToday'].includes(scan.kind)

/** Says why a code leads nowhere. */
function tellUnread(
  { actions, buildings, notices, texts }: Services,
  { code, kind }: { code: string; kind: 'notToday' | 'webAddress' | 'unknown' },
): void {
  const instead = (what: string) =>
    `${what}${texts.t('COLON')} ${code}${texts.t('FULL_STOP')} ${texts.sentence('PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE')}`
  // The default reason goes into the log for dishes that aren't on today as well as for unknown
  // codes.
  const tell = (message: string, error = 'menuItemLevel not found') => {
    void notices.alert(message, texts.title('BARCODE_NOT_IN_SYSTEM'))
    actions.record('Scan & Go Scan unsuccessful', { error, qrCode: code }, true, true)
  }
  // The order matters: a check-in code that is also a web address is explained as a check-in code,
  // because buildings are looked up first.
  if (kind === 'notToday') tell(texts.sentence('TARGET_IS_A_ROTATING_SUBCATEGORY_NOT_FOR_TODAY'))
  else if (buildings.getLocalBuildingByCode(code))
    tell(instead(texts.t('YOU_HAVE_SCANNED_A_SITE_CHECK_IN_CODE')), 'scanned a check-in code')
  else if (kind === 'webAddress') tell(instead(texts.t('YOU_HAVE_SCANNED_A_WEBSITE')), 'scanned a website')
  else tell(texts.t('BARCODE__CODE__NOT_IN_SYSTEM_ERROR_MESSAGE', { code }))
}

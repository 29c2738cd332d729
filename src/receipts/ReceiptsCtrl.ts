/*
 * Puts the receipts screen together: filters and actions work on one `ReceiptHistory`, and the
 * visible receipts are computed from its state. A loaded page, another filter or a patched order
 * therefore shows without further calls.
 */
import { computed } from 'vue'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import { noFilters, ReceiptFilterCtrl } from './filters/ReceiptFilterCtrl'
import { hasReceipt } from './filters/receiptFilters'
import { ReceiptActions } from './ReceiptActions'
import { nothingLoaded, ReceiptHistory } from './ReceiptHistory'

/** What the customer has ordered, wherever it was. */
export class ReceiptsCtrl {
  readonly history: ReceiptHistory
  readonly filters: ReceiptFilterCtrl
  readonly actions: ReceiptActions
  /**
   * Computed on first use, which must come after the constructor: `history` and `filters` aren't
   * set yet when this field is.
   */
  readonly filteredReceipts = computed(() =>
    this.history.state.receipts.filter((trade) => hasReceipt(trade) && this.filters.passes(trade)),
  )

  constructor(
    private readonly use: Services,
    screen: Screen<'app.receipts'>,
  ) {
    use.actions.record('access page', { page: 'Receipts' })
    screen.onBack(() => this.back())
    // Both states outlive this controller. Whoever returns finds pages and filters as they were,
    // and the reload that `ReceiptHistory` starts merges newer orders in.
    const { filters, loaded } = screen.remember(() => ({ filters: noFilters(), loaded: nothingLoaded() }))
    this.history = new ReceiptHistory(use, screen.life, loaded)
    this.filters = new ReceiptFilterCtrl(use, screen.life, this.history, filters)
    this.actions = new ReceiptActions(use, screen.life, this.history)
  }

  /** Whether no receipt is left, and none will come. */
  get isEmpty(): boolean {
    // Filters may hide all that has come while later pages still hold matches, so this waits for
    // the last page.
    const { isLastPage, loadingData, trouble } = this.history.state
    return isLastPage && !loadingData && !trouble && !this.filteredReceipts.value.length
  }

  openEditedOrders(): void {
    void this.use.navigation.go('app.order-history')
  }

  back(): void {
    this.use.navigation.backOrHome()
  }
}

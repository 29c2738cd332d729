import type { Services } from '../../foundation/services'

export interface StoreSearch {
  text: string
  /** False: taken from a list, as listed. */
  typed: boolean
}

/**
 * The field is submitted by its button, by the keyboard, and by leaving it: whatever comes first ends the window,
 * and what follows from that changes nothing.
 */
export class SearchField {
  private over = false

  constructor(
    private readonly use: Pick<Services, 'notices' | 'texts'>,
    private readonly close: (search?: StoreSearch) => void,
    /** An empty field means that nothing is searched for any more. */
    private readonly mayBeEmpty = false,
  ) {}

  submit(typed: string): void {
    // Keyboards that complete words leave a blank behind.
    const text = typed.trim()
    const isSearch = text !== '' || this.mayBeEmpty
    if (!isSearch && !this.over) this.use.notices.toast(this.use.texts.t('NOTHING_TO_SEARCH'))
    this.end(isSearch ? { text, typed: true } : undefined)
  }

  take(text: string): void {
    this.end({ text, typed: false })
  }

  cancel(): void {
    this.end()
  }

  private end(search?: StoreSearch): void {
    if (this.over) return
    this.over = true
    this.close(search)
  }
}

import type { Services } from '../../foundation/services'

export interface StoreSearch {
  text: string
  /** False: the text was taken from a list. */
  typed: boolean
}

/** The button, the keyboard and leaving the field submit the search. The first closes the window, and counts. */
export class SearchField {
  private over = false

  constructor(
    private readonly use: Services,
    private readonly close: (search?: StoreSearch) => void,
    /** True: an empty field can be submitted, and ends the search. */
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

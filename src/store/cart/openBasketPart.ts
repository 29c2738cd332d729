/*
 * Opens the sheet for one part of the basket and hands the open window back, so that the caller
 * can hold on to it. The window is typed to give no answer.
 */
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import type { PriceSession } from '../../ordering/prices/priceSession'
import type { OpenWindow } from '../../platform/platform'
import type { BasketPart } from './basketPart'
import BasketPartSheet from './BasketPartSheet.vue'

/** Where people say of what they want more or less. */
export function openBasketPart(
  { platform }: Pick<Services, 'platform'>,
  shown: { part: BasketPart; session: PriceSession; store: Store; date: Date },
): OpenWindow<void> {
  return platform.windows.open(BasketPartSheet, shown)
}

/*
 * Turns deposits, weight and strength into short texts, in this fixed order, and drops those
 * without a value. Sizes and modifiers both pass through it.
 */
import { strengthText } from '../../catalogue/items/strength'
import type { Services } from '../../foundation/services'

/**
 * All fields are optional, so that a modifier fits as well as a dish merged with its size.
 */
interface Product {
  alcoholABV?: number
  alcoholUnit?: number | null
  netWeight?: number | null
  netWeightUnit?: string | null
  recycleDeposit?: number | null
  cateringDeposit?: number | null
}

/** Short facts of a dish, a size or a modifier, as far as they are known. */
export function productFacts({ currency, texts }: Services, product: Product, code: string): string[] {
  // A zero counts as unknown: a deposit of 0 gives no text. A weight of 330 without a unit reads
  // "330 g".
  const { cateringDeposit, netWeight, netWeightUnit, recycleDeposit } = product
  const named = (name: string, value: string) => name + texts.t('COLON') + value
  return [
    recycleDeposit && named(texts.t('BOTTLE_DEPOSIT'), currency.format(recycleDeposit, code)),
    cateringDeposit && named(texts.t('CATERING_DEPOSIT'), currency.format(cateringDeposit, code)),
    netWeight && `${netWeight} ${netWeightUnit || 'g'}`,
    strengthText(product),
  ].filter((fact): fact is string => !!fact)
}

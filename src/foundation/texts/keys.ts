import type backendEnglish from './backendEnglish.json'
import type english from './english.json'
import type laterEnglish from './laterEnglish.json'
import type siteEnglish from './siteEnglish.json'

/** Texts with plurals, in message format: `message` shows them, and `t` all others. */
export const messageKeys = [
  'CURRENT_AVERAGE_WAIT_TIME_IS__TIME__MINS_V2',
  'PLUS__NUMBER__LOYALTY_POINTS_FOR_THIS_ORDER_V2',
  'PLUS__NUMBER__LOYALTY_POINTS_V2',
  'PLUS__NUMBER__LOYALTY_REWARDS_V2',
  'PLUS__NUMBER__NAME__POINTS_V2',
  'PLUS__NUMBER__NAME__STAMP_V2',
  'PLUS__NUMBER__PTS',
  '_NUMBER__HOURS_V2',
  '_NUMBER__ITEMS_ARE_UNAVAILABLE',
  '_NUMBER__ITEMS_IN_CART',
  '_NUMBER__ITEMS___',
  '_NUMBER__MINS_V2',
  '_NUMBER__POINTS_FOR_A_CREDIT_REWARD',
  '_NUMBER__POINTS_FOR_A_FREE_TEA_OR_COFFEE_V2',
  '_NUMBER__REWARDS_AVAILABLE',
  '_NUMBER__STAMPS_FOR_A_CREDIT_REWARD',
  '_NUMBER__STAMPS_FOR_A_FREE_TEA_OR_COFFEE_V2',
  '_NUM__VOUCHERS_V2',
  '__NUMBER__LOYALTY_REWARDS_REDEEMED_V2',
  '__NUMBER__STAMP_REDEEMED_V2',
  '__NUMBER___NAME__STAMP_REDEEMED_V2',
] as const

export type MessageKey = (typeof messageKeys)[number]

/**
 * Every key that a screen may name. To name one of `backendEnglish.json`, move it to `english.json`, which is there
 * from the start, or to `laterEnglish.json` if only windows and rare screens name it. The texts of `siteEnglish.json`
 * come from the backend, and the file only stands in for them. Keys in records of the backend go through `lookUp`.
 */
export type TextKey = Exclude<BuiltInKey | keyof typeof backendEnglish | keyof typeof siteEnglish, MessageKey>

type BuiltInKey = keyof typeof english | keyof typeof laterEnglish

/** A translation has all that the app carries in English. What is missing would show in English among the rest. */
export type Translation = Record<BuiltInKey, string> & Partial<Record<TextKey | MessageKey, string>>

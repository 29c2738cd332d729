import type { TextService } from '../../foundation/texts/TextService'

const HOUR = 3600

/**
 * Preparation time in words: hours to one decimal from one hour on, else minutes; empty when there is nothing to wait
 * for.
 */
export function displayPreparationTime(seconds: number, texts: Pick<TextService, 'message'>): string {
  if (seconds >= HOUR) return texts.message('_NUMBER__HOURS_V2', { number: Math.round(seconds / 360) / 10 })
  return seconds > 0 ? texts.message('_NUMBER__MINS_V2', { number: Math.round(seconds / 60) }) : ''
}

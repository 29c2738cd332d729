import { watchEffect } from 'vue'
import type { TextService } from './TextService'

const rightToLeft: readonly string[] = ['ar', 'fa', 'he', 'ur']

export function directionOf(language: string): 'ltr' | 'rtl' {
  return rightToLeft.includes(language.slice(0, 2)) ? 'rtl' : 'ltr'
}

/** Tells screen readers how to speak, and the layout on which side to begin. */
export function showLanguageOnPage(
  texts: Pick<TextService, 'state'>,
  page: Pick<HTMLElement, 'lang' | 'dir'>,
): void {
  watchEffect(() => {
    page.lang = texts.state.language
    page.dir = directionOf(page.lang)
  })
}

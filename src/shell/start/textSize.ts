import { DEFAULT_APP_ROOT_FONT_SIZE } from '../../foundation/settings/display'
import type { Platform } from '../../platform/platform'

/** The text sizes that a phone offers, from the smallest on. Each is a step of 5 % from the next. */
const categories =
  'XS S M L XL XXL XXXL AccessibilityM AccessibilityL AccessibilityXL AccessibilityXXL AccessibilityXXXL'
    .split(' ')
    .map((name) => `UICTContentSizeCategory${name}`)
const usual = categories.indexOf('UICTContentSizeCategoryL')

/** The size that all others are relative to. Empty in a browser, where the style sheet follows the person's setting. */
export function rootFontSize(platform: Platform['name'], category: string | null): string {
  if (platform === 'web') return ''
  const chosen = platform === 'ios' ? categories.indexOf(category ?? '') : usual
  const steps = (chosen < 0 ? usual : chosen) - usual
  return `${(DEFAULT_APP_ROOT_FONT_SIZE * (100 + 5 * steps)) / 100}px`
}

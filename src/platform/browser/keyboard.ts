/*
 * Hides the keyboard by taking the focus from the text field.
 */
import type { KeyboardAbility } from '../platform'

export function browserKeyboard(): KeyboardAbility {
  return {
    hide: () => document.querySelector<HTMLElement>('input:focus, textarea:focus')?.blur(),
  }
}

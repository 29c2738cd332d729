import type { KeyboardAbility } from '../platform'

export const scriptedKeyboard = (): KeyboardAbility => ({ hide() {} })

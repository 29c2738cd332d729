import type { OpenWindow } from '../platform/platform'
import type { Lifetime } from './lifetime'

/** One window at a time over a screen: a second tap on the way to it opens nothing. It goes with the screen. */
export class ScreenWindow {
  private isOpen = false

  constructor(private readonly life: Lifetime) {}

  async ask<Answer>(open: () => OpenWindow<Answer>): Promise<Answer | undefined> {
    if (this.isOpen) return undefined
    this.isOpen = true
    const window = open()
    const forget = this.life.onEnd(() => window.close())
    const answer = await window.answer
    forget()
    this.isOpen = false
    return answer
  }
}

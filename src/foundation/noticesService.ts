import { linkTarget } from './links'
import type { Services } from './services'

type Uses = Pick<Services, 'platform' | 'texts'>

const TOAST_TIME = 2_500

/** Short notices and what goes with them. Nobody has to wait for any of it. */
export class NoticesService {
  constructor(private readonly use: Uses) {}

  toast(message: string): void {
    this.use.platform.dialogs.toast(message, TOAST_TIME)
  }

  /** Resolves when the person has read it, or when `until` has made it needless. */
  async alert(message: string, title?: string, until?: Promise<unknown>): Promise<void> {
    const { platform, texts } = this.use
    const buttons = [{ text: texts.t('OK'), answer: true }]
    await platform.dialogs.alert({ title, message, buttons, until })
  }

  /** A question for yes or no. Who closes it has said no. `destructive`: what a yes takes away is gone. */
  async confirm(message: string, title: string, yes?: 'destructive'): Promise<boolean> {
    const { platform, texts } = this.use
    const buttons = [
      { text: texts.t('NO'), answer: false, role: 'cancel' as const },
      { text: texts.t('YES'), answer: true, role: yes },
    ]
    return (await platform.dialogs.alert({ title, message, buttons })) ?? false
  }

  openLink(link: string): void {
    const { address, where } = linkTarget(link)
    this.use.platform.browser.open(address, where)
  }

  hideKeyboard(): void {
    this.use.platform.keyboard.hide()
  }
}

declare module './services' {
  interface Services {
    readonly notices: NoticesService
  }
}

import { watchEffect } from 'vue'
import type { Services } from '../../foundation/services'
import { rootFontSize } from './textSize'

/** Gives the page the colours and the font of the site, and text of the size that the person prefers. */
export function showLook({ display, platform, theme }: Services, page: HTMLElement): void {
  watchEffect(() => {
    for (const [name, value] of Object.entries(theme.state.properties)) page.style.setProperty(name, value)
  })
  watchEffect(() => (page.dataset.font = display.state.applicationFont))

  const setRootFontSize = async () => {
    const category = await platform.system.textSize().catch(() => null)
    page.style.fontSize = rootFontSize(platform.name, category)
  }
  void setRootFontSize()
  platform.lifecycle.onResume(() => void setRootFontSize())
}

import { App, type URLOpenListenerEvent } from '@capacitor/app'
import type { LinksAbility } from '../platform'
import { hearPlugin } from './hearPlugin'

/** The phone keeps the link that opened the app until somebody listens. */
export const phoneLinks = (): LinksAbility => ({
  onLink: (tell) =>
    hearPlugin(
      ({ url }: URLOpenListenerEvent) => tell(url),
      (hear) => App.addListener('appUrlOpen', hear),
    ),
})

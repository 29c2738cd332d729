import { App, type URLOpenListenerEvent } from '@capacitor/app'
import type { LinksAbility } from '../platform'
import { until } from './until'

/** The phone keeps the link that opened the app until somebody listens. */
export const phoneLinks = (): LinksAbility => ({
  onLink: (tell) =>
    until(
      ({ url }: URLOpenListenerEvent) => tell(url),
      (hear) => App.addListener('appUrlOpen', hear),
    ),
})

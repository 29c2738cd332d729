import { App } from '@capacitor/app'
import type { Lifecycle } from '../platform'
import { until } from './until'

export const phoneLifecycle = (page: Lifecycle): Lifecycle => ({
  ...page,
  onPause: (tell) => until(tell, (hear) => App.addListener('pause', hear)),
  onResume: (tell) => until(tell, (hear) => App.addListener('resume', hear)),
})

import { App } from '@capacitor/app'
import type { Lifecycle } from '../platform'
import { hearPlugin } from './hearPlugin'

export const phoneLifecycle = (page: Lifecycle): Lifecycle => ({
  ...page,
  onPause: (tell) => hearPlugin(tell, (hear) => App.addListener('pause', hear)),
  onResume: (tell) => hearPlugin(tell, (hear) => App.addListener('resume', hear)),
  leave: () => void App.minimizeApp().catch(() => {}),
})

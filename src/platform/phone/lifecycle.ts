import { App } from '@capacitor/app'
import type { Lifecycle } from '../platform'
import { hearPlugin } from './hearPlugin'

export const phoneLifecycle = (page: Lifecycle): Lifecycle => ({
  ...page,
  onPause: (tell) => hearPlugin(tell, (hear) => App.addListener('pause', hear)),
  onResume: (tell) => hearPlugin(tell, (hear) => App.addListener('resume', hear)),
  // The app lies on the phone, and needs no network to start.
  reload: () => location.replace('/'),
  leave: () => void App.minimizeApp().catch(() => {}),
})

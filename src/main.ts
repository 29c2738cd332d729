import { createApp } from 'vue'
import { IonicVue } from '@ionic/vue'
import { createRouter, createWebHistory } from 'vue-router'
import '@ionic/vue/css/core.css'
import './theme/theme.css'
import { browserPlatform } from './platform/browser'
import { Navigation } from './foundation/navigation'
import { servicesKey } from './foundation/screen'
import App from './shell/App.vue'
import { routerOptions } from './shell/router'
import { createServices } from './shell/services'

const history = createWebHistory()
const router = createRouter({ history, ...routerOptions })
const services = createServices({ platform: browserPlatform(), navigation: new Navigation(router, history) })

createApp(App)
  .use(IonicVue, { mode: 'ios', hardwareBackButton: true })
  .use(router)
  .provide(servicesKey, services)
  .mount('#app')

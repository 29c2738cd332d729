/*
 * Mounts one Vue page on `#app`, chosen by the hash of the address and loaded only when it is
 * chosen.
 */
import { createApp } from 'vue'
import '../../src/theme/theme.css'
import './yardstick.css'

const pages = {
  '': () => import('./LandingPage.vue'),
  '#open': () => import('./OpenerPage.vue'),
  '#basket': () => import('./BasketPage.vue'),
  '#dish': () => import('./DishPage.vue'),
  '#checkout': () => import('./CheckoutPage.vue'),
  '#wallet': () => import('./WalletPage.vue'),
  '#slots': () => import('./SlotsPage.vue'),
  '#menu': () => import('./MenuPage.vue'),
  '#stores': () => import('./StoresPage.vue'),
  '#order': () => import('./OrderPage.vue'),
  '#orders': () => import('./OrdersPage.vue'),
}

// The hash is read once, so another page needs a reload. Without a hash it is empty, which picks
// the landing page.
void pages[location.hash as keyof typeof pages]().then((page) => createApp(page.default).mount('#app'))

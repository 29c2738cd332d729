import type { RouteRecordRaw, RouterOptions } from 'vue-router'
import { routes, type RouteName } from '../foundation/routes'
import { screens } from './screens'

const placeholder = () => import('./ComingSoonScreen.vue')

const records: RouteRecordRaw[] = (Object.keys(routes) as RouteName[]).map((name) => ({
  name,
  path: `/app${routes[name].path}`,
  component: screens[name] ?? placeholder,
}))

/** Unknown addresses lead to the loading screen, which knows where to go next. */
export const routerOptions: Pick<RouterOptions, 'routes'> = {
  routes: [...records, { path: '/:address(.*)*', redirect: { name: 'app.loading', params: {}, query: {} } }],
}

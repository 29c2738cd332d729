import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Services } from '../../foundation/services'
import type { BottomTab } from './bottomTabs'

type Uses = Pick<Services, 'build' | 'frame' | 'navigation' | 'orderType'>

/** Where a tab of the landing screen leads. */
export function openTab(use: Uses, tab: BottomTab): void {
  const { frame, navigation } = use
  if (tab.id === 'orderAhead') openStores(use, ORDER_TYPE.orderAhead)
  else if (tab.id === 'scanAndGo') openStores(use, ORDER_TYPE.scanAndGo)
  else if (tab.id === 'hospitality') openStores(use, ORDER_TYPE.hospitality)
  else if (tab.id === 'viewMenu') openStores(use, ORDER_TYPE.orderAhead, true)
  else if (tab.title === 'MORE') frame.toggleSideMenu()
  else if (tab.title === 'RECEIPTS') void navigation.go('app.receipts')
  else if (tab.title === 'NEWS') void navigation.go('app.announcements')
  else if (tab.title === 'LOYALTY') void navigation.go('app.loyalty')
}

function openStores({ build, navigation, orderType }: Uses, type: number, viewOnly = false): void {
  if (viewOnly) build.setViewOnly(true)
  orderType.setOrderType(type)
  void navigation.go('app.home')
}

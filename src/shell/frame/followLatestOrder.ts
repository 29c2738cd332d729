import { watch } from 'vue'
import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'
import { pointNamed } from '../../ordering/places/floors'
import { getPlace, isBrought } from '../../orders/tracking/place'

const CLOCK = 10_000

/** Keeps the order at the foot of the screens up to date: at every change of screen, and when app or network come back. */
export function followLatestOrder(use: Services): void {
  const { buildings, connection, events, frame, latestOrderBanner, loading, navigation, platform } = use
  const ask = () => void frame.reloadFooterOrder()
  const begin = () => {
    frame.arrangeFoot()
    ask()
  }
  navigation.onChange(begin)
  platform.lifecycle.onResume(() => {
    latestOrderBanner.updateClock()
    begin()
  })
  // The loading screen draws the landing screen ahead, with the order at its foot.
  void loading.reached('late').then(() => frame.arrangeFoot())
  watch(
    () => buildings.getBuildingId(),
    () => frame.arrangeFoot(),
  )
  platform.network.onChange((online) => online && ask())
  watch(
    () => connection.isOffline,
    (offline) => offline || ask(),
  )
  events.on('new-trade', ({ trade }) => frame.showLatestOrder(trade))
  watch(
    () => latestOrderBanner.latestOrderObject.id,
    (id) => void loading.reached('drawn').then(() => whenIdle(() => prepareDirections(use, id))),
    { immediate: true },
  )
  setInterval(() => latestOrderBanner.updateClock(), CLOCK)
}

/**
 * Fetches the directions to an order before its page opens. If they came later, they would push down what people read.
 */
function prepareDirections({ knownOrders, storeDetails, stores }: Services, orderId: number): void {
  const trade = knownOrders.get(orderId)?.trade
  const store = trade && stores.getStore(trade.storeId)
  if (!store || isBrought(trade)) return
  for (const name of new Set(trade.tradeItems.map((item) => item.collectionPointName || getPlace(trade)))) {
    const place = { storeId: store.id, meetingRoomId: pointNamed(store, name)?.id }
    if (place.meetingRoomId || !store.preDecidedCollectionPoint)
      storeDetails.getWaypoints(place).catch(() => {})
  }
}

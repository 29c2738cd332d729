import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { followLatestOrder } from './followLatestOrder'

test('the way to a running order is there before its page opens', async () => {
  const { services } = await startSignedIn('session-of-maya')
  const { frame, latestOrderBanner, loading, storeDetails, stores } = services
  await stores.list()
  followLatestOrder(services)
  await frame.reloadFooterOrder()
  expect(latestOrderBanner.latestOrderObject.id).toBeGreaterThan(0)
  loading.reach('drawn')
  await expect.poll(() => storeDetails.hasAskedWaypoints({ storeId: 11 })).toBe(true)
})

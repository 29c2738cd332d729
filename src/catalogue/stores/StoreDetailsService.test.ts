/*
 * Checks how answers about the way to a store are shared between calls, by counting the requests
 * that reach the backend.
 */
import { describe, expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

describe('the way to a store', () => {
  it('is asked for once for each place', async () => {
    const { services, backend } = await startSignedIn()
    const { storeDetails } = services
    const asked = () => backend.requestsTo('/store/waypoints').length
    backend.faults.set('/store/waypoints', { kind: 'refused', status: 500 })
    await expect(storeDetails.getWaypoints({ storeId: 11 })).rejects.toBeTruthy()
    backend.faults.clear()
    // Only a room above 0 enters the address, so "-1" and no room share one answer. The refused
    // request and this one make two.
    const { steps } = await storeDetails.getWaypoints({ storeId: 11, meetingRoomId: '-1' })
    expect(steps.map((step) => step.stepNumber)).toEqual([1, 2])
    await storeDetails.getWaypoints({ storeId: 11 })
    expect(asked()).toBe(2)
    await storeDetails.getWaypoints({ storeId: 11, meetingRoomId: 5 })
    expect(backend.requests.at(-1)!.url).toContain('?storeId=11&meetingRoomId=5')
  })
})

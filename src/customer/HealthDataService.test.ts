import { expect, test, vi } from 'vitest'
import { startSignedIn } from '../../testing/phone'

test('calories reach the health record only of those who want it and have allowed it', async () => {
  const { health, services } = await startSignedIn()
  const { customer, healthData } = services
  healthData.requestAppleHealthAccess()
  healthData.storeAppleHealthCalorieData(450)
  customer.load()!.appleHealthOptIn = true
  healthData.storeAppleHealthCalorieData(0)
  healthData.storeAppleHealthCalorieData(520)
  await vi.waitFor(() => expect(health.calories).toEqual([520]))
})

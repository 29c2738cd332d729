import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

test('a wish for choices is kept by the backend, and remembered', async () => {
  const { services, backend } = await startSignedIn()
  const { menuFeedback } = services
  backend.faults.set('/menuFeedback/getStoreFeedbackList', { kind: 'refused', status: 500 })
  await expect(menuFeedback.getMenuFeedbackByStore(11)).rejects.toBeTruthy()
  backend.faults.clear()
  await menuFeedback.addMenuFeedback(11, 11001)
  expect(await menuFeedback.getMenuFeedbackByStore(11)).toEqual([11001])
  for (const item of [11002, 11001]) menuFeedback.addMenuItemFeedbackByStore(11, item)
  expect(await menuFeedback.getMenuFeedbackByStore(11)).toEqual([11001, 11002])
})

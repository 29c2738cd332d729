/*
 * Checks when the notifications screen reports messages as read, with a signed-in phone and a
 * simulated backend. One test opens the screen twice, the other leaves it before a late answer
 * arrives. Both compare the `converted` marks in order.
 */
import { expect, it, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { RecentNotificationsCtrl } from './RecentNotificationsCtrl'

it('marks what is new during one visit, and reports it as read once', async () => {
  const { services, backend } = await startSignedIn()
  const reports = () => backend.requestsTo('/markNotificationsRead')
  const open = async () => {
    const screen = await visit(services, 'app.recent-notifications')
    const { notifications } = new RecentNotificationsCtrl(services, screen)
    await vi.waitFor(() => expect(notifications.answer).not.toBeNull())
    return notifications.answer?.map(({ converted }) => converted)
  }

  // The screen shows a copy made before the report, so the two unread messages, 3 and 1, still
  // carry false.
  expect(await open()).toEqual([false, false, true])
  await vi.waitFor(() => expect(reports()).toHaveLength(1))
  expect(await reports()[0]!.json()).toEqual({ notificationIdList: [3, 1] })

  await services.navigation.go('app.before-home')
  expect(await open()).toEqual([true, true, true])
  expect(reports()).toHaveLength(1)
})

it('leaves unread what came after somebody had left', async () => {
  const { backend, services } = await startSignedIn()
  backend.faults.set('/customer/recentNotifications', { kind: 'late', milliseconds: 50 })
  const screen = await visit(services, 'app.recent-notifications')
  // The answer takes 50 ms, so the query is still empty when the person leaves.
  expect(new RecentNotificationsCtrl(services, screen).notifications.answer).toBeNull()
  await services.navigation.go('app.before-home')
  const { state } = services.recentNotifications
  await vi.waitFor(() => expect(state.isKnown).toBe(true))
  // Gives a report that was wrongly sent the time to change the marks.
  await settled()
  expect(state.notifications.map(({ converted }) => converted)).toEqual([false, false, true])
})

import { expect, test } from 'vitest'
import { startSignedIn } from '../../testing/phone'
import { completeNotification } from './RecentNotificationsService'

test.each([
  ['a plain text', 'Lunch is ready', 'Lunch is ready'],
  ['escaped characters', String.raw`Caf\u00e9\nopen`, 'Café\nopen'],
  ['a backslash that escapes nothing', String.raw`C:\menu "today"`, String.raw`C:\menu "today"`],
  ['no text', null, ''],
])('a title with %s', (_what, title, shown) => {
  const sent = { title: title as string }
  expect(completeNotification(sent, 9)).toEqual({
    id: 0,
    title: shown,
    message: '',
    time: 9,
    converted: false,
  })
})

test('messages show as read at once; unknown ones are told to the backend all the same', async () => {
  const { backend, services } = await startSignedIn()
  const { recentNotifications } = services
  const [first] = await recentNotifications.retrieveRecentNotifications()
  expect(first?.converted).toBe(false)
  const marked = recentNotifications.markNotificationsRead([first!.id, 999])
  expect(recentNotifications.state.notifications[0]?.converted).toBe(true)
  await marked
  expect(await backend.requests.at(-1)!.json()).toEqual({ notificationIdList: [first!.id, 999] })
})

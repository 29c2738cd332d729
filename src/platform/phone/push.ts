/*
 * Connects the app with OneSignal: `start` attaches the handlers before it initializes the
 * service, and `read` turns each notification into the app's own message. `userId` waits for the
 * registration, for a limited time.
 */
import OneSignal, { type OSNotification } from '@onesignal/capacitor-plugin'
import type { PushAbility, PushMessage } from '../platform'
import { within } from '../within'

/** Milliseconds within which a phone with a network has been registered. */
const PATIENCE = 10_000

export const phonePush = (): PushAbility => ({
  start(applicationId, handlers) {
    const { Location, Notifications } = OneSignal
    Notifications.addEventListener('foregroundWillDisplay', (event) => {
      // Otherwise the phone would show the notification itself, besides what `received` does with
      // it.
      event.preventDefault(true)
      handlers.received(read(event.getNotification()))
    })
    Notifications.addEventListener('click', ({ notification, result }) =>
      handlers.opened(read(notification), result.actionId ?? ''),
    )
    // The push service needn't know where people are.
    OneSignal.initialize(applicationId).then(
      () => Location.setShared(false),
      () => {},
    )
  },
  requestPermission: async () =>
    (await OneSignal.Notifications.requestPermission(false)) ? 'granted' : 'denied',
  async userId() {
    const { pushSubscription } = OneSignal.User
    // Listens before it asks for the id, so that a registration in between isn't missed.
    const registered = new Promise<string>((resolve) =>
      pushSubscription.addEventListener('change', ({ current }) => current.id && resolve(current.id)),
    )
    const known = await within(PATIENCE, pushSubscription.getIdAsync()).catch(() => null)
    // An empty id counts as unknown too. The second wait starts after the first, so `null` may
    // take up to 20 seconds.
    return known || within(PATIENCE, registered).catch(() => null)
  },
  setTags: (tags) => void OneSignal.User.addTags(tags).catch(() => {}),
})

const read = ({ actionButtons, additionalData, body, title }: OSNotification): PushMessage => ({
  title,
  body,
  actionButtons: (actionButtons as { id: unknown }[] | undefined)?.map(({ id }) => ({ id: String(id) })),
  additionalData,
})

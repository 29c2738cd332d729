import type { Services } from '../foundation/services'

/** One screen back. Where a link opened the app nothing lies behind: then people begin as everybody without a session. */
export async function stepBack({
  navigation,
  session,
}: Pick<Services, 'navigation' | 'session'>): Promise<void> {
  if (navigation.previous) {
    navigation.back()
    return
  }
  await session.showEntrance()
  navigation.clearHistory()
}

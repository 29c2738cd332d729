import UpdateSheet from '../../../engagement/announcements/UpdateSheet.vue'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'

/** Tells once what is new in this version. If there is no answer, people hear no more of this version. */
export async function tellOfUpdate(use: Services, life: Lifetime): Promise<boolean> {
  const { announcements, build, platform, storage } = use
  const version = build.getVersion()
  if ((await storage.getLastVersion()) === version) return false
  const news = await announcements.getUpdateAnnouncements().catch(() => null)
  if (life.ended) return false
  await storage.setLastVersion(version)
  if (news) await life.openOne(() => platform.windows.open(UpdateSheet, { news }))
  return !!news
}

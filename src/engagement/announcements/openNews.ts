/*
 * Opens whatever a card or an announcement points to. Both entry points let destinationOf sort the
 * target into a kind, and follow() then acts on that kind. Announcements are the exception: they
 * open in a sheet, unless their whole text is a link that leads elsewhere. Sheets and the survey
 * modules are imported only when they are needed.
 */
import { fetchLate, openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { Announcement, AnnouncementCategory } from '../AnnouncementsService'
import { announcementLink, announcementParameters } from './announcementLink'
import { destinationOf, type Destination } from './destinationOf'

type News = readonly AnnouncementCategory[]

/** What a card leads to. `title`: the card's name. `news`: the announcements, of which it may open one. */
export interface NewsTarget {
  link: string
  params: Readonly<Record<string, unknown>>
  title: string
  news: News
}

/** Follows a card to a screen of the app, to another page, or to an announcement. */
export async function openNews(use: Services, life: Lifetime, target: NewsTarget): Promise<void> {
  const { link, news, params } = target
  const destination = destinationOf(link, params, use.build.settings.hostedPages.SHAPE_ORIGIN)
  // False for other kinds of destination, undefined if the news lacks that id. In the second case
  // follow() gets the destination, has no branch for it, and nothing opens.
  const announcement = destination?.to === 'announcement' && announcementOf(news, destination.id)
  if (announcement) await openAnnouncement(use, life, announcement)
  else if (destination) await follow(use, life, destination, target.title)
}

/** Shows an announcement, or follows its link if its text is nothing else. */
export async function openAnnouncement(
  use: Services,
  life: Lifetime,
  announcement: Announcement,
): Promise<void> {
  const link = announcementLink(announcement)
  const { SHAPE_ORIGIN } = use.build.settings.hostedPages
  const destination = link ? destinationOf(link, announcementParameters(announcement), SHAPE_ORIGIN) : null
  // A link to an announcement isn't followed from here; the sheet shows the announcement at hand
  // instead. The same happens when the link leads nowhere.
  if (destination && destination.to !== 'announcement')
    await follow(use, life, destination, announcement.name)
  else await openLate(use, life, () => import('./AnnouncementSheet.vue'), { announcement })
}

/**
 * Searches across all categories and returns the first match, so an announcement listed in two of
 * them is found once.
 */
export const announcementOf = (news: News, wanted: number): Announcement | undefined =>
  news.flatMap(({ announcements }) => announcements).find(({ id }) => id === wanted)

async function follow(use: Services, life: Lifetime, destination: Destination, title: string): Promise<void> {
  const { actions, navigation, notices } = use
  if (destination.to === 'screen') await navigation.follow(destination.screen.link, destination.screen.params)
  else if (destination.to === 'browser') notices.openLink(destination.address)
  else if (destination.to === 'frame') {
    await openLate(use, life, () => import('./PageSheet.vue'), { address: destination.address, title })
    // Recorded only after openLate has resolved; if it rejects, no close is recorded.
    actions.record('modal close', { modal: 'iframeGeneralModal' })
  } else if (destination.to === 'shape') {
    // The module may come back undefined, and then nothing opens. The survey branch below relies
    // on the same check.
    const module = await fetchLate(use, () => import('../shape/openShape'))
    await module?.openShape(use, life)
  } else if (destination.to === 'survey') {
    const module = await fetchLate(use, () => import('../../placedOrders/survey/openSurvey'))
    await module?.openSurvey(use, life, destination.id)
  }
}

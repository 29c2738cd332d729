import { isJsonString } from '../../foundation/values/text'
import { matchFullUrl, matchMarkDownUrl } from '../../foundation/values/links'
import type { Announcement } from '../AnnouncementsService'

type Told = Pick<Announcement, 'announcementDescription' | 'parameters'>

/** The whole text. One that can't be decoded shows as it came. */
export function announcementText({ announcementDescription = '' }: Told): string {
  try {
    return decodeURIComponent(announcementDescription)
  } catch {
    return announcementDescription
  }
}

/** The link of an announcement whose text is nothing else. Empty for one that people read. */
export function announcementLink(announcement: Told): string {
  const text = announcementText(announcement).trim()
  return matchMarkDownUrl(text) || matchFullUrl(text)
}

/** Parameters for the screen to which an announcement leads. Empty if they can't be read. */
export function announcementParameters({ parameters = '' }: Told): Record<string, unknown> {
  const given: unknown = isJsonString(parameters) ? JSON.parse(parameters) : null
  return typeof given === 'object' && given ? { ...given } : {}
}

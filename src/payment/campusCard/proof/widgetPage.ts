import type { CloudDocumentReply } from '../../../customer/SsoService'
import type { CloudRecord } from '../../../platform/platform'

/** The person whom the issuer's widget signs in. */
export interface WidgetUser {
  realId: string
  firstName: string
  lastName: string
  email: string
  institutionId: number
}

/** Address of the page, with the cloud document for its answer. */
export function widgetAddress(page: string, user: WidgetUser, collection: string, document: string): string {
  const query = { userData: JSON.stringify(user), docId: document, collectionName: collection }
  const parts = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `${page}?${parts.join('&')}`
}

/** The id of the card that the widget has linked, empty where it is the one that was sent; null without success. */
export const linkedCardIn = (record: CloudRecord | null): string | null =>
  decoded(record?.brazierAction) === 'success' ? decoded(record?.realId) : null

/** Id of the card in the document as it is read once, when the page is closed. There, only an id tells of success. */
export const linkedCardInReply = ({ fields }: CloudDocumentReply): string | null =>
  decoded(fields?.realId?.stringValue) || null

/** A value as the page meant it: it encodes what it writes. */
function decoded(value: unknown): string {
  try {
    return typeof value === 'string' ? decodeURIComponent(value) : ''
  } catch {
    return ''
  }
}

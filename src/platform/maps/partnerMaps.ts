/*
 * Answers questions about addresses with GET requests to the partner backend, and draws with
 * DrawnMap. Both find and suggest go through places, and every request goes through ask, which
 * rejects with a plain string unless the status is 200.
 */
import { browserHttp, type Fetch } from '../browser/http'
import type { FoundAddress, FoundPlace, Position } from '../platform'
import { DrawnMap } from './DrawnMap'
import type { MapProvider } from './index'

/** Addresses as the partner backend knows them, on a drawn map. */
export function partnerMaps(address: string, send?: Fetch): MapProvider {
  const http = browserHttp(send)

  async function ask<Reply>(question: string, about: Record<string, string | number>): Promise<Reply> {
    const query = new URLSearchParams(Object.entries(about).map(([name, value]) => [name, String(value)]))
    const { status, text } = await http.send({ method: 'GET', url: `${address}/${question}?${query}` })
    return status === 200 ? (JSON.parse(text) as Reply) : Promise.reject('UNKNOWN_ERROR')
  }

  // Without near, the spread adds nothing and only the text is sent.
  const places = (text: string, near?: Position) => ask<FoundPlace[]>('places', { text, ...near })

  return {
    async find(text) {
      const [first] = await places(text)
      return first?.position ?? Promise.reject('ZERO_RESULTS')
    },
    addressAt: (position) => ask<FoundAddress | null>('address', { ...position }),
    async suggest(text, { north, south, east, west }) {
      // The question takes a point, not an area, so the middle is sent: north 52 and south 50 give
      // latitude 51.
      const found = await places(text, { latitude: (north + south) / 2, longitude: (east + west) / 2 })
      return found.map((place) => ({ text: place.formattedAddress, find: async () => place }))
    },
    draw: async (element, { centre, zoom }) => new DrawnMap(element, centre, zoom),
  }
}

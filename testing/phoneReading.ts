/** An answer as a phone hands it on: it reads JSON itself, whatever it is asked for. */
export interface PhoneReply {
  status: number
  headers: Record<string, string>
  url: string
  data: unknown
}

export async function readByPhone(phone: 'android' | 'ios', response: Response): Promise<PhoneReply> {
  const { headers, status, url } = response
  const text = await response.text()
  const isJson = headers.get('Content-Type')?.includes('application/json')
  const data = isJson ? readers[phone](text.trim()) : text
  return { status, headers: Object.fromEntries(headers), url, data }
}

const readers = {
  /** Takes the quotes off a text, and leaves what is marked in it. A text that can't be read stays as it is. */
  android(text: string): unknown {
    if (/^".*"$/.test(text)) return text.slice(1, -1)
    try {
      return JSON.parse(text)
    } catch {
      return text
    }
  },
  /** Turns an answer that can't be read into words about an error, in the phone's language. */
  ios(text: string): unknown {
    try {
      return JSON.parse(text)
    } catch {
      return 'Die Daten konnten nicht gelesen werden.'
    }
  },
}

import { handleInput } from './handleInput'

/** Cleans the values of the query. What follows a second "?" goes. */
export function cleanAddress(address: string): string {
  const [base, query] = address.split('?')
  if (!query) return address
  try {
    const pairs = [...new URLSearchParams(query)].map(
      ([key, value]) => `${key}=${keepApart(handleInput(value))}`,
    )
    return `${base}?${pairs.join('&')}`
  } catch {
    return address
  }
}

/** Characters that would end the value, or be read as another one, stay escaped. */
function keepApart(value: string): string {
  return value.replace(/[%&+#?]/g, encodeURIComponent)
}

/** Names of fields that must arrive as they were typed. */
const secret = /(password\d?|passcode|token|totp|secret|verifier)$/i

/** Cleans every text of a request body in place, except secrets. */
export function cleanBody(body: object): void {
  const fields = body as Record<string, unknown>
  for (const [name, value] of Object.entries(fields)) {
    if (typeof value === 'string' && !secret.test(name)) fields[name] = handleInput(value)
    else if (typeof value === 'object' && value) cleanBody(value)
  }
}

/** The token in the address to which an issuer's sign-in leads; null for every other address on the way. */
export function tokenInAddress(address: string): string | null {
  if (address.includes('token=')) return address.split('token=')[1] || null
  if (address.includes('ssoValidation=')) return keyIn(address)
  return /\?skey=/i.test(address) ? /skey=([^&]*)/i.exec(address)![1] || null : null
}

function keyIn(address: string): string | null {
  try {
    const validation = decodeURIComponent(address).split('ssoValidation=')[1]!
    const { DSKey } = JSON.parse(validation) as { DSKey?: string | number }
    return DSKey ? String(DSKey) : null
  } catch {
    return null
  }
}

/** The token in the assertion, which the page shows as text: its marks are escaped in the markup. */
export const tokenInAssertion = (markup: string): string | null =>
  /AccessToken&gt;(.*?)&lt;/s.exec(markup)?.[1] || null

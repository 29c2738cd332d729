/** The token by which the survey platform knows people. It is no secret: anybody can compute it from the ids. */
export async function buildTokenPayload(customerId: number | '', buildingId: number): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(String(customerId)))
  const digits = Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0'))
  return `${digits.join('')}::${buildingId}`
}

export async function buildShapeUrl(origin: string, ...who: [number | '', number]): Promise<string> {
  return `${origin}/login?token=${encodeURIComponent(await buildTokenPayload(...who))}`
}

/** Whether a link leads to the surveys, on whichever page of their platform. */
export const isShapeOriginUrl = (origin: string, link: string): boolean => link.startsWith(`${origin}/`)

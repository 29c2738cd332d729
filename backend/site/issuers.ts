interface Issuer {
  id: number
  name: string
  externalName?: string
  authType: string
  authURL?: string
  authEmbedded?: boolean
  tesselEssoAssertionUrl?: string
  usernameText?: string
  passwordText?: string
}

/** Issuers of the campus cards that a site takes. Their pages lie below `pages`. */
export function issuersAt(buildingId: number, pages: string): Issuer[] {
  const campus: Issuer[] = [
    { id: 1, name: 'Weavers’ College', authType: 'url', authURL: `${pages}/college` },
    {
      id: 2,
      name: 'Mill Lane Institute',
      authType: 'esso',
      authURL: `${pages}/institute`,
      tesselEssoAssertionUrl: `${pages}/assertion`,
    },
    {
      id: 3,
      name: 'Town Library',
      authType: 'password',
      usernameText: 'Reader number',
      passwordText: 'PIN',
    },
    { id: 4, name: 'Students’ Union', authType: 'widget', authEmbedded: true },
    /** The build's settings keep this issuer for the campus's own people. */
    { id: 7, name: 'Spinners’ Hall', authType: 'manual', usernameText: 'Email' },
  ]
  const quay: Issuer = {
    id: 5,
    name: 'Campus card office',
    externalName: 'Quay Card',
    authType: 'manual',
    usernameText: 'Card number',
  }
  const laboratories: Issuer = { id: 6, name: 'Longshore Payroll', authType: 'manual' }
  return { 2: campus, 4: [laboratories], 6: [quay] }[buildingId] ?? []
}

/** Tokens that the issuers' pages hand over once somebody has signed in there. Each counts once. */
export class IssuerTokens {
  private readonly open = new Set<string>()

  issue(): string {
    const token = crypto.randomUUID()
    this.open.add(token)
    return token
  }

  accept(token = ''): boolean {
    return this.open.delete(token)
  }
}

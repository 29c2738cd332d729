import type { Services } from '../../foundation/services'

export interface RecentSearch {
  /** Text as it was typed. */
  searchString: string
  searchDate: Date | string | null
}

/** Searches by customer, then by building, the oldest first. */
type Stored = Record<string, Record<string, RecentSearch[]>>

const KEY = 'cachedSearchData'

/** What a customer searched for at a building, kept on the phone. */
export class RecentSearches {
  constructor(
    private readonly use: Services,
    private readonly customerId: number,
    private readonly buildingId: number,
  ) {}

  /** Reads the searches of before; empty when the storage fails. */
  async read(): Promise<readonly RecentSearch[]> {
    return this.listIn(await this.stored().catch(() => ({})))
  }

  /** Remembers a search, unless the same is known, perhaps with other capitals. */
  async add(searchString: string): Promise<void> {
    const stored = await this.stored()
    const before = this.listIn(stored)
    const wanted = searchString.toLowerCase()
    if (before.some((search) => search.searchString.toLowerCase() === wanted)) return
    const searches = [...before, { searchString, searchDate: new Date() }]
    await this.use.storage.setCustomData(KEY, {
      ...stored,
      [this.customerId]: { ...stored[this.customerId], [this.buildingId]: searches },
    })
  }

  private async stored(): Promise<Stored> {
    return (await this.use.storage.getCustomData<Stored>(KEY)) ?? {}
  }

  private listIn(stored: Stored): RecentSearch[] {
    return stored[this.customerId]?.[this.buildingId] ?? []
  }
}

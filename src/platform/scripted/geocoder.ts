import type { FoundAddress, FoundPlace, Geocoder, Position } from '../platform'

/** Knows the addresses that a test has put on its map. */
export class ScriptedGeocoder implements Geocoder {
  readonly map: Record<string, Position> = {}
  readonly asked: string[] = []
  /** What is found at any place. A test may replace it by a refusal. */
  answer: () => Promise<FoundAddress | null> = async () => null
  suggestions: FoundPlace[] = []
  readonly lookedUp: Position[] = []

  async find(address: string): Promise<Position> {
    this.asked.push(address)
    return this.map[address] ?? Promise.reject('ZERO_RESULTS')
  }

  addressAt(position: Position): Promise<FoundAddress | null> {
    this.lookedUp.push(position)
    return this.answer()
  }

  async suggest(text: string) {
    return this.suggestions
      .filter(({ name }) => name.includes(text))
      .map((place) => ({ text: place.formattedAddress, find: async () => place }))
  }
}

import type { Geocoder, Position } from '../platform'

/** Knows the addresses that a test has put on its map. */
export class ScriptedGeocoder implements Geocoder {
  readonly map: Record<string, Position> = {}
  readonly asked: string[] = []

  async find(address: string): Promise<Position> {
    this.asked.push(address)
    return this.map[address] ?? Promise.reject('ZERO_RESULTS')
  }
}

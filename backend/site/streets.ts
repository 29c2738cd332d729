import type { FoundPlace, Position } from '../../src/platform/platform'
import type { BuildingRecord } from './buildings'

/** Streets from the north to the south; the town begins anew after the last one. */
const streets = [
  'Quayside',
  'Mill Lane',
  'Redcliffe Parade',
  'Orchard Row',
  'Lantern Street',
  'Weavers Walk',
  'Bakers Yard',
  'St Anne’s Road',
]

/** Degrees between two streets, and between two houses of a street. */
const STREET = 0.0012
const HOUSE = 0.0002
const HOUSES = 60

const countries: Record<string, string> = { GB: 'United Kingdom', DE: 'Germany', NL: 'Netherlands' }

/** An address in the made-up town around each of the sites: every point of the map has one. */
export function addressAt(
  { latitude, longitude }: Position,
  buildings: readonly BuildingRecord[],
): FoundPlace {
  const row = Math.round(-latitude / STREET)
  const house = Math.round(longitude / HOUSE)
  const street = `${wrapped(house, HOUSES) + 1} ${streets[wrapped(row, streets.length)]}`
  const town = buildings.toSorted((a, b) => distance(a, latitude) - distance(b, latitude))[0]
  const country = countries[town?.country ?? ''] ?? 'United Kingdom'
  const position = { latitude: -row * STREET, longitude: house * HOUSE }
  return {
    name: street,
    formattedAddress: [street, town?.addressLineTwo, country].join(', '),
    postcode: town?.postcode ?? '',
    position,
    area: null,
  }
}

/** The streets near a place whose name holds the text. A number in front names the house. */
export function placesLike(text: string, near: Position, buildings: readonly BuildingRecord[]): FoundPlace[] {
  const [, number, name = ''] = /^\s*(\d*)\s*([^,]*)/.exec(text) ?? []
  const row = Math.round(-near.latitude / STREET)
  const house = Math.round(near.longitude / HOUSE)
  return streets.flatMap((street, place) => {
    if (!name.trim() || !street.toLowerCase().includes(name.trim().toLowerCase())) return []
    const rows = wrapped(place - row, streets.length)
    const houses = number ? wrapped(Number(number) - 1 - house, HOUSES) : 0
    const position = { latitude: -(row + rows) * STREET, longitude: (house + houses) * HOUSE }
    return [addressAt(position, buildings)]
  })
}

const wrapped = (number: number, length: number) => ((number % length) + length) % length

const distance = (one: BuildingRecord, latitude: number) => Math.abs(one.topLeftLatitude - latitude)

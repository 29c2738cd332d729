import type { Services } from '../../foundation/services'
import { aFlag, anId, aNumber, aText, listOf, recordOf } from '../../foundation/values/reader'
import { sections, type SectionSite } from './sections'

/** A section in the order that the customer has chosen, as the phone keeps it. */
export interface HomePageSection {
  id: number
  name: string
  /** True: the section doesn't apply to the site where the order was saved. */
  hidden?: boolean
  /** The place on the screen, from 1 on. */
  ordinality: number
}

const KEY = 'homePageItems'

const reader = listOf(
  recordOf<HomePageSection>({ id: anId, name: aText, 'hidden?': aFlag, ordinality: aNumber }),
)

/** The stored sections, and after them those that the app has got since. */
export function withAllSections(stored: readonly HomePageSection[]): HomePageSection[] {
  const named = stored.map((one) => ({
    ...one,
    name: sections.find(({ id }) => id === one.id)?.name ?? one.name,
  }))
  const last = Math.max(0, ...stored.map(({ ordinality }) => ordinality))
  const missing = sections.filter(({ id }) => !stored.some((one) => one.id === id))
  return [...named, ...missing.map(({ id, name }, place) => ({ id, name, ordinality: last + place + 1 }))]
}

/** Hides the sections that don't apply to the site, and those of other builds. */
export const withHidden = (list: readonly HomePageSection[], site: SectionSite): HomePageSection[] =>
  list.map((one) => ({ ...one, hidden: !sections.find(({ id }) => id === one.id)?.applies(site) }))

/** Moves a section to the place of another one. */
export function moveSection(
  list: readonly HomePageSection[],
  id: number,
  toPlaceOf: number,
): HomePageSection[] {
  const [from, to] = [id, toPlaceOf].map((wanted) => list.findIndex((one) => one.id === wanted)) as [
    number,
    number,
  ]
  if (from < 0 || to < 0) return [...list]
  return list
    .toSpliced(from, 1)
    .toSpliced(to, 0, list[from]!)
    .map((one, place) => ({ ...one, ordinality: place + 1 }))
}

export async function storedSections({ storage }: Services): Promise<HomePageSection[]> {
  return withAllSections(reader.read(await storage.getCustomData(KEY).catch(() => null)) ?? [])
}

/** Stores the order. True: the phone has it. It is read back because a full phone reports no error. */
export async function storeSections(
  { storage }: Services,
  list: readonly HomePageSection[],
): Promise<boolean> {
  await storage.setCustomData(KEY, list)
  const kept = await storage.getCustomData(KEY).catch(() => null)
  return JSON.stringify(kept) === JSON.stringify(list)
}

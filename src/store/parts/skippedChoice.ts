import type { MenuSubcategory } from '../../catalogue/records/menu'

/** For each store, the sets of parts between which people didn't want to choose. */
export type SkippedChoices = Readonly<Record<string, Readonly<Record<string, boolean>>>>

type Parts = readonly Pick<MenuSubcategory, 'id'>[]

export const isSkipped = (skipped: SkippedChoices | null, storeId: number, parts: Parts): boolean =>
  skipped?.[storeId]?.[chooserKey(parts)] === true

export const withSkipped = (
  skipped: SkippedChoices | null,
  storeId: number,
  parts: Parts,
): SkippedChoices => ({
  ...skipped,
  [storeId]: { [chooserKey(parts)]: true },
})

/** A key for the parts of a menu. It leaves out the app's own, such as what is popular, which come and go. */
const chooserKey = (parts: Parts): string =>
  parts
    .filter(({ id }) => id > -1)
    .map(({ id }) => String(id))
    .toSorted()
    .join(',')

import type { MenuSubcategory } from '../../catalogue/records/menu'

/** The parts of each store's menu when somebody didn't want to choose between them any more. */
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

/** Tells whether a menu still has the same parts. The app's own, such as what is popular, come and go. */
const chooserKey = (parts: Parts): string =>
  parts
    .filter(({ id }) => id > -1)
    .map(({ id }) => String(id))
    .toSorted()
    .join(',')

import type { MenuSubcategory } from '../../catalogue/records/menu'

/** By store: the parts of its menu when somebody didn't want to choose between them any more. */
export type SkippedChoices = Readonly<Record<string, Readonly<Record<string, boolean>>>>

type Parts = readonly Pick<MenuSubcategory, 'id'>[]

/** Other parts are another choice. Popular dishes and the like come and go. */
export const choiceKey = (parts: Parts): string =>
  parts
    .filter(({ id }) => id > -1)
    .map(({ id }) => String(id))
    .toSorted()
    .join()

export const isSkipped = (skipped: SkippedChoices | null, storeId: number, parts: Parts): boolean =>
  skipped?.[storeId]?.[choiceKey(parts)] === true

export const withSkipped = (
  skipped: SkippedChoices | null,
  storeId: number,
  parts: Parts,
): SkippedChoices => ({
  ...skipped,
  [storeId]: { [choiceKey(parts)]: true },
})

/**
 * The record in the words that it carries for this language: `{ name: 'Milk', fr: { name: 'Lait' } }`.
 * A field that has none there keeps its text.
 */
export function relabelled<Entry extends object>(
  record: Entry,
  language: string,
  fields: readonly (keyof Entry & string)[],
): Entry {
  const words = (record as Record<string, unknown>)[language]
  if (typeof words !== 'object' || words === null) return record
  const own = fields.filter((field) => (words as Partial<Entry>)[field])
  return { ...record, ...Object.fromEntries(own.map((field) => [field, (words as Entry)[field]])) }
}

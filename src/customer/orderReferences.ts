import { aFlag, anId, aText, each, listOrNothing, recordOf } from '../foundation/values/reader'

/** What an institution wants to know of an order that it pays. */
export const referenceFields = [
  'operatingUnit',
  'department',
  'fundType',
  'source',
  'function',
  'purpose',
  'project',
  'activity',
] as const

export type ReferenceField = (typeof referenceFields)[number]
export type OrderReferences = Readonly<Record<ReferenceField, string>>

export const noReferences = () =>
  Object.fromEntries(referenceFields.map((field) => [field, ''])) as OrderReferences

interface ReferenceAnswer {
  matched?: boolean
  /** Whom it names. */
  name?: string
}

/** What the backend says of them. It says nothing of those that needn't be there. */
export interface CheckedReferences extends Partial<Record<ReferenceField, ReferenceAnswer>> {
  allFieldsMatched: boolean
  /** The accounts that they open. */
  validatedAllowances: { allowanceId: number }[]
}

const answer = recordOf<ReferenceAnswer>({ 'matched?': aFlag, 'name?': aText })

export const checkedReferences = recordOf<CheckedReferences>({
  allFieldsMatched: aFlag,
  validatedAllowances: listOrNothing(recordOf<{ allowanceId: number }>({ allowanceId: anId })),
  ...each(answer, 'operatingUnit?', 'department?', 'fundType?', 'source?', 'function?'),
})

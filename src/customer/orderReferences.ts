import { aFlag, anId, aText, each, listOrNothing, recordOf } from '../foundation/values/reader'

/** References that an institution asks for with an order that it pays. */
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
  /** Name of the department, project or fund that the reference stands for. */
  name?: string
}

/** The backend's answer to references. It leaves out those that aren't needed. */
export interface CheckedReferences extends Partial<Record<ReferenceField, ReferenceAnswer>> {
  allFieldsMatched: boolean
  /** Allowances that the references open. */
  validatedAllowances: { allowanceId: number }[]
}

const answer = recordOf<ReferenceAnswer>({ 'matched?': aFlag, 'name?': aText })

export const checkedReferences = recordOf<CheckedReferences>({
  allFieldsMatched: aFlag,
  validatedAllowances: listOrNothing(recordOf<{ allowanceId: number }>({ allowanceId: anId })),
  ...each(answer, 'operatingUnit?', 'department?', 'fundType?', 'source?', 'function?'),
})

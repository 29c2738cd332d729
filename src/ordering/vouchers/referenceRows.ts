/*
 * Describes the fields of an order's references as data, together with their text keys.
 */
import type { ReferenceField } from '../../customer/orderReferences'
import type { TextKey } from '../../foundation/texts/keys'

interface ReferenceRow {
  field: ReferenceField
  label: TextKey
  /** The reference as the institution writes it. */
  example: string
  isRequired?: boolean
}

/**
 * ReferencesCtrl walks these rows in order: its check names the first required one that is still
 * empty, and its text joins the filled ones in the same sequence, so moving a row changes both.
 */
export const referenceRows: readonly ReferenceRow[] = [
  { field: 'operatingUnit', label: 'OPERATING_UNIT', example: '123', isRequired: true },
  { field: 'department', label: 'DEPARTMENT', example: '123456', isRequired: true },
  { field: 'fundType', label: 'FUND_TYPE', example: '123', isRequired: true },
  { field: 'source', label: 'SOURCE', example: '123456', isRequired: true },
  { field: 'function', label: 'FUNCTION', example: '123', isRequired: true },
  { field: 'purpose', label: 'PURPOSE', example: '12345' },
  { field: 'project', label: 'PROJECT', example: '12345678' },
  { field: 'activity', label: 'ACTIVITY', example: '123456' },
]

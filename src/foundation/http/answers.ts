/**
 * Tells an answer from what a backend in trouble sends in its place: cut JSON, which arrives as a text, null, or a record
 * that tells of an error.
 */
export type IsAnswer = (reply: unknown) => boolean

/** Networks of companies and hotels answer with a page of their own until somebody has agreed to their rules. */
export const isNoPage: IsAnswer = (reply) => typeof reply !== 'string' || !reply.trimStart().startsWith('<')

export const isRecord = (reply: unknown): reply is Readonly<Record<string, unknown>> =>
  typeof reply === 'object' && reply !== null && !Array.isArray(reply)

/** A record that is nothing without this field. */
export const recordWith =
  (field: string): IsAnswer =>
  (reply) =>
    isRecord(reply) && (reply[field] ?? null) !== null

export const hasId = recordWith('id')

/** "There is none": an empty body arrives as a record without fields. */
const isEmpty: IsAnswer = (reply) => reply === '' || (isRecord(reply) && Object.keys(reply).length === 0)

export const orNone =
  (isAnswer: IsAnswer): IsAnswer =>
  (reply) =>
    isEmpty(reply) || isAnswer(reply)

/** A record that may lack any of its fields, or all. */
export const recordOf = (...fields: readonly string[]): IsAnswer =>
  orNone((reply) => isRecord(reply) && fields.some((field) => field in reply))

/** A record in which each entry stands under the id of what it tells about. */
export const isById: IsAnswer = (reply) =>
  isRecord(reply) && Object.keys(reply).every((key) => /^-?\d+$/.test(key))

/** Some entries may be broken, which is for the owner of the list to mend, but not all. */
export const listOfAny =
  (isEntry: IsAnswer): IsAnswer =>
  (reply) =>
    Array.isArray(reply) && (reply.length === 0 || reply.some(isEntry))

export const isNumber: IsAnswer = (reply) => typeof reply === 'number'

/** A name or an address, as programs write them. */
export const isWord: IsAnswer = (reply) => typeof reply === 'string' && /^[\w.:/%~-]+$/.test(reply)

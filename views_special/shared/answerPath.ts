const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

/**
 * Path of the cloud document that the page's address names for its answer. Anybody can make up an address: a page
 * writes to its own collection alone, and to names that nobody can guess. `name`: how those look.
 */
export function answerPath(query: string, collection: string, name = uuid): string {
  const asked = new URLSearchParams(query)
  const document = asked.get('docId') ?? ''
  if (asked.get('collectionName') !== collection || !name.test(document))
    throw new Error('The address names no document for the answer')
  return `${collection}/${document}`
}

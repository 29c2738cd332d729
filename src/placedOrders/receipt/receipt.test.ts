/*
 * Checks that sharing an order's receipt hands over a document with its dishes, and that each
 * failure shows the same message and shares nothing.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

test('a receipt is shared under the number of its order; where that fails, people are told', async () => {
  const { backend, documents, services, shown } = await startSignedIn()
  const [order] = backend.site.trades.of(101)
  const share = () => services.pdfInvoice.share(order!.id)
  await share()
  expect(documents.shared.get(`receipt_${order!.id}.pdf`)).toContain('Garden bowl')
  expect(shown).toEqual([])

  documents.available = false
  await share()
  documents.available = true
  // These bodies come with status 200 but hold no receipt. Together with the unavailable documents
  // they make four failures.
  for (const body of [{ htmlString: null }, { error: 'none' }, []]) {
    backend.faults.set('/reports/htmlString', { kind: 'refused', status: 200, body })
    await share()
  }
  expect(shown).toEqual(
    Array(4).fill(expect.objectContaining({ message: 'Please try again. ', title: 'Error' })),
  )
  expect(documents.shared.size).toBe(1)
})

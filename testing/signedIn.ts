import { startBackend } from './backend'
import { startFoundation } from './foundation'

/** Maya's phone once the app has loaded, with a demonstration backend of its own. */
export async function signedIn(token = 'session-of-maya') {
  const backend = startBackend()
  const phone = startFoundation(backend.fetch)
  const { connection, customer, loading, storage } = phone.services
  await storage.setLocalToken(token)
  connection.start()
  loading.finish()
  await customer.retrieve()
  return { ...phone, backend }
}

import { expect, test } from 'vitest'
import { startPhone } from '../../testing/phone'

test('pictures lie at the build’s own address until the backend has named another', async () => {
  const { backend, services } = await startPhone()
  const { connection, images } = services
  connection.setServerOffline(true)
  expect(await images.getImgUrl()).toBe('https://site.test/images')
  expect(backend.requests).toHaveLength(0)

  connection.setServerOffline(false)
  backend.faults.set('/url/img', { kind: 'malformed', body: '"https://pictures.example"' })
  await images.getImgUrl()
  expect(images.imgUrl).toBe('https://pictures.example')
})

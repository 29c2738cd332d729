import { expect, test } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'

test('a kitchen that changes its menu lets every screen know, through one listener', async () => {
  const { services, backend } = await startSignedIn()
  const { events, liveMenus } = services
  const told: boolean[] = []
  events.on('menuJson-11', ({ changed }) => told.push(changed))
  liveMenus.realtimeMenuListen(11)
  liveMenus.realtimeMenuListen(11)
  liveMenus.realtimeMenuStopListen(12)
  await expect.poll(() => told).toEqual([false])
  const rename = (name: string) => changeMenu(backend.site, 11, (menu) => (menu[0]!.name = name))
  rename('Lunch')
  await expect.poll(() => told).toEqual([false, true])
  services.menus.resetLoadedData()
  rename('Supper')
  await settled()
  expect(told).toHaveLength(2)
  liveMenus.realtimeMenuListen(11)
  await expect.poll(() => told).toEqual([false, true, false])
})

import { expect, test } from 'vitest'
import { itemNamed } from '../backend/site/offers'
import { checkAccess, openApp } from './app'

test('people weigh a salad, and scan a dish of another outlet, which opens there', async () => {
  const { page, address, backend } = await openApp()
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const scan = async (code: string) => {
    await page.getByRole('button', { name: 'Scan', exact: true }).tap()
    const field = page.getByRole('textbox', { name: 'Enter code' })
    await field.fill(code)
    await checkAccess(page)
    await field.press('Enter')
  }

  await page.goto(`${address}/login?t=session-of-sanne`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/store/81`)
  await scan('weight 0,35kg')
  await page.getByRole('radio', { name: 'Warme keuken' }).tap()
  await checkAccess(page)
  await button('Confirm').tap()
  await button('Add to cart €6.26').tap()
  await button(/View cart/i).tap()
  await page.getByRole('group', { name: 'Warme keuken' }).waitFor()

  await page.goto(`${address}/partner/_demo/person?with=session-of-maya`)
  await page.waitForURL('**/app/before-home')
  await page.goto(`${address}/app/store/12`)
  await scan(itemNamed(backend.site.menus, 11, 'Garden bowl').menuItemLevels[0]!.qrCode)
  await page.getByText('only available from Green Kitchen').waitFor()
  await button('Change').tap()
  await page.waitForURL('**/app/store/11')
  await page.getByRole('heading', { name: 'Garden bowl' }).waitFor()
  await expect.poll(() => button(/^Add to cart/).isVisible()).toBe(true)
})

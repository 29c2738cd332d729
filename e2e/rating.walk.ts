/*
 * Walks one person through rating the last order, with the network lost on the way, and through a
 * survey on the next visit. The steps depend on each other: the rating has to be sent before the
 * reload, after which the survey takes its place. The page shows what people see, and
 * `backend.site` shows what was kept.
 */
import { expect, test } from 'vitest'
import { checkAccess, openApp } from './app'
import { personAt } from '../testing/people'

test('people say what they think: of their last order, then in a survey, whatever the network does', async () => {
  const { page, address, backend, loseNetwork } = await openApp()
  const tom = personAt(backend.site, 'Tom')
  Object.assign(tom.customer, { building: 1, allergies: [{ allergenId: 1, allergic: false }] })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await page.goto(`${address}/login?t=session-of-tom`)

  await page.getByRole('heading', { name: 'How was your order at Green Kitchen?' }).waitFor()
  await page.locator('ion-modal').getByText('Turkey club').waitFor()
  await checkAccess(page)
  // Two stars fall under the rule of 3 or less, so the first Submit below is turned down until
  // there is a comment.
  await page.getByRole('radio', { name: 'Rate 2' }).locator('..').tap()
  await button('Food').tap()
  // The button looks disabled, and says why.
  await button('Submit').tap({ force: true })
  await page.getByText('Ratings of 3 stars or less require a comment').waitFor()
  await button('OK').tap()
  await page.locator('ion-alert').waitFor({ state: 'detached' })
  const comment = page.getByRole('textbox', { name: 'Leave a comment' })
  await comment.fill('The bread was dry')
  // A tap beside the window closes the keyboard, and the words stay.
  await page.locator('ion-modal').tap({ position: { x: 195, y: 10 } })
  await checkAccess(page)

  // The failed sending must leave the window open with its comment, so that the same button can
  // send it once the network is back.
  await loseNetwork()
  await button('Submit').tap()
  await page.getByRole('heading', { name: 'Your Rating Was Not Sent' }).waitFor()
  await button('OK').tap()
  await page.context().setOffline(false)
  expect(await comment.inputValue()).toBe('The bread was dry')
  await button('Submit').tap()
  // The window closes only after the rating has gone out, so this wait also keeps the reload from
  // cutting the sending short.
  await expect.poll(() => page.locator('ion-modal').count()).toBe(0)

  // One question a visit is enough.
  await page.reload()
  await page.getByRole('heading', { name: 'What would you order more often?' }).waitFor()
  expect(backend.site.trades.of(103)[0]).toMatchObject({ rating: 2, ratingComments: 'The bread was dry' })
  await checkAccess(page)
  await page.getByRole('checkbox', { name: 'Hot dishes' }).tap()
  await button('Next question').tap()
  await page.getByRole('textbox', { name: 'Anything we should know?' }).fill('More soup')
  await button('Submit').tap()
  await expect.poll(() => page.locator('ion-modal').count()).toBe(0)
  // `toMatchObject` compares the length of arrays, so there must be exactly one set of answers,
  // with the choice first and the text second.
  expect(backend.site.surveyAnswers).toMatchObject([
    { answers: [{ answer_list: [{ answer_id: '212' }] }, { answer_text: 'More soup' }] },
  ])
})

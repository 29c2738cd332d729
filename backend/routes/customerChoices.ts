import { toggled } from '../../src/foundation/values/lists'
import { body, signedIn, type Family } from '../family'
import type { Customer } from '../../src/customer/customer'

/** Choices of a customer: what they prefer, mark and read. */
const customerChoices: Family = (app) => {
  app.get('/customer/getFilters', (c) => c.json(signedIn(c).filters))
  app.post('/customer/updateFilters', async (c) => {
    signedIn(c).filters = await body(c)
    return c.json({ success: true })
  })

  app.post('/customer/updateShowCalories', async (c) => {
    const { showCalories = true } = await body<{ showCalories: boolean }>(c)
    signedIn(c).customer.showCalories = showCalories
    return c.json({ success: true })
  })
  app.post('/customer/updateSecondaryAttribute', async (c) => {
    const { id: _id, building: _building, ...attributes } = await body<Customer>(c)
    Object.assign(signedIn(c).customer, attributes)
    return c.json({ success: true })
  })

  app.get('/customer/getMenuItemFavourites', (c) => c.json(signedIn(c).favouriteItems))
  app.post('/customer/updateMenuItemFavourite', async (c) => {
    const { menuItemId = 0, favourite = false } = await body<{ menuItemId: number; favourite: boolean }>(c)
    const account = signedIn(c)
    account.favouriteItems = toggled(account.favouriteItems, menuItemId, favourite)
    return c.json({ success: true })
  })

  app.post('/mealPlan/editSubscription', async (c) => {
    const { mealPlanId = 0, active = false } = await body<{ mealPlanId: number; active: boolean }>(c)
    const account = signedIn(c)
    account.mealPlans = toggled(account.mealPlans, mealPlanId, active)
    return c.json({ success: true })
  })

  app.get('/customer/recentNotifications', (c) => c.json(signedIn(c).notifications))
  app.post('/customer/markNotificationsRead', async (c) => {
    const { notificationIdList = [] } = await body<{ notificationIdList: number[] }>(c)
    for (const notification of signedIn(c).notifications)
      if (notificationIdList.includes(notification.id)) notification.converted = true
    return c.json({ success: true })
  })

  app.get('/sso/hasNotAcceptedTermsAndConditions', (c) => c.json({ success: !signedIn(c).termsAccepted }))
  app.post('/sso/termsAndConditionsAccepted', async (c) => {
    const { newsOptIn = false, promotionsOptIn = false } = await body<{
      newsOptIn: boolean
      promotionsOptIn: boolean
    }>(c)
    const account = signedIn(c)
    account.termsAccepted = true
    Object.assign(account.customer, { newsOptIn, promotionsOptIn })
    return c.json({ success: true })
  })
}

export default customerChoices

import type { Services } from '../../foundation/services'
import { askForPush, findPosition } from './permissions'
import { downloadMenus } from './site'
import { loadRoles, steps, type StepName } from './steps'

const POSITION_PATIENCE = 30_000

/** What is asked for in another way than on the loading screen, or lies on the phone alone. */
const apart: readonly StepName[] = [
  'session',
  'customer',
  'roles',
  'stores',
  'buildings',
  'partner',
  'application',
  'closedNews',
]

/** Brings everything up to date behind the first screen. Nobody waits for any of it, and no failure matters. */
export async function refreshInBackground(use: Services): Promise<void> {
  const { customerCode, partner, paymentProvider, savedCards, tesselAccounts } = use
  const outcomes = Promise.allSettled([
    validate(use),
    refreshCustomer(use),
    refreshRoles(use),
    tesselAccounts.getTesselWalletsGeneral(),
    findPosition(use, POSITION_PATIENCE).then(() => askForPush(use)),
    savedCards.refreshAll(),
    ...steps.filter(({ name }) => !apart.includes(name)).map(async ({ run }) => run(use)),
    partner.retrieve(true),
    partner.retrieveApplication(true),
    refreshStores(use),
    use.promotions.promotions(),
    use.buildings.refresh().finally(() => paymentProvider.choosePaymentProvider()),
    checkVersion(use),
  ])
  customerCode.clear()
  await outcomes
}

async function validate({ actions, customer, user }: Services): Promise<void> {
  try {
    const { valid, userId, username } = await user.validateToken()
    actions.record('loading token validation in background', { valid })
    customer.setUser(userId, username)
  } catch {
    actions.record('token validation in background error', {}, false, true)
  }
}

async function refreshCustomer({ allowances, announcements, customer, paymentProvider }: Services) {
  const record = await customer.retrieve()
  if (!record?.building) return
  paymentProvider.choosePaymentProvider()
  await Promise.allSettled([
    allowances.listAllowances(record.building),
    announcements.fetchBuildingAnnouncements(),
  ])
}

/** Where the backend names no store for a kiosk, the one that it has just opened stays its own. */
async function refreshRoles(use: Services): Promise<void> {
  const { state } = use.session
  const { kioskStoreId } = state
  await loadRoles(use)
  if (state.isKioskTablet && state.kioskStoreId === -1) use.session.learn({ kioskStoreId })
}

async function refreshStores(use: Services): Promise<void> {
  const [first] = await use.stores.list()
  if (first) use.nutrition.fetchAllergens(first.id).catch(() => {})
  await downloadMenus(use)
}

/** A build that the backend no longer serves stays on the loading screen, and leads to the update. */
async function checkVersion({ loading, navigation, platform, texts, versions }: Services) {
  const reply = await versions.checkMinVersion()
  if (reply?.latest !== false) return
  loading.setOutdated()
  await navigation.go('app.loading', {}, { reload: true })
  const stop = texts.t('FULL_STOP')
  const message = `${texts.t('THE_APP_HAS_BEEN_UPDATED')}${stop} ${texts.t('TAP_BELOW_TO_UPDATE_TO_THE_LATEST_VERSION')}${stop}`
  const buttons = [{ text: texts.t('UPDATE'), answer: true }]
  if (await platform.dialogs.alert({ title: texts.t('VERSION'), message, buttons }))
    platform.browser.open(reply.url, 'system')
}

import { fetchLate } from '../../../foundation/screens/fetchLate'
import { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { linkableIssuers } from '../issuers'
import { CampusCardOffer, DECLINED } from './CampusCardOffer'
import { PayrollProgramme } from './PayrollProgramme'

/**
 * After a sign-in or a check-in, offers the site's campus card to customers who have linked none. False: there was
 * nothing to offer.
 */
export async function offerCampusCard(use: Services, life: Lifetime): Promise<boolean> {
  const { buildings, customer, session, storage, tesselAccounts } = use
  const isNew = session.state.isNewLogin || buildings.getIsNewBuildingCheckIn()
  if (!isNew || session.state.anonymousLogin) return false
  const issuers = await tesselAccounts.tesselAllAccountDetails()
  if (life.ended) return false
  session.learn({ isNewLogin: false })
  buildings.setIsNewBuildingCheckIn(false)
  if (!issuers.length || customer.load()?.tesselRealId) return false
  if (await storage.getCustomData(DECLINED).catch(() => false)) return false
  const payroll = await payrollFor(use)
  if (!payroll && !linkableIssuers(use).length) return false
  await openCampusCardOffer(use, life, payroll, true)
  return true
}

/**
 * Adds a card for people who ask for it in a wallet; where their employer takes part, it offers the payroll instead.
 */
export async function addCampusCardOrPayroll(use: Services, life: Lifetime, add: () => Promise<void>) {
  const payroll = await payrollFor(use)
  if (payroll) await openCampusCardOffer(use, life, payroll, false)
  else await add()
}

/** The payroll programme; null where nobody pays through the payroll, or where it isn't known. */
async function payrollFor(use: Services): Promise<PayrollProgramme | null> {
  const reply = await use.campusCard.orlaCheck().catch(() => null)
  return reply?.success && reply.isOrlaEnabled ? new PayrollProgramme(use) : null
}

async function openCampusCardOffer(
  use: Services,
  life: Lifetime,
  payroll: PayrollProgramme | null,
  opensItself: boolean,
): Promise<void> {
  const module = await fetchLate(use, () => import('./CampusCardSheet.vue'))
  if (!module || life.ended) return
  const inside = new Lifetime()
  const forget = life.onEnd(() => inside.end())
  await life.openOne(() => {
    const ctrl = new CampusCardOffer(use, life, inside, payroll, opensItself)
    const dismissible = () => ctrl.mayLeave()
    const window = use.platform.windows.open(module.default, { ctrl }, { dismissible })
    ctrl.close = () => window.close()
    return window
  })
  forget()
  inside.end()
  use.actions.record('modal close', { modal: 'link tessel' })
}

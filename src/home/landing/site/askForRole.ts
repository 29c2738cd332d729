/*
 * Gets a missing building role, either from the table of automatic roles or from a sheet that the
 * customer answers, then saves it and refreshes the news. The result is true if the customer was
 * asked and false if nothing appeared.
 */
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { AUTO_ASSIGNED_BUILDING_ROLES } from '../../../foundation/settings/clients/buildings'
import RoleSheet from './RoleSheet.vue'

/** Makes sure that the customer has a role where prices depend on it. If that fails, the next visit asks again. */
export async function askForRole(use: Services, life: Lifetime): Promise<boolean> {
  const { actions, buildingRoles, buildings, landingAnswers, notices, platform, session } = use
  const buildingId = buildings.getBuildingId()
  // The screen may have gone while lacksRole was waiting, so life is checked after it.
  if (!buildingId || !(await buildingRoles.lacksRole(buildingId)) || life.ended) return false
  const given = session.state.msalPluginLogin ? AUTO_ASSIGNED_BUILDING_ROLES[buildingId] : undefined
  if (!given) actions.record('customer asked to choose building role', { buildingId })
  const choose = () =>
    platform.windows.open(RoleSheet, { roles: buildingRoles.getBuildingRoleList() }, { dismissible: false })
  const buildingRoleId = given ?? (await life.openOne(choose))
  if (!buildingRoleId) return !given
  const how = given ? 'auto-assigned' : 'chose'
  actions.record(`customer ${how} building role`, { buildingId, buildingRoleId })
  try {
    await buildingRoles.setBuildingRole(buildingId, buildingRoleId)
    await landingAnswers.refreshNews()
  } catch (refusal) {
    // An automatic role fails silently, because the customer never chose anything.
    if (!given) notices.tellFailure('SELECT_YOUR_ROLE', refusal)
  }
  return !given
}

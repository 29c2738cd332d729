import { relabelled } from '../../foundation/texts/relabel'
import type { Received } from '../records/menu'
import {
  COLLAPSE_STATE,
  type Modifier,
  type ModifierGroup,
  type NestedModifierGroup,
} from '../records/modifiers'

/** Number of units that stands for "as many as one likes", which the backend writes as 0 or leaves out. */
const MANY = 99

type GroupsById = ReadonlyMap<number, ModifierGroup>

/** Completes a store's groups. Nested ones stay links, which `choiceGroups` follows when an item opens. */
export function buildModifierGroups(
  received: readonly Received<ModifierGroup>[] | null | undefined,
  language: string,
): ModifierGroup[] {
  const groups = (received ?? []).map((group) => completeGroup(group as SentGroup))
  const byId = new Map(groups.map((group) => [group.id, group]))
  for (const group of groups)
    group.modifiers = group.modifiers.map((modifier) => completeModifier(modifier, group.id, byId, language))
  return groups.map((group) => relabelled(group, language, ['name']))
}

type SentGroup = Partial<ModifierGroup> & Pick<ModifierGroup, 'id' | 'name'>
type SentModifier = Partial<Modifier> & Pick<Modifier, 'id' | 'name'>

function completeGroup(sent: SentGroup): ModifierGroup {
  const modifiers = sent.modifiers ?? []
  return {
    minLimit: 0,
    maxLimit: 1,
    ...sent,
    modifiers,
    priceBands: sent.priceBands ?? [],
    defaultCollapseState: sent.defaultCollapseState || COLLAPSE_STATE.open,
    isActive: modifiers.length > 0,
  }
}

/**
 * A modifier with all fields that screens read. The defaults come first and the record over them, which is ten times as
 * fast as adding fields to a copy: a menu has tens of thousands of modifiers. So below the literal only fields change
 * that are there.
 */
function completeModifier(
  sent: SentModifier,
  modifierGroupId: number,
  groups: GroupsById,
  language: string,
): Modifier {
  const modifier: Modifier = {
    modifierGroupId,
    price: 0,
    minQuantity: 0,
    maxQuantity: 1,
    isActive: true,
    nestedModifierGroups: [],
    priceBands: [],
    carbonFootprint: 0,
    energyLevels: [],
    otherNutrients: [],
    preparationTimeInSeconds: 0,
    fullPhotoFilename: sent.photoFilename ? `modifiers/${sent.photoFilename}` : '',
    ...sent,
  }
  modifier.modifierGroupId = modifierGroupId
  if (!(modifier.maxQuantity > 0)) modifier.maxQuantity = MANY
  if (!(modifier.minQuantity > 0)) modifier.minQuantity = 0
  modifier.price ??= 0
  modifier.priceBands ??= []
  modifier.energyLevels ??= []
  modifier.otherNutrients ??= []
  modifier.nestedModifierGroups = nestedLinks(modifier.nestedModifierGroups, groups)
  return relabelled(modifier, language, ['name', 'description'])
}

/** Links to nested groups. One whose default isn't in its group leads nowhere. */
function nestedLinks(links: NestedModifierGroup[] | null, groups: GroupsById): NestedModifierGroup[] {
  if (!links?.length) return []
  return links
    .map((link) => ({ ...link, defaultModifierId: link.defaultModifierId || 0 }))
    .filter(
      ({ defaultModifierId, modifierGroupId }) =>
        defaultModifierId <= 0 ||
        groups.get(modifierGroupId)?.modifiers.some(({ id }) => id === defaultModifierId),
    )
}

import type { MenuItem, MenuItemModifierGroup } from '../records/menu'
import type { CollapseState, Modifier, ModifierGroup } from '../records/modifiers'

/** A store's groups by id. All of its items share them, so nobody changes them. */
export type ModifierGroups = ReadonlyMap<number, ModifierGroup>

/** A group of modifiers as one item offers it. */
export interface ChoiceGroup {
  /** Key of the choice within its item: a nested group is a choice of its own under each modifier. */
  readonly key: string
  readonly group: ModifierGroup
  /** Modifiers in the order of display. */
  readonly modifiers: readonly Modifier[]
  /** True: one modifier is chosen; else any number within the group's limits. */
  readonly isSingle: boolean
  /** Modifier that is chosen when the item opens; 0: none. */
  readonly defaultModifierId: number
  readonly collapseState: CollapseState
  readonly ordinality: number
  /** Choices below each modifier once it is chosen, by its id. Nesting is one level deep. */
  readonly nested: ReadonlyMap<number, readonly ChoiceGroup[]>
}

type Links = Pick<MenuItem, 'menuItemModifierGroups' | 'menuItemModifierGroupsMultipleSelect'>

/** The most modifiers that stand in one row; more take two. */
const LONGEST_ROW = 7
export const showDoubleStackedView = (choice: ChoiceGroup): boolean => choice.modifiers.length > LONGEST_ROW

export const isOrderable = (modifier: Modifier): boolean => modifier.isActive && !modifier.hidden

/** The group that an item's link names. Its id may come as a text. */
export const linkedGroup = (
  { modifierGroup }: Pick<MenuItemModifierGroup, 'modifierGroup'>,
  groups: ModifierGroups,
): ModifierGroup | undefined => groups.get(Number(modifierGroup?.id))

export function isMenuItemModifierGroupsLinked(
  group: ModifierGroup | null | undefined,
): group is ModifierGroup {
  return group?.modifiers.some((modifier) => modifier.isActive) ?? false
}

/**
 * The choices of an item in the order of display. Links to groups without an active modifier are left out.
 * `preferred`, the modifiers of the customer's last order, go before the menu's own defaults.
 */
export function choiceGroups(
  item: Links,
  groups: ModifierGroups,
  preferred?: ReadonlyMap<number, unknown>,
): ChoiceGroup[] {
  const choices = (links: readonly MenuItemModifierGroup[], defaultOf: typeof defaultModifierOf | null) =>
    links.flatMap((link) => {
      const group = linkedGroup(link, groups)
      if (!isMenuItemModifierGroupsLinked(group)) return []
      const choice = {
        ...choiceOf(group, defaultOf?.(group, link, preferred)?.id ?? 0),
        nested: nestedChoices(group, groups),
        collapseState: link.defaultCollapseState || group.defaultCollapseState,
        ordinality: link.ordinality ?? 0,
      }
      return [choice]
    })
  return [
    ...choices(item.menuItemModifierGroups, defaultModifierOf),
    ...choices(item.menuItemModifierGroupsMultipleSelect, null),
  ].toSorted((a, b) => a.ordinality - b.ordinality)
}

/**
 * The modifier of a single choice when the item opens. A default that is sold out gives way to the first active one.
 */
export function defaultModifierOf(
  group: ModifierGroup,
  link: MenuItemModifierGroup,
  preferred?: ReadonlyMap<number, unknown>,
): Modifier | undefined {
  const orderable = group.modifiers.filter(isOrderable)
  return (
    orderable.find((modifier) => preferred?.has(modifier.id)) ??
    orderable.find((modifier) => modifier.id === link.defaultModifier?.id) ??
    group.modifiers.find((modifier) => modifier.isActive)
  )
}

function nestedChoices(group: ModifierGroup, groups: ModifierGroups): ChoiceGroup['nested'] {
  const nested = new Map<number, ChoiceGroup[]>()
  for (const { id, nestedModifierGroups } of group.modifiers) {
    const choices = nestedModifierGroups.flatMap(({ modifierGroupId, defaultModifierId }) => {
      const found = groups.get(modifierGroupId)
      return found ? [choiceOf(found, defaultModifierId, `${id}/`)] : []
    })
    if (choices.length) nested.set(id, choices)
  }
  return nested
}

function choiceOf(group: ModifierGroup, defaultModifierId: number, prefix = ''): ChoiceGroup {
  const isSingle = defaultModifierId > 0
  return {
    key: `${prefix}${group.id}`,
    group,
    modifiers: isSingle
      ? group.modifiers.toSorted((a, b) => (a.ordinality ?? 0) - (b.ordinality ?? 0))
      : group.modifiers,
    isSingle,
    defaultModifierId,
    collapseState: group.defaultCollapseState,
    ordinality: 0,
    nested: new Map(),
  }
}

/** All choices with those nested in them, whether their modifier is chosen or not. */
export function everyChoice(choices: readonly ChoiceGroup[]): ChoiceGroup[] {
  return choices.flatMap((choice) => [choice, ...[...choice.nested.values()].flat()])
}

import type { Allowance } from '../../customer/allowance'
import type { TenderChoices } from './tenderChoices'

type Ticks = TenderChoices['allowances']

/** The allowances that pay, in their order. One that can't be combined pays alone. */
export function chosenAllowances(offered: readonly Allowance[], ticks: Ticks): Allowance[] {
  const ticked = offered.filter(({ allowanceId }) => ticks[allowanceId])
  const together = ticked.length > 1 ? ticked.filter(({ canBeClubbed }) => canBeClubbed) : ticked
  return together.toSorted((a, b) => b.ordinality - a.ordinality)
}

/** The person ticks an allowance, or takes its tick away. Those that can't be combined with others lose theirs. */
export function tickAllowance(
  ticks: Ticks,
  offered: readonly Allowance[],
  allowance: Allowance,
  isWanted: boolean,
): Ticks {
  const paysAlone = isWanted && !allowance.canBeClubbed
  const wanted = { ...(paysAlone ? {} : ticks), [allowance.allowanceId]: isWanted }
  const chosen = chosenAllowances(offered, wanted)
  return { ...ticks, ...Object.fromEntries(offered.map((one) => [one.allowanceId, chosen.includes(one)])) }
}

/**
 * The ticks for what is offered after a new price. People keep what they had chosen as long as all of it is offered; else
 * the first one that they haven't declined pays. `isChanged`: that asks for another price.
 */
export function keepAllowances(
  ticks: Ticks,
  offered: readonly Allowance[],
  before: readonly Allowance[],
): { ticks: Ticks; isChanged: boolean } {
  const isKept = ({ allowanceId }: Allowance) =>
    ticks[allowanceId] && offered.some((one) => one.allowanceId === allowanceId)
  if (before.length && before.every(isKept)) return { ticks, isChanged: false }
  const first = offered.find(({ allowanceId }) => ticks[allowanceId] ?? true)
  if (!first) return { ticks, isChanged: before.length > 0 }
  return { ticks: tickAllowance(ticks, offered, first, true), isChanged: true }
}

import type { OpenWindow } from '../../platform/platform'
import type { Services } from '../services'
import ChoiceSheet from '../widgets/ChoiceSheet.vue'

export interface Choice {
  id: string
  name: string
}

export interface Question {
  title: string
  choices: readonly Choice[]
  /** Ids. */
  chosen: readonly string[]
  /** Any number can be chosen; else the first tap answers. */
  many?: boolean
}

/** A sheet from below. It answers with the chosen ids. */
export function openChoices(
  { platform }: Pick<Services, 'platform'>,
  question: Question,
): OpenWindow<string[]> {
  return platform.windows.open(ChoiceSheet, { ...question })
}

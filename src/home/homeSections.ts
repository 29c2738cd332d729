import type { TextKey } from '../foundation/texts/keys'

/** A part of the landing screen. */
export interface HomePageSection {
  id: number
  /** Names the section, and its title. */
  name: TextKey
  hidden?: boolean
  /** The place on the screen, from 1 on. */
  ordinality: number
}

const sections = [
  'REORDER',
  'WALLET',
  'WAIT_TIME',
  'SERVICES',
  'NEWS_AND_PROMOS',
  'FEEDBACK',
  'CONCIERGE',
] as const

/** The sections for customers who haven't arranged them. Each call gives a list of its own. */
export const getHomePageDefaultItems = (): HomePageSection[] =>
  sections.map((name, index) => ({ id: index + 1, name, hidden: false, ordinality: index + 1 }))

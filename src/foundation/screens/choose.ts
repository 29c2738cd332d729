export interface Choice {
  id: string
  name: string
}

export interface Question {
  title: string
  choices: readonly Choice[]
  /** Ids. */
  chosen: readonly string[]
  /** True: any number can be chosen; else the first tap answers. */
  many?: boolean
}

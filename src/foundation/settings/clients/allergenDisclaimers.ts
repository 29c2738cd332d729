/** What a caterer says about allergens. The first block of its partner counts whose conditions all hold. */
export interface AllergenDisclaimer {
  language?: string
  edition?: number
  /** Countries of the store. */
  countries?: readonly string[]
  paragraphs: readonly string[]
  /** Stands out among them. */
  strong?: string
  /** True: the text leads on to the terms of the store. */
  linksTerms?: boolean
  /** True: the text ends with the phone number of the store. */
  tellsPhone?: boolean
}

const kitchens =
  'Our food is made in kitchens where all allergens are handled. We take care, but can’t promise that a dish is free of traces.'
const askTeam = 'If you have an allergy or an intolerance, please talk to the team before you order.'
const recipes = 'Recipes and suppliers change: please read what a dish contains each time you order it.'
const adults = 'Nutrition figures stand for a typical serving. Adults need around 2,000 kcal a day.'

export const allergenDisclaimers: Readonly<Record<number, readonly AllergenDisclaimer[]>> = {
  9: [
    {
      language: 'nl',
      paragraphs: [
        'Ons eten wordt bereid in keukens waar met alle allergenen wordt gewerkt. Sporen zijn nooit helemaal uit te sluiten.',
        'Heb je een allergie of intolerantie? Vraag het ons team voordat je bestelt.',
      ],
    },
    { paragraphs: [kitchens, askTeam] },
  ],
  11: [{ paragraphs: [`${kitchens} ${askTeam}`], linksTerms: true }],
  13: [
    { edition: 7, paragraphs: [`${kitchens} ${askTeam}`] },
    { paragraphs: [kitchens, recipes], strong: askTeam, tellsPhone: true },
  ],
  14: [{ paragraphs: [kitchens, askTeam] }],
  16: [
    { countries: ['US', 'CA'], paragraphs: [`${kitchens} ${askTeam}`] },
    { countries: ['GB'], paragraphs: [kitchens, askTeam, adults] },
    { paragraphs: [kitchens, askTeam] },
  ],
  18: [{ paragraphs: [`${kitchens} ${askTeam}`] }],
}

/*
 * Turns a compact list of brands into the facts that `editionTable` takes. Each row gives partner,
 * merchant, app name and colour; the push id and the bundle word are derived, and a row's optional
 * last entry adds facts or replaces derived ones.
 */
import { editionTable, type EditionFacts } from '../editions'
import { primarySso } from './signOn'

type Row = [partner: number, merchant: string, app: string, colour: string, more?: Partial<EditionFacts>]

/**
 * The order counts: a row put in between changes the push id of every row after it, so new ones
 * belong at the end.
 */
const rows: Row[] = [
  [4, 'Copperfen Catering', 'Beechnut', '#23626b', { bundleWord: undefined }],
  [
    9,
    'Wrenfold Kitchens',
    'Noonling',
    '#c73a1d',
    { guestRegistrationImage: 'image-2.png', defaultImage: 'menu-items-v2/corvane/larkspur.jpeg' },
  ],
  [9, 'Wrenfold Kitchens', 'Wrenfold Campus', '#7a2f6b', { appleBundleWord: 'wrenfoldcampusapp' }],
  [10, 'Pallet Dining', 'Pallet', '#2c5d8f'],
  [9, 'Wrenfold Kitchens', 'Lumenpay', '#5a4fb0'],
  [11, 'Verrow Hospitality', 'Verrow', '#1f6b45'],
  [12, 'Saltmarsh Provisions', 'Samphire', '#0f6674'],
  [
    13,
    'Emberfold Service',
    'Emberfold',
    '#8a3b12',
    { primarySso: primarySso('hollowick', 'Hollowick staff') },
  ],
  [13, 'Emberfold Service', 'Cindry', '#a3262f'],
  [14, 'Quillorchard Catering', 'Pipkins', '#4a6b1c'],
  [15, 'Tarn & Thistle', 'Thistlet', '#6b3fa0'],
  [
    16,
    'Meadowgate Foods',
    'Meadowgate',
    '#2e6a2e',
    { primarySso: primarySso('quillmere', 'Quillmere sign-on') },
  ],
  [9, 'Wrenfold Kitchens', 'Wrenfold Health', '#226a9c'],
  [16, 'Meadowgate Foods', 'Gatehouse', '#000'],
  [17, 'Larder & Lark', 'Larkful', '#a8440b'],
  [18, 'Stonecrop Services', 'Stonecrop', '#4d5a66'],
  [
    19,
    'Nettlebank Catering',
    'Nettle',
    '#3f6f3a',
    { primarySso: primarySso('saltmarsh', 'Saltmarsh login') },
  ],
  [20, 'Plumtree Tables', 'Plumtree', '#7b2d52'],
  [9, 'Wrenfold Kitchens', 'Wrenfold Live', '#9b2c6f'],
  [14, 'Quillorchard Catering', 'Windfall', '#8c4a00'],
]

/**
 * The position, counted from 1, fills the last twelve digits of the push id: Noonling, in the
 * second row, ends in 000000000002. "Wrenfold Campus" gives the bundle word `wrenfoldcampus`.
 * `more` is spread last, so even the explicit `undefined` of Beechnut replaces its derived word.
 */
export const editions = editionTable(
  rows.map(([partner, merchant, app, colour, more], index) => ({
    partner,
    merchant,
    app,
    colour,
    pushApplicationId: `5d0c1e2a-7b3f-4c68-9a51-${String(index + 1).padStart(12, '0')}`,
    bundleWord: app.toLowerCase().replaceAll(' ', ''),
    ...more,
  })),
)

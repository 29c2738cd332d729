export type Positioning = 'prefix' | 'suffix'

/** How a currency is shown and charged. */
export interface CurrencyEntry {
  symbol: string
  /** The side of the symbol in fields where an amount is entered. */
  positioning: Positioning
  /** Lowest-denomination units in one unit shown. */
  lowestDenominationRatio: number
  decimalPlaces: number
  /** Amount in the lowest denomination; 0 where the card network sets none. */
  minimumCharge: number
}

type Row = [symbol: string, lowestDenominationRatio: number, decimalPlaces: number, minimumCharge: number]

/** By lower-case ISO code. Some ratios and decimal places look irregular; amounts of the backend rely on them. */
const rows: Record<string, Row> = {
  ars: ['$', 100, 2, 0],
  aud: ['$', 100, 2, 50],
  cad: ['$', 100, 2, 50],
  chf: ['CHF ', 100, 2, 50],
  eur: ['€', 100, 2, 50],
  gbp: ['£', 100, 2, 30],
  hkd: ['$', 100, 2, 400],
  jpy: ['¥', 1, 0, 50],
  usd: ['$', 100, 2, 50],
  khr: ['៛', 100, 2, 0],
  cny: ['¥', 100, 2, 0],
  dkk: ['kr ', 100, 2, 250],
  inr: ['₹', 1, 0, 0],
  ils: ['₪', 100, 2, 0],
  mxn: ['MX$', 100, 2, 1000],
  myr: ['RM ', 100, 2, 0],
  nok: ['kr ', 100, 2, 300],
  sek: ['SEK ', 100, 2, 300],
  thb: ['฿', 100, 2, 0],
  brl: ['R$', 100, 0, 50],
  sgd: ['$', 100, 2, 50],
  cop: ['$', 100, 0, 0],
  clp: ['$', 1, 0, 0],
  zar: ['R', 100, 2, 0],
  pln: ['zl', 100, 2, 200],
  try: ['₺', 100, 2, 0],
  czk: ['Kč', 100, 2, 1500],
  php: ['₱', 100, 2, 0],
  vnd: ['₫', 1, 0, 0],
  idr: ['Rp', 100, 2, 0],
  krw: ['₩', 1, 0, 0],
}

export const builtInCurrencies: Record<string, CurrencyEntry> = Object.fromEntries(
  Object.entries(rows).map(([code, [symbol, lowestDenominationRatio, decimalPlaces, minimumCharge]]) => [
    code,
    { symbol, positioning: 'prefix', lowestDenominationRatio, decimalPlaces, minimumCharge },
  ]),
)

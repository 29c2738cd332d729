import type { Charge } from './purchase'

/** The backend charges a saved card by its id. */
export const cardCharge: Charge = ({ method }) => Promise.resolve({ method, token: method })

/** Partners whose customers may pay through the payroll. */
export const payrollPartners: readonly number[] = [9]

/** The terms of paying through the payroll, as whoever runs the programme words them. */
export const payrollTerms = {
  title: 'Terms of payroll deduction',
  clauses: [
    'What you buy with this account is taken off your pay.',
    'Your employer deducts the purchases of each pay period in one sum.',
    'The account is yours alone: nobody else may pay with it.',
    'You can see every purchase in your wallet before it is deducted.',
    'Purchases are charged at the prices shown when you order.',
    'What is refunded is taken off the next deduction, or paid back with your pay.',
    'Your employer may set a limit to what you can spend in a pay period.',
    'If you leave, open purchases are taken off your last pay.',
    'You can withdraw from the programme at any time by unlinking the account.',
    'Your name, your e-mail address and your staff number are shared with whoever runs the payroll.',
  ],
  revision: 'Revised in January 2027',
  authorisation: 'I authorise my employer to deduct my purchases from my pay',
} as const

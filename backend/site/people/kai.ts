import { AllowanceType } from '../../../src/customer/allowance'
import { PAYS_ANY_AMOUNT } from '../../../src/ordering/records/wallets'
import { newAccount } from '../accounts'
import { allowance } from './allowances'

/** Has everything that one can pay with. */
export const kai = () =>
  newAccount(
    {
      id: 110,
      firstName: 'Kai',
      lastName: 'Lindqvist',
      email: 'kai@lighthouse.example',
      callingCode: '+44',
      phoneCountryCodeId: 17,
      phone: '7700900611',
      building: 6,
      preferredLanguage: 'en',
      employeeIdentifier: 'LQ-6110',
      tesselRealId: 'TESSEL-110',
      rawTesselRealId: 'TESSEL-110',
      loyaltyPoints: 3,
      customerGroups: [],
      allergies: [],
    },
    {
      buildings: [6],
      credit: 600,
      creditEvents: [],
      allowances: [
        allowance(2, 'Half of lunch', { percentageDiscount: 50 }),
        allowance(3, 'Faculty account', { type: AllowanceType.SalaryDeduction, amountLimit: 5000 }),
      ],
      wallets: [
        {
          databaseId: 73,
          tenderId: 3,
          name: 'Quay purse',
          tenderType: 2,
          balance: 1500,
        },
        {
          databaseId: 74,
          tenderId: 4,
          name: 'Coffee tokens',
          tenderType: 2,
          balance: 6,
          unit: 'tokens',
          isTypeUnits: true,
          unitValue: 200,
          maxUnits: 3,
        },
      ],
      badges: [
        {
          name: 'Staff badge',
          paymentProviderId: 21,
          storePaymentTenderId: 3,
          amount: 2500,
          paymentTypeId: 2,
        },
        {
          name: 'Payroll',
          paymentProviderId: 22,
          storePaymentTenderId: 4,
          amount: -1240,
          paymentTypeId: PAYS_ANY_AMOUNT,
          entryMode: 2,
        },
      ],
    },
  )

import { AllowanceType } from '../../../src/customer/allowance'
import { PAYS_ANY_AMOUNT } from '../../../src/ordering/tenders/purses'
import { newAccount } from '../accounts'
import { allowance } from './allowances'

/** Somebody who has everything that one can pay with. */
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
      customerGroups: [],
      allergies: [],
    },
    {
      buildings: [6],
      addresses: [
        {
          id: 1,
          name: 'Home',
          description: '4 Barbican Slip',
          addressLineOne: 'Plymouth',
          addressLineTwo: 'United Kingdom',
          postcode: 'PL1 2LS',
          deliveryInstructions: 'The blue door',
          latitude: 50.3668,
          longitude: -4.1343,
          fullAddress: '4 Barbican Slip, Plymouth, United Kingdom, PL1 2LS',
          defaultSelected: true,
        },
        {
          id: 2,
          name: 'Boat',
          description: 'Berth 12, Sutton Marina',
          addressLineOne: 'Plymouth',
          addressLineTwo: 'United Kingdom',
          postcode: 'PL4 0DW',
          latitude: 50.3679,
          longitude: -4.1316,
          fullAddress: 'Berth 12, Sutton Marina, Plymouth, United Kingdom, PL4 0DW',
          defaultSelected: false,
        },
      ],
      cards: {
        card: [
          {
            id: 'pm_kai_visa',
            card: { brand: 'visa', last4: '1881', exp_month: 2, exp_year: new Date().getFullYear() + 3 },
          },
        ],
      },
      credit: 600,
      creditEvents: [],
      allowances: [
        allowance(2, 'Half of lunch', { percentageDiscount: 50 }),
        allowance(3, 'Faculty account', { type: AllowanceType.SalaryDeduction, amountLimit: 5000 }),
      ],
      purses: [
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

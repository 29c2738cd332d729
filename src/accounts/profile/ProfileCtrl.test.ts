import { expect, it, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { demonstrationPassword } from '../../../backend/site/accounts'
import { ChangePasswordCtrl } from './ChangePasswordCtrl'
import { ProfileCtrl } from './ProfileCtrl'

async function open() {
  const phone = await startSignedIn()
  const { services, backend } = phone
  services.customer.setUser(101, 'maya@harbour.example')
  const ctrl = new ProfileCtrl(services, await visit(services, 'app.profile'))
  await vi.waitFor(() => expect(ctrl.choices.state.buildings).toHaveLength(3))
  const { customer } = backend.site.accounts[0]!
  const screen = () => services.navigation.current?.name
  const asked = (path: string) => backend.requestsTo(path)
  return { ...phone, ctrl, customer, screen, asked }
}

it('gathers changes and saves them in one request', async () => {
  const { ctrl, customer, said, asked } = await open()
  const { fields } = ctrl
  await ctrl.trySave()
  fields.typeName('firstName', ' Maja ')
  fields.typeName('lastName', '')
  await ctrl.trySave()
  expect(said()).toEqual(['NO_CHANGES_DETECTED', 'Please enter your last name. '])

  fields.typeName('lastName', 'Berg')
  fields.changeConsent('newsOptIn', true)
  fields.change({ emailReceipts: false })
  await Promise.all([ctrl.trySave(), ctrl.trySave()])
  expect(asked('/customer/edit')).toHaveLength(1)
  expect(customer).toMatchObject({
    firstName: 'Maja',
    lastName: 'Berg',
    newsOptIn: true,
    marketingOptInMethodId: 4,
    emailReceiptsOptOut: true,
  })
  expect([said(), fields.changesLength, fields.emailReceipts]).toEqual([
    ['Changes have been saved'],
    0,
    false,
  ])
})

it.each<[string, Fault, string]>([
  [
    'they are refused',
    { kind: 'refused', status: 400, body: { message: 'No such number' } },
    'No such number',
  ],
  [
    'a network answers with a page of its own',
    { kind: 'malformed', body: '<p>Welcome' },
    'Please check your network connection and try again. ',
  ],
])('keeps the changes when %s', async (_case, fault, message) => {
  const { ctrl, backend, said } = await open()
  ctrl.fields.typePhone('123')
  backend.faults.set('/customer/edit', fault)
  await ctrl.trySave()
  expect([said(), ctrl.fields.state.changes]).toEqual([[message], { phone: '123' }])
})

it('takes a new address once the code that was sent to it is entered; a wrong code needs a new one', async () => {
  const { ctrl, answers, backend, customer, said, services } = await open()
  const { fields, proof } = ctrl
  const { sent } = backend.site.mailedCodes
  fields.typeEmail('maya@new')
  await ctrl.trySave()
  expect(said()).toEqual(['NO_CHANGES_DETECTED'])

  const staysOpen = new Promise(() => {})
  answers.push(staysOpen)
  fields.typeEmail('maya@new.test')
  await ctrl.trySave()
  expect([sent.length, proof.state.verificationCooldownSeconds]).toEqual([1, 30])
  const { code } = sent[0]!
  for (const typed of ['wrong', code]) {
    proof.state.verificationCode = typed
    await proof.confirm()
  }
  expect(said()).toEqual(['That code is not the right one', 'That code is not the right one'])
  expect(fields.state.changes).toEqual({ email: 'maya@new.test' })

  await proof.send()
  proof.state.verificationCode = sent.at(-1)!.code
  backend.faults.set('/customer/editWithVerification', { kind: 'offline' })
  await proof.confirm()
  expect(said()).toEqual(['Please check your network connection and try again. '])
  backend.faults.clear()
  await proof.confirm()
  expect([said(), customer.email, services.customer.getUser().username]).toEqual([
    ['Changes have been saved'],
    'maya@new.test',
    'maya@new.test',
  ])

  // The sign-in name needs no proof.
  fields.typeEmail('maya@new.test')
  await ctrl.trySave()
  expect([said(), sent.length]).toEqual([['Changes have been saved'], 1])
})

it('tells no site as a change that is the present one', async () => {
  const { ctrl } = await open()
  const { choices, fields } = ctrl
  const shown = () => [choices.building, fields.state.changes.buildingId]
  expect(shown()).toEqual(['Harbour House', undefined])
  for (const [id, name] of [
    [2, 'Mill Lane Campus'],
    [-1, 'Check-in to another site'],
    [77, 'Building 77'],
  ] as const) {
    fields.changeBuilding(id)
    expect(shown()).toEqual([name, id])
  }
  for (const id of [1, 0]) {
    fields.changeBuilding(2)
    fields.changeBuilding(id)
    expect(shown()).toEqual(['Harbour House', undefined])
  }
})

it.each([
  ['a site alone', {}, 0],
  ['a site among others', { phone: '123' }, 1],
])('leads through loading after the choice of %s', async (_what, others, edits) => {
  const { ctrl, customer, screen, asked, backend } = await open()
  ctrl.fields.change(others)
  ctrl.fields.changeBuilding(2)
  backend.faults.set('/building/set', { kind: 'refused', status: 500 })
  await ctrl.trySave()
  expect([customer.building, ctrl.fields.state.changes]).toEqual([1, { buildingId: 2 }])
  backend.faults.clear()
  await ctrl.trySave()
  expect([customer.building, screen(), asked('/customer/edit').length]).toEqual([2, 'app.loading', edits])
})

it('asks about unsaved changes on the way out', async () => {
  const { ctrl, answers, customer, said, screen, services } = await open()
  const { fields } = ctrl
  fields.typeName('firstName', 'Maja')
  answers.push('save')
  await ctrl.back()
  expect([said().length, customer.firstName]).toEqual([2, 'Maja'])
  await vi.waitFor(() => expect(screen()).toBe('app.before-home'))

  const again = new ProfileCtrl(services, await visit(services, 'app.profile'))
  again.fields.typeName('firstName', 'M')
  await again.back()
  expect([said(), customer.firstName]).toEqual([['Changes Discarded'], 'Maja'])
  await vi.waitFor(() => expect(screen()).toBe('app.before-home'))
})

it('shows what the customer chose from lists', async () => {
  const { ctrl, answers, said } = await open()
  const { choices, fields } = ctrl
  answers.push({ day: 5, month: 0 }, ['1987'], ['2'], ['11'], ['fr'])
  await choices.chooseBirthday()
  await choices.chooseBirthYear()
  await choices.chooseGender()
  await choices.chooseCountry()
  const { birthday, birthYear, gender, country } = choices
  expect([birthday, birthYear, gender]).toEqual(['5 Jan', '1987', 'Female'])
  expect(country).toContain('United States')
  await choices.chooseLanguage()
  expect([choices.language, fields.state.changes.language]).toEqual(['Français', 'fr'])

  answers.push(null, [''])
  await choices.chooseBirthday()
  await choices.chooseBirthYear()
  expect([choices.birthday.slice(0, 2), choices.birthYear]).toEqual(['14', ''])
  expect(said()).toEqual([])
})

it('deletes the account; a refusal is told, and without a session the entrance follows', async () => {
  const { ctrl, answers, backend, said, screen, services } = await open()
  const path = '/customer/deactivateAccount'
  answers.push(true, true, true)
  backend.faults.set(path, {
    kind: 'refused',
    status: 200,
    body: { success: false, message: 'An order is open' },
  })
  await ctrl.deleteAccount()
  expect([said().at(-1), screen()]).toEqual(['An order is open', 'app.profile'])
  await services.storage.removeData('authToken')
  await ctrl.deleteAccount()
  expect(screen()).toBe('app.building-check-in-guest')
})

it('changes the password and goes on with the new session', async () => {
  const { services, backend, said } = await open()
  const done = vi.fn()
  const owner = { firstName: 'Maya', lastName: 'Okafor', email: 'maya@harbour.example' }
  const ctrl = new ChangePasswordCtrl(services, owner, done)
  const attempts = [
    ['', '', '', 'Please enter your current password. '],
    ['x', 'a', '', 'PLEASE_ENTER_A_NEW_PASSWORD. '],
    ['x', 'a', 'b', 'Your entered passwords do not match. '],
    [
      'x',
      'Tr7!maya-hed',
      'Tr7!maya-hed',
      'Your password must not contain any of your personal information. ',
    ],
    ['x', 'Tr7!hedge-wk', 'Tr7!hedge-wk', 'There was an error changing your password'],
    [demonstrationPassword, 'Tr7!hedge-wk', 'Tr7!hedge-wk', 'Your password has been changed'],
  ] as const
  for (const [oldPassword, newPassword, newPasswordConfirm, message] of attempts) {
    Object.assign(ctrl.state, { oldPassword, newPassword, newPasswordConfirm })
    expect(done).not.toHaveBeenCalled()
    await ctrl.tryChangePassword()
    expect(said()).toEqual([message])
  }
  expect(done).toHaveBeenCalledOnce()
  expect(backend.site.accounts[0]!.password).toBe('Tr7!hedge-wk')
  expect(await services.customer.retrieve()).toMatchObject({ firstName: 'Maya' })
})

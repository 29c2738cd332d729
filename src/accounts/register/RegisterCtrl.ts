import { computed, reactive } from 'vue'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { brokenRules } from '../password/policy'
import { AddressSignOn } from '../signOn/AddressSignOn'
import { stepBack } from '../stepBack'
import { PreferencesCtrl } from './PreferencesCtrl'
import { checkedFields, cleaned, refusals, type RegisterField } from './registerForm'

/** The sign-up form. The preferences lead from it to the account. */
export class RegisterCtrl {
  readonly state = reactive({
    registerData: { email: '', firstName: '', lastName: '', password: '' },
    /** Fields whose problems show: the person has left them, or has tried to go on. */
    visited: new Set<RegisterField>(),
  })
  readonly flags = computed(() => {
    const { firstName, lastName, password } = this.state.registerData
    return brokenRules(password, { firstName, lastName, email: this.form.value.email })
  })
  readonly signOn: AddressSignOn
  readonly preferences: PreferencesCtrl
  private readonly form = computed(() => cleaned(this.state.registerData))
  private readonly refusals = computed(() => refusals(this.form.value, this.flags.value))

  constructor(
    private readonly use: Services,
    screen: Screen<'app.register'>,
  ) {
    const { life, params } = screen
    const form = () => this.form.value
    this.signOn = new AddressSignOn(use, life, () => form().email)
    this.preferences = new PreferencesCtrl(use, life, { ...params, form })
    screen.onBack(() => this.back())
  }

  get busy(): boolean {
    return this.signOn.flow.busy.now || this.preferences.busy.now
  }

  /** True: the caterer sends a code to the addresses of new accounts. */
  get emailVerificationNeeded(): boolean {
    return this.use.partner.load()?.emailVerificationNeeded ?? false
  }

  /** Goes back, but not while the account is being made: people wouldn't learn that they have one. */
  back(): void {
    if (!this.preferences.busy.now) stepBack(this.use)
  }

  problem(field: RegisterField): string | undefined {
    if (this.signOn.company.value || !this.state.visited.has(field)) return undefined
    const refusal = this.refusals.value[field]
    return refusal ? this.use.texts.t(refusal.message) : undefined
  }

  /** Notes that the person has left a field. An empty one is no problem yet: they may come back to it. */
  leave(field: RegisterField): void {
    if (this.state.registerData[field]) this.state.visited.add(field)
  }

  /** Goes on to the preferences. If a field has a problem, an alert says which, and the result is that field. */
  async register(): Promise<RegisterField | null> {
    if (this.busy) return null
    const field = checkedFields.find((name) => this.refusals.value[name])
    if (!field) {
      this.preferences.open()
      return null
    }
    for (const name of checkedFields) this.state.visited.add(name)
    const { message, title } = this.refusals.value[field]!
    await this.use.notices.tellProblem(title, message)
    return field
  }
}

import { computed } from 'vue'
import { getCountryFlagsMap } from '../foundation/values/countryFlags'
import { KeptAnswer } from '../foundation/http/KeptAnswer'
import type { Services } from '../foundation/services'
import { anId, aText, listOf, recordOf, type Reader } from '../foundation/values/reader'
import { relabelled } from '../foundation/texts/relabel'
import {
  applicationReader,
  countryInformationReader,
  partnerReader,
  type Partner,
  type PartnerApplication,
  type PartnerCountry,
  type PartnerCountryInformation,
  type PartnerLanguage,
} from './partner'

/** The backend's records of the caterer and of this edition of the app. */
export class PartnerService {
  private readonly partner = new KeptAnswer(() => this.askForPartner())
  /** The record of this edition, which may be empty. */
  private readonly application = new KeptAnswer(
    async () =>
      (await this.ask('/partner/retrieveApplication', applicationReader)) ?? this.loadApplication() ?? {},
  )
  private readonly countries = new KeptAnswer(() =>
    this.ask('/partner/getCountries', listOf(recordOf<PartnerCountry>({ id: anId, name: aText }))),
  )
  private readonly languages = new KeptAnswer(() =>
    this.ask('/translation/languages', listOf(recordOf<PartnerLanguage>({ code: aText, name: aText }))),
  )
  private readonly country = new KeptAnswer(() =>
    this.use.accountBackend.cached('/partner/getPartnerCountryInformation', countryInformationReader),
  )
  private readonly labelled = computed(() => {
    const { value } = this.partner
    return value && relabelled(value, this.use.texts.state.language, ['shareMessage'])
  })
  private readonly underWay = new Set<string>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.country.forget())
  }

  /** The partner's record; null before the first answer. */
  load(): Partner | null {
    return this.labelled.value
  }

  loadApplication(): PartnerApplication | null {
    return this.application.value
  }

  /** Asks for the partner's record. Rejects with "already loading" while another call is under way. */
  retrieve(force = false): Promise<Partner> {
    return this.alone('partner', () => this.partner.get(force))
  }

  /** The partner's record, also while a call of `retrieve` is under way. Rejects without an answer. */
  whenLoaded(): Promise<Partner> {
    return this.partner.get()
  }

  /** Asks for the record of this edition. Rejects like `retrieve`. */
  retrieveApplication(force = false): Promise<PartnerApplication> {
    return this.alone('application', () => this.application.get(force))
  }

  async retrieveCountries(): Promise<PartnerCountry[]> {
    const flags = getCountryFlagsMap()
    const countries = await this.countries.get()
    return countries.map(({ id, name }) => ({ id, name: flags[id] ? `${flags[id]} ${name}` : name }))
  }

  countryInformation(force = false): Promise<PartnerCountryInformation> {
    return this.country.get(force)
  }

  languageInformation(force = false): Promise<PartnerLanguage[]> {
    return this.languages.get(force)
  }

  private async alone<Answer>(question: string, ask: () => Promise<Answer>): Promise<Answer> {
    if (this.underWay.has(question)) return Promise.reject('already loading')
    this.underWay.add(question)
    try {
      return await ask()
    } finally {
      this.underWay.delete(question)
    }
  }

  private async askForPartner(): Promise<Partner | null> {
    const partner = await this.ask('/partner/retrieve', partnerReader)
    if (partner?.atatusApiKey) void this.use.errorReports.install(partner.atatusApiKey)
    return partner
  }

  private ask<Reply>(path: string, reader: Reader<Reply>): Promise<Reply | null> {
    return this.use.http.cached(this.use.build.getServerUrl() + path, reader)
  }
}

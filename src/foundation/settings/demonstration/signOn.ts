/*
 * Derives the demonstration's sign-on settings from plain company names. A name becomes an e-mail
 * domain and a key through two small functions, so the key table, the settings and the button data
 * agree without sharing any state. The table is built once on loading; `signOn` and `primarySso`
 * make their results anew at each call.
 */
import type { SignOnSettings, SsoKeyMap } from '../signOn'

const companies =
  `alderbrook amberlyn ashmere bellwick birchholm bramwick brightmoor calderfen cloverly copperfen
  corvane dunmarsh eastholm elmsworth fairlyn fernhollow foxmere glenwick goldenfen greymoor
  harrowell hazelmoor hollowick ivybourne junipere kestrelby larkmere lindenfell maplewick marlowen
  mistmoor northfen oakhollow orchardby pebblewick quillmere rowanfell saltmarsh sedgewick silverfen
  thornbury-hall underwick valemoor willowfen yarrowby`.split(/\s+/)

/** Companies that sign on with the key of another one. */
const sisters = {
  'alderbrook-labs': 'alderbrook',
  'ashmere-north': 'ashmere',
  'bramwick-group': 'bramwick',
  'corvane-air': 'corvane',
  'foxmere-legal': 'foxmere',
  'harrowell-bank': 'harrowell',
  'larkmere-health': 'larkmere',
  'oakhollow-games': 'oakhollow',
  'silverfen-energy': 'silverfen',
}

/** Demonstration keys open nothing: they only tell the demonstration backend which company asks. */
export function signOnKey(company: string): string {
  // Cutting after the repeat gives short and long names the same length: `thornbury-hall` loses
  // its hyphen, and its 13 letters come twice, then `thornb`, to make 32.
  return `sso_${company.replace(/\W/g, '').repeat(32).slice(0, 32)}`
}

const domain = (company: string) => `@${company}.example`

const ssoAPIKeys: SsoKeyMap = Object.fromEntries([
  ...companies.map((company) => [domain(company), signOnKey(company)]),
  ...Object.entries(sisters).map(([company, elder]) => [domain(company), domain(elder)]),
])

export function signOn(backend: string): SignOnSettings {
  const identityProvider = (company: string, more: Record<string, string>) => {
    // The order matters: `more` can replace the two parameters above it, but not `redirect_uri`,
    // which is set last.
    const query = new URLSearchParams({
      client_id: `${company}-dining`,
      response_type: 'code',
      ...more,
      redirect_uri: `${backend}/sso/${company}`,
    })
    return `${backend}/identity/${company}/authorize?${query}`
  }
  return {
    ssoAPIKeys,
    KESTREL_IDP_REDIRECT_URL: identityProvider('kestrel', {
      response_mode: 'query',
      scope: 'openid email address phone profile',
    }),
    KESTREL_SSO_API_KEY: signOnKey('kestrel'),
    MARLOW_IDP_REDIRECT_URL: identityProvider('marlow', { scope: 'openid email', acr_values: 'staff' }),
    MARLOW_SSO_API_KEY: signOnKey('marlow'),
    microsoftLoginAddress: `${backend}/identity/microsoft/`,
    FIREBASE_GET_URL: `${backend}/documents/projects`,
  }
}

export function primarySso(company: string, name: string) {
  return { domain: domain(company), name, apiKey: signOnKey(company), logoImage: `img/sso/${company}.png` }
}
